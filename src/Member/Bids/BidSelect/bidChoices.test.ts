/*
 * Checks the order and the texts of the bid list for two date orders in one time zone.
 */
import { expect, it } from 'vitest';
import { bidChoices } from './bidChoices';

/**
 * Bids 9 and 10 share a time, so their ids decide, compared as numbers: as text, "9" would rank
 * above "10". Bid 3 has an empty `reportname` and falls back on `reportName`.
 */
const bids = [
  { id: '9', datecreated: '2023-12-25 10:00:00', reportname: 'Clinic' },
  { id: '3', datecreated: '2024-01-02 08:00:00', reportname: '', reportName: 'School' },
  { id: '10', datecreated: '2023-12-25 10:00:00', reportName: 'Garage' },
  // At 5 pm on the day before.
  { id: '11', datecreated: '2024-01-03 01:00:00', reportName: 'Studio' },
];

it.each([
  ['MM/DD/YYYY', ['01/02/24, Studio', '01/02/24, School', '12/25/23, Garage', '12/25/23, Clinic']],
  ['DD/MM/YYYY', ['02/01/24, Studio', '02/01/24, School', '25/12/23, Garage', '25/12/23, Clinic']],
] as const)('lists the newest bid first, with its day as %s', (order, texts) => {
  expect(bidChoices(bids, order, 'America/Los_Angeles').map((row) => row.formattedDateName)).toEqual(texts);
});
