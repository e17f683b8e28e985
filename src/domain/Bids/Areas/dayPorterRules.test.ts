import { expect, it } from 'vitest';
import { adjustedUserHours, hoursText } from './dayPorterRules';

type Figure = string | undefined;

it.each<[Figure, Figure, string, Figure, Figure, number | undefined]>([
  ['40.0', '2.0', '3.0', '5', '5', 41],
  ['10', undefined, '2.0', '5', '3', 13.3],
  ['10', '', '2.3', '1', '2', 11.2],
  ['1', '4.0', '0.0', '5', '5', 0],
  ['0', '2.0', '3.0', '5', '5', undefined],
  ['', '2.0', '3.0', '5', '5', undefined],
  ['40', '2.0', '3.0', '5', '0', undefined],
  ['40', '2.0', '3.0', '5', undefined, undefined],
  ['40', '2.0', '3.0', undefined, '5', undefined],
])(
  'price hours %s, Day Porter from %s to %s hours on %s of %s days: %s',
  (hours, before, after, porterVisits, buildingVisits, expected) => {
    expect(adjustedUserHours(hours, { before, after, porterVisits, buildingVisits })).toBe(expected);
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
