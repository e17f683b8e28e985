/*
 * Checks the order of a day's rows, where a gap shows, how worked time adds up and which rows get
 * a timer. The functions are called directly with rows from `stretch` and a fixed `now`, so
 * nothing is mocked. `stretch` uses the task name as the id too, which is why the expectations can
 * name rows by task.
 */
import type { TimesheetListRow } from '@/domain/TimeClock/employeeTimesheet';
import { calculateTime, inDisplayOrder, runningRows, showGap } from './timesheetLines';

/** Clock times in UTC, of 10 March 2030 unless another day of that month is given. */
function stretch(taskName: string, inTime: string | null, outTime: string | null, more: object = {}) {
  // Taken out of the fields, so that it isn't spread onto the row. It goes into the date unpadded
  // and therefore needs two digits.
  const { day = 10, ...fields } = more as { day?: number };
  const on = (time: string | null) => time && `2030-03-${day}T${time}.000Z`;
  return {
    id: taskName,
    taskType: 'Ticket',
    taskName,
    inTime,
    outTime,
    inDate: on(inTime) ?? '2030-03-10T00:00:00.000Z',
    outDate: on(outTime),
    hoursWorked: null,
    minutesWorked: null,
    ...fields,
  } as TimesheetListRow;
}

// The date decides and not the time of day: "night" starts at 02:00, but on the 11th, so it
// follows "evening" at 21:00 on the 10th.
it('lists closed stretches by their start, then what runs, then time without a clock', () => {
  const rows = [
    stretch('typed in', null, null, { hoursWorked: '2' }),
    stretch('running', '07:00:00', null),
    stretch('night', '02:00:00', '03:00:00', { day: 11 }),
    stretch('evening', '21:00:00', '23:00:00'),
  ];
  expect(inDisplayOrder(rows).map(({ id }) => id)).toEqual(['evening', 'night', 'running', 'typed in']);
});

it('shows a gap where the clock was off', () => {
  const rows = [
    stretch('a', '08:00:00', '09:00:00'),
    // Both show as 9:00.
    stretch('b', '09:00:41', '10:00:00'),
    stretch('c', '10:01:00', '11:00:00'),
    stretch('typed in', null, null, { hoursWorked: '2' }),
  ];
  const gaps = (list: TimesheetListRow[]) => list.map((_, index) => showGap(list, index));
  // "b" ends at 10:00 and "c" starts at 10:01, which is a gap. "c" has one because the row after
  // it has no clock time, and "typed in" has none because it has no end.
  expect(gaps(rows)).toEqual([false, true, true, false]);
  // The last row counts as followed by a gap once it is closed.
  expect(gaps(rows.slice(0, 3))).toEqual([false, true, true]);
});

it('carries minutes into hours, and adds what still runs', () => {
  const closed = [
    stretch('a', '08:00:00', '09:45:00', { hoursWorked: '1', minutesWorked: '45' }),
    stretch('b', '10:00:00', '12:30:00', { hoursWorked: '2', minutesWorked: '30' }),
  ];
  // 1:45 and 2:30 make 105 + 150 = 255 minutes, so 4 hours and 15 minutes.
  const now = new Date('2030-03-10T13:10:30Z');
  expect(calculateTime(closed, [], now)).toMatchObject({ totalHrs: 4, totalMin: 15, runningType: undefined });

  const running = stretch('c', '13:00:00', null);
  // From 13:00:00 to 13:10:30 adds ten and a half minutes to the 255; rounding down leaves 265,
  // which is 4:25.
  const { totalTime, runningType } = calculateTime([...closed, running], [running], now);
  expect([Math.floor(totalTime / 60_000), runningType]).toEqual([4 * 60 + 25, 'Ticket']);
});

// `undefined` lets each running row keep its timer, whereas `null` says that the clock is off and
// takes it from all of them.
it.each([
  ['not known', undefined, ['b']],
  ['on it', { id: 'b' }, ['b']],
  ['on another task', { id: 'c' }, []],
  ['off', null, []],
])('runs no timer over rows that are older than the clock: %s', (_, onClock, expected) => {
  const typed = stretch('typed in', null, null, { hoursWorked: '2' });
  const rows = [stretch('a', '08:00:00', '09:00:00'), stretch('b', '09:00:00', null), typed];
  expect(runningRows(rows, onClock).map(({ id }) => id)).toEqual(expected);
});
