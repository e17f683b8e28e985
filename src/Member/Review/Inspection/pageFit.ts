/** The page is laid out this wide, in pixels. */
export const pageWidth = 940;

/** The zoom at which the page fits a window of that width. */
export function calculateScaleForMobile(width = innerWidth): number {
  return Math.min(1, width / pageWidth);
}
