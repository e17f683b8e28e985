/*
 * Stores the shared list of cleaning frequencies in the site's own records rather than in one
 * account's.
 */
import type { Site } from '../../site.ts';
import { buildingFrequency } from '../../tables/bids/tables.ts';

/**
 * Visits are averaged over 52 weeks: 24 a year make 0.46 and 12 make 0.23. The ids skip 11, while
 * `printorder` runs on without a gap, so id 12 prints eleventh.
 */
const frequencies: [id: string, label: string, visitsAWeek: number][] = [
  ['1', '1 day/wk.', 1],
  ...[2, 3, 4, 5, 6, 7].map((days): [string, string, number] => [String(days), `${days} days/wk.`, days]),
  ['8', 'Every other wk.', 0.5],
  ['9', 'Twice per mo.', 0.46],
  ['10', 'Monthly', 0.23],
  ['12', 'One-Time', 1],
];

/** What the site offers every account to choose from. */
export function lookUps(site: Site) {
  frequencies.forEach(([id, bfrequencydesc, bfrequency], at) =>
    site.own.create(buildingFrequency, { bfrequencydesc, bfrequency, printorder: at + 1 }, id),
  );
}
