/** The user's font size relative to the default, for scaling heights in px that hold text sized in rem. */
export function textScale(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
}
