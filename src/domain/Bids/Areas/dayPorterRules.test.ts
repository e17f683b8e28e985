/*
 * Pins the arithmetic that carries a change of the Day Porter's work over into the entered price
 * hours, and the two helpers that store hours and limit them to a day.
 */
import { expect, it } from 'vitest';
import { adjustedUserHours, fitInDay, hoursText, type PorterWork } from './dayPorterRules';

type Figure = string | undefined;
type Work = [hours: Figure, visits: Figure];

const workOf = ([hours, visits]: Work): PorterWork => ({ hours, visits });

// Rounding comes before the difference is taken: 2.3 hours on 1 day over 2 building days are 1.15,
// rounded to 1.2, so 10 becomes 11.2. In the fourth row 1 - 4 + 0 would be below zero and ends at
// 0.
it.each<[Figure, Work, Work, Figure, number | undefined]>([
  ['40.0', ['2.0', '5'], ['3.0', '5'], '5', 41],
  ['10', [undefined, '5'], ['2.0', '5'], '3', 13.3],
  ['10', ['', '1'], ['2.3', '1'], '2', 11.2],
  ['1', ['4.0', '5'], ['0.0', '5'], '5', 0],
  // Other days, or none at all.
  ['10', ['4.0', '5'], ['4.0', '3'], '5', 8.4],
  ['10', ['4.0', '5'], ['4.0', undefined], '5', 6],
  ['0', ['2.0', '5'], ['3.0', '5'], '5', undefined],
  ['', ['2.0', '5'], ['3.0', '5'], '5', undefined],
  ['40', ['2.0', '5'], ['3.0', '5'], '0', undefined],
  ['40', ['2.0', '5'], ['3.0', '5'], undefined, undefined],
  ['40', ['2.0', undefined], ['3.0', undefined], '5', undefined],
])(
  'price hours %s, Day Porter with hours and days of %j, then %j, on %s days of the building: %s',
  (hours, before, after, buildingVisits, expected) => {
    const change = { before: workOf(before), after: workOf(after), buildingVisits };
    expect(adjustedUserHours(hours, change)).toBe(expected);
  },
);

it('stores hours with one decimal, and never as a word', () => {
  expect(['2.25', '1.15', 3, '', null, '.'].map(hoursText)).toEqual([
    '2.3',
    '1.2',
    '3.0',
    '0.0',
    '0.0',
    '0.0',
  ]);
});

it('knows how long a day is', () => {
  expect(['', '24', '24.1', '99999999'].map(fitInDay)).toEqual([true, true, false, false]);
});
