/*
 * Covers text, numbers, empty and missing parts: 20 / 60 rounds to 0.33.
 */
import { budgetHours } from './budgetHours';

it.each([
  [{ timeHrs: '2', timeMin: '45' }, 2.75],
  [{ timeHrs: 1, timeMin: '' }, 1],
  [{ timeHrs: null, timeMin: 20 }, 0.33],
  [{ timeHrs: 3 }, undefined],
])('takes %o as %s hours', (typed, hours) => expect(budgetHours(typed)).toBe(hours));
