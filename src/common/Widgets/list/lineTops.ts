/** Where each line begins, and after them where the last one ends. */
export function lineTops(heights: readonly number[]): readonly number[] {
  const tops = [0];
  let top = 0;
  for (const height of heights) tops.push((top += height));
  return tops;
}

/** The line at a distance from the top; the nearest one for a place outside the list. */
export function lineAt(tops: readonly number[], distance: number): number {
  let low = 0;
  let high = Math.max(tops.length - 2, 0);
  while (low < high) {
    const middle = Math.ceil((low + high) / 2);
    if (tops[middle] <= distance) low = middle;
    else high = middle - 1;
  }
  return low;
}
