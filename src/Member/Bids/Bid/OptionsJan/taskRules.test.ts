/*
 * Pins down the rules for task times, frequencies, difficulty and sorting, with a table of cases
 * where a rule has edges. The functions take plain values, so nothing has to be set up.
 */
import { expect, it } from 'vitest';
import type { Density } from '@/domain/Bids/Records/bidArea';
import { difficultyOf, effectiveFrequency, sortedBy, timeLimits, timeOf, totalMinutes } from './taskRules';

it('takes a time as typed, and shows it as whole hours and the rest', () => {
  expect(totalMinutes({ hours: 2, minutes: null })).toBe(120);
  expect(totalMinutes({ hours: '', minutes: '' })).toBe(0);
  expect(timeOf('135')).toEqual({ hours: 2, minutes: 15 });
  expect(timeOf(null)).toEqual({ hours: 0, minutes: 0 });
});

// Both limits are inclusive: 24 hours and 60 minutes pass, 25 and 61 don't. Hours are reported
// before minutes.
it.each([
  [{ hours: '24', minutes: 60 }, []],
  [{ hours: 25, minutes: null }, ['A day has only 24 hours']],
  [{ hours: '99999999', minutes: '61' }, ['A day has only 24 hours', 'An hour has only 60 minutes']],
])('refuses of the time %j: %j', (time, problems) => {
  const limits = Object.entries(timeLimits(time));
  expect(limits.filter(([, isKept]) => !isKept).map(([message]) => message)).toEqual(problems);
});

// "0" means that nothing was chosen, so the standard "5" applies. "99" is a choice that the list
// lacks, which gives undefined and no return to "5".
it.each([
  ['0', '5'],
  ['1', '1'],
  ['99', undefined],
])('a task with the chosen frequency %s has the frequency %s', (userfrequencyid, expected) => {
  const task = { id: '7', taskdesc: '', frequencyid: '5', userfrequencyid };
  const frequencies = ['15', '1', '5'].map((frequencyid) => ({ frequencyid }));
  expect(effectiveFrequency(task, frequencies)?.frequencyid).toBe(expected);
});

// One room that differs is enough to leave the area without a difficulty, as is a missing density
// or an empty list.
it.each<[(Density | undefined)[], string | undefined]>([
  [['heavy', 'heavy'], 'Heavy'],
  [['heavy', 'light', 'heavy'], undefined],
  [[undefined], undefined],
  [[], undefined],
])('rooms of %j make the difficulty %s', (densities, label) => {
  expect(difficultyOf(densities.map((density) => ({ density })))?.key).toBe(label);
});

it('sorts texts without regard to case, and numbers by value', () => {
  const sorted = (codes: (string | number)[]) =>
    sortedBy(
      codes.map((code) => ({ code })),
      'code',
    ).map(({ code }) => code);
  expect(sorted(['Weekly', 'daily', 'Monthly'])).toEqual(['daily', 'Monthly', 'Weekly']);
  // Compared as texts, "10" would come before "9".
  expect(sorted([10, 9])).toEqual([9, 10]);
});
