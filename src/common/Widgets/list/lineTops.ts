/** The top offset of each line, followed by the total height. */
export function lineTops(heights: readonly number[]): readonly number[] {
  const tops = [0];
  let top = 0;
  for (const height of heights) tops.push((top += height));
  return tops;
}

/** Binary search for the line at an offset; the nearest line for an offset outside the list. */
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
