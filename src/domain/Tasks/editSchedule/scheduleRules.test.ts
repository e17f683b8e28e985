/*
 * Checks the bounds around a task that has neighbours on 10 and 20 May, with work days that start
 * at midnight and at 05:00. The cases run under several device time zones, since none of the
 * results may depend on the phone's own zone.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { asShown } from '@/common/Time/wallClock';
import { boundsMessage, liesBetween, pickerBounds } from './scheduleRules';

/**
 * Months count from 0 in Date, so 4 is May.
 */
const may = (day: number, hour = 0) => asShown(new Date(2024, 4, day, hour));
const neighbours = () => ({ before: may(10), after: may(20) });

onPhonesAroundTheWorld(() => {
  it.each([
    ['00:00:00', 15, 11, 19],
    ['00:00:00', 10, 10, 19],
    ['00:00:00', 20, 11, 20],
    ['05:00:00', 15, 11, 20],
    ['05:00:00', 21, 11, 21],
  ])(
    'with the work day from %s, offers a task of %i May the days %i to %i',
    (begin, current, first, last) => {
      // The task is at 22:00 and the neighbours at midnight, so "the same date" has to ignore the
      // time. With 05:00 and a task on the 21st, the upper bound of 20 + 1 is its own day and
      // isn't stepped back.
      const { min, max } = pickerBounds(neighbours(), may(current, 22), begin);
      expect([min, max]).toEqual([may(first), may(last)]);
    },
  );

  it.each([
    ['00:00:00', 19, 23, true],
    ['00:00:00', 20, 4, false],
    ['00:00:00', 10, 23, false],
    ['05:00:00', 20, 4, true],
    ['05:00:00', 20, 9, false],
    ['05:00:00', 11, 4, false],
    ['05:00:00', 11, 5, true],
  ])('with the work day from %s, %i May at %i lies between the neighbours: %s', (begin, day, hour, fits) => {
    const start = { hour, minute: 0 };
    expect(liesBetween({ date: may(day, hour), start, end: start }, neighbours(), begin)).toBe(fits);
  });
});

it('names only the bounds that there are', () => {
  expect(boundsMessage({ before: null, after: may(20) }, 'DD/MM/YYYY')).toBe('Must be before 20/05/2024');
  expect(boundsMessage({ before: may(10), after: null }, 'MM/DD/YYYY')).toBe('Must be after 05/10/2024');
});
