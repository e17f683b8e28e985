/** The user's font size relative to the default, for scaling heights in px that hold text sized in rem. */
export function textScale(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize) / 16 || 1;
}

/** Whether styles for a narrow page apply: `narrow` in `styles/_width.scss`. */
export function isNarrow(): boolean {
  return window.innerWidth < 19 * 16 * textScale();
}
