import { convertFtToMetric, convertMetricToFt } from '@/common/Filters/feetAndMetres';

// The arithmetic that all price worksheets share. Prices are plain 64-bit numbers and are rounded only where a
// worksheet says so, always by one of the first three functions.

/** To a whole number, a half upward: 197.5 gives 198, and -87.5 gives -87. */
export const toWhole = (value: number): number => Math.round(value);

/** To so many decimals as a number, a half upward. */
export const toDecimals = (value: number, decimals: number): number =>
  toWhole(value * 10 ** decimals) / 10 ** decimals;

/** As text with exactly so many decimals, from the exact value, a half away from zero. */
export const withDecimals = (value: number, decimals: number): string => value.toFixed(decimals);

/** As text with at most so many decimals. */
export const upToDecimals = (value: number, decimals: number): string => String(toDecimals(value, decimals));

/**
 * Reads a stored figure, or the value of a number field: both have a decimal point, whatever the user typed. Whatever is
 * no number, or too large to calculate with, counts as none.
 */
export function amountOf(value: unknown): number | undefined {
  const amount = parseFloat(String(value));
  return Math.abs(amount) <= Number.MAX_SAFE_INTEGER ? amount : undefined;
}

export interface Range {
  low: number;
  high: number;
}

export const mapRange = (range: Range, change: (value: number) => number): Range => ({
  low: change(range.low),
  high: change(range.high),
});

/** A rate per square foot as one per shown unit of area. */
export const perShownArea = (rate: number, isMetric: boolean): number =>
  convertMetricToFt(rate, isMetric, 'area');

/** Square feet as the user reads them. The millionths let square metres come back from square feet as they were typed. */
export const shownArea = (squareFeet: number, isMetric: boolean): number =>
  isMetric ? toDecimals(convertFtToMetric(squareFeet, isMetric, 'area'), 6) : squareFeet;

/** A visit at the rate as it is quoted: to thousandths per square foot, or to hundredths per square metre. */
export const visitAtQuotedRate = (rate: number, size: number, isMetric: boolean): number =>
  toWhole(isMetric ? toDecimals(rate, 2) * size : (toWhole(rate * 1000) * size) / 1000);

/** `polynomial(x, [a, b, c])` is ax² + bx + c. */
export const polynomial = (x: number, coefficients: readonly number[]): number =>
  coefficients.reduce((sum, factor, at) => sum + factor * x ** (coefficients.length - 1 - at), 0);

/** The entry for a stored key from "1" on. Any other key adds nothing. */
export const shareOf = (shares: readonly number[], key: unknown): number => shares[Number(key) - 1] ?? 0;

/** The wage per hour up to which a price's wage term grows. */
const wageCap = 19.5;

export const cappedWage = (wage: number): number => Math.min(wage, wageCap);

/** Above the cap, the whole price grows with the wage. */
export const wageFactor = (wage: number): number => (wage > wageCap ? 1 + (wage - wageCap) / wageCap : 1);
