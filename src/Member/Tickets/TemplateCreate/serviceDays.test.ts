/*
 * Pins down the format in which days are sent, and when a choice of days is refused.
 */
import { daysProblem, picksDays, serviceDays } from './serviceDays';

/**
 * Bits of the mask, so the three together are 32 + 8 + 2 = 42.
 */
const [monday, wednesday, friday] = [32, 8, 2];

it.each([
  ['3', monday | wednesday | friday, ['', 32, '', 8, '', 2, ''], 42],
  ['7', 0, [64, 32, 16, 8, 4, 2, 1], 127],
  ['10', monday, ['', '', '', '', '', '', ''], 0],
])('with frequency %s and the days %d sends %j', (frequencyId, picked, days, scheduledDays) => {
  // A daily frequency needs no picks, and frequency 10 drops the picked Monday.
  expect(serviceDays(frequencyId, picked)).toEqual({
    days,
    extendedData: `{"scheduledDays":${scheduledDays},"frequencyid":"${frequencyId}"}`,
  });
});

it.each([
  ['3', monday | friday, 'Select (3) days'],
  ['3', monday | wednesday | friday, undefined],
  ['7', 0, undefined],
  ['12', 0, undefined],
])('with frequency %s and the days %d finds the problem %s', (frequencyId, picked, problem) => {
  expect(daysProblem(frequencyId, picked)).toBe(problem);
  // Of the frequencies used here, only 3 lets the user pick.
  expect(picksDays(frequencyId)).toBe(frequencyId === '3');
});
