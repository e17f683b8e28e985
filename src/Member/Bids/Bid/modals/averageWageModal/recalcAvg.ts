/*
 * Turns typed wages and hours into an average wage and an hour total, both as formatted text.
 */
import { fixed, numberOf } from '../../Price/Janitorial/numbers';

export interface Cleaner {
  wage: string;
  /** Per day. */
  hours: string;
}

/** Each wage weighted by its hours. */
export function recalcAvg(cleaners: Cleaner[]): { avgWage: string; avgHours: string } {
  const hours = cleaners.reduce((sum, each) => sum + numberOf(each.hours), 0);
  const paid = cleaners.reduce((sum, each) => sum + numberOf(each.wage) * numberOf(each.hours), 0);
  // 10.00 for 4 hours and 12.00 for 2 give 64 / 6, so 10.67. Without hours, 0 / 0 is NaN, which
  // has to come out as 0.00.
  return { avgWage: fixed(paid / hours, 2), avgHours: fixed(hours, 1) };
}
