import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import {
  amountOf,
  cappedWage,
  mapRange,
  perShownArea,
  polynomial,
  shareOf,
  shownArea,
  visitAtQuotedRate,
  wageFactor,
} from '../figures';
import type { LinePrice, LineToPrice, PriceContext } from '../Worksheet/lineWorksheet';

// Prices of cleaning after construction work, in the major currency unit.

/** What a job costs by its square feet, and the flat rate per square foot of larger ones. */
interface JobPrice {
  curve: readonly number[];
  largeRate: number;
}

/** Of the first two phases. */
const earlyPhases: JobPrice = {
  curve: [2.59510835e-17, -5.8401781524996e-12, 2.19855291236438e-7, 0.0871476065418685, 52.762272980686],
  largeRate: 0.077,
};
const laterPhases: JobPrice = {
  curve: [3.749268e-18, -8.838564528622e-13, 6.1783212714688e-9, 0.0302799441266037, 11.6813758384202],
  largeRate: 0.026,
};
const largestOnCurve = 99_999;

const difficultyShares = [-0.0429, -0.0215, 0, 0.0215, 0.0429];
const challengeShares = [-0.0286, -0.0143, 0, 0.0333, 0.0666];
const expectationShares = [-0.0715, -0.0358, 0, 0.0358, 0.0715];

/** 5 % below and above the price. */
const range = { low: 0.95, high: 1.05 };
/** The wage that the base prices allow for. */
export const baseWage = 11.5;
/** The least for a visit, whatever the building. */
export const constructionMinimum = 95;

/** For worktypes to which the server gives no factor of their own. */
const usualAdjustments: Record<string, number> = { 2: 0.5, 3: 1.5 };

/** Per square foot, before anything that makes the job dearer or cheaper. */
export function constructionRate(squareFeet: number, phase: unknown): number {
  const { curve, largeRate } = [1, 2].includes(Number(phase)) ? earlyPhases : laterPhases;
  if (!squareFeet) return 0;
  return squareFeet > largestOnCurve ? largeRate : polynomial(squareFeet, curve) / squareFeet;
}

export function constructionPrice(
  { row, squareFeet, adjustment }: LineToPrice<WorktypeLine>,
  { wage, isMetric }: PriceContext,
): LinePrice {
  const base = constructionRate(squareFeet, row['phase']);
  const factor = adjustment || (usualAdjustments[row.worktype_id] ?? 1);
  const wageShare = (cappedWage(wage) - baseWage) * (amountOf(row['wagePercent']) ?? 0);
  const area = mapRange(range, (share) => {
    const rate = base * share * factor;
    const withShares =
      rate +
      rate * shareOf(difficultyShares, row['difficulty']) +
      rate * shareOf(challengeShares, row['buildingCondition']) +
      rate * shareOf(expectationShares, row['expectation']) +
      rate * wageShare;
    return perShownArea(withShares, isMetric) * wageFactor(wage);
  });
  const size = shownArea(squareFeet, isMetric);
  return { area, visit: mapRange(area, (rate) => visitAtQuotedRate(rate, size, isMetric)) };
}
