/** How much larger than usual the person reads, for heights that are reckoned in px around text in rem. */
export function textScale(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
}
