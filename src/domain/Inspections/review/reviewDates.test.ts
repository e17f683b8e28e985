/*
 * Checks that a company's date pattern decides whether the day or the month comes first, in the
 * full date and in the history label.
 */
import { formatReviewDate, reviewDateOrder } from './reviewDates';

it.each([
  ['dd/mm/yyyy', '07/03/2024', '7/3'],
  ['D.M.Y', '07/03/2024', '7/3'],
  ['m/d/Y', '03/07/2024', '3/7'],
  [null, '03/07/2024', '3/7'],
])('with the company pattern %s, 3-7-24 is %s and %s in the history', (pattern, date, label) => {
  const { datePref, historyDatePref } = reviewDateOrder(pattern);
  expect([formatReviewDate('3-7-24', datePref), formatReviewDate('3-7-24', historyDatePref)]).toEqual([
    date,
    label,
  ]);
});
