/** For what lies above `above`: `base`, plus `rate` of all that exceeds `from`. */
interface Tier {
  above: number;
  base: number;
  from: number;
  rate: number;
}

/** Of a month's labor cost. Small contracts carry more overhead for each hour of work. */
const overheadTiers: Tier[] = [
  { above: 8199, base: 0, from: 0, rate: 0.25 },
  { above: 2999, base: 1149.5, from: 2999, rate: 0.1725 },
  { above: 2499, base: 1034.5, from: 2499, rate: 0.23 },
  { above: 1999, base: 890.7, from: 1999, rate: 0.2875 },
  { above: 1499, base: 718.2, from: 1499, rate: 0.345 },
  // From 499, so the percentage steps down at both ends of this tier. Stored prices rely on it.
  { above: 999, base: 286.9, from: 499, rate: 0.46 },
  { above: -Infinity, base: 0, from: 0, rate: 0.575 },
];

/** Of a month's wages, taxes and overhead. */
const profitTiers: Tier[] = [
  { above: 4000, base: 0, from: 0, rate: 0.0988 },
  { above: 2500, base: 278, from: 2500, rate: 0.0787 },
  { above: 2160, base: 267, from: 2160, rate: 0.0323 },
  { above: 1820, base: 248, from: 1820, rate: 0.0559 },
  { above: 1480, base: 221, from: 1480, rate: 0.0794 },
  { above: 1140, base: 186, from: 1140, rate: 0.1029 },
  { above: 824, base: 146, from: 824, rate: 0.1269 },
  { above: -Infinity, base: 0, from: 0, rate: 0.1765 },
];

function amountOf(tiers: Tier[], cost: number): number {
  const { base, from, rate } = tiers.find(({ above }) => cost > above)!;
  return base + (cost - from) * rate;
}

/** In percent of the labor cost, which must not be 0. */
export const overheadPercent = (laborCost: number) => (amountOf(overheadTiers, laborCost) / laborCost) * 100;

/** In percent of the price, not of the cost, which must not be 0. */
export function profitPercent(cost: number): number {
  const profit = amountOf(profitTiers, cost);
  return (profit / (cost + profit)) * 100;
}
