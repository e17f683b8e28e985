/** The median of several runs, and their range. */
export function summary(figures: number[]): string {
  const sorted = figures.map(Math.round).sort((a, b) => a - b);
  return `${sorted[sorted.length >> 1]} (${sorted[0]} to ${sorted.at(-1)})`;
}
