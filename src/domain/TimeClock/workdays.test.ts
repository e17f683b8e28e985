/*
 * Pins down where one work day ends and the next begins, for scheduled tasks, elapsed time,
 * moments with their own zone and pay periods. Those tables run on phones in several zones and
 * pass the present in as a value, so the machine's own clock can't decide a result. The last test
 * stands apart: it plays the server for an app with a signed-in user and checks which start of the
 * work day survives a failed read.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { dateShowing, readTime } from '@/common/Time/wallClock';
import { getTimeElapsed } from './employeeTimesheet';
import { EmployeeTimePrefsService } from './employeeTimePrefsService';
import { isForThisWorkday } from './isForThisWorkday';
import { getFirstDayOfCurrentPayPeriod } from './payPeriod';

/**
 * Midnight when the text has no time. The month goes in as it is written, 5 for May, not counted
 * from zero as in the constructor of Date.
 */
const at = (text: string) => {
  const [date, time = '00:00'] = text.split(' ');
  const [year, month, day] = date.split('-').map(Number);
  return dateShowing({ year, month, day, ...readTime(time), millisecond: 0 });
};

onPhonesAroundTheWorld(() => {
  // With a start at five, 02:00 on May 7 still belongs to the work day of May 6, which runs until
  // 04:59 on the 7th.
  it.each([
    // A night shift, seen before and after the work day starts at five.
    ['2024-05-07 02:00', '2024-05-06', '23:00', true],
    ['2024-05-07 02:00', '2024-05-07', '04:59', true],
    ['2024-05-07 02:00', '2024-05-07', '05:00', false],
    ['2024-05-07 05:00', '2024-05-07', '05:00', true],
    ['2024-05-07 05:00', '2024-05-08', '04:59', true],
    ['2024-05-07 05:00', '2024-05-07', '04:59', false],
    // A date without a time is that of the work day.
    ['2024-05-07 02:00', '2024-05-06', null, true],
    ['2024-05-07 02:00', '2024-05-07', null, false],
    // Nights in which the clocks change, here and on the other side of the world.
    ['2024-03-31 04:30', '2024-03-30', '22:00', true],
    ['2024-03-31 06:00', '2024-04-01', '02:30', true],
    ['2024-10-27 04:30', '2024-10-26', '22:00', true],
    ['2024-10-27 23:30', '2024-10-28', '02:30', true],
    ['2024-12-31 23:00', '2025-01-01', '03:00', true],
    ['2024-12-31 23:00', null, null, true],
  ])('at %s a task of %s at %s is for this work day: %s', (now, date, start, expected) => {
    const schedule = { date: date ? at(date) : null, start: start ? readTime(start) : null };
    expect(isForThisWorkday(schedule, at(now), '05:00:00')).toBe(expected);
  });

  // The date gives only the day, and the time is read as UTC: from 06:30 to 08:00 is 90 minutes,
  // with the odd 900 ms dropped. A present before the check-in gives 0, not a negative time.
  it.each([
    // While the clock in New York skips an hour.
    ['2024-03-10T06:30:00.000Z', '06:30:00', '2024-03-10T08:00:00Z', 90],
    ['2024/03/10 00:00:00', '06:30:00', '2024-03-10T08:00:00.900Z', 90],
    ['2024-03-10', '06:30:00', '2024-03-11T06:30:00Z', 1440],
    // A phone whose clock is slow.
    ['2024-03-10', '06:30:00', '2024-03-10T06:29:00Z', 0],
    ['2024-03-10', '', '2024-03-10T06:29:00Z', 0],
  ])('since a check-in of %s %s it is %s: %i minutes', (inDate, inTime, now, minutes) =>
    expect(getTimeElapsed(inDate, inTime, new Date(now))).toBe(minutes * 60_000),
  );

  // After the skipped hour Portland is seven hours behind UTC, so 13:00Z is exactly 06:00 and
  // opens the new work day. With the winter offset it would still be 05:00.
  it.each([
    // In Portland, on a night that skips the hour from two to three.
    ['2024-03-10T12:59:59.999Z', true],
    ['2024-03-10T13:00:00Z', false],
    [null, false],
  ])('a moment with its own zone, %s, belongs to the work day before: %s', (text, expected) => {
    const value = text ? { moment: new Date(text), zone: 'America/Los_Angeles' } : null;
    const service = TestBed.inject(EmployeeTimePrefsService);
    expect(service.detectPrevWorkdayMoment(value, '06:00:00')).toBe(expected);
  });

  it.each([
    ['Weekly', '2024-03-13 10:00', '2024-03-11'],
    ['Weekly', '2024-03-18 05:00', '2024-03-11'],
    ['Weekly', '2024-03-18 06:15', '2024-03-18'],
    ['Every 2 Weeks', '2024-01-20 10:00', '2024-01-15'],
    ['Every 2 Weeks', '2024-02-10 10:00', '2024-01-29'],
    ['Every 2 Weeks', '2023-12-30 10:00', '2023-12-18'],
    ['Twice a month', '2024-03-15 10:00', '2024-03-01'],
    ['Twice a month', '2024-03-16 10:00', '2024-03-16'],
    ['Monthly', '2024-03-31 02:30', '2024-03-01'],
    ['None', '2024-03-31 10:00', '2024-03-31'],
  ] as const)('a pay period of the kind "%s" began, as seen on %s, on %s', (payrollPeriod, now, first) => {
    // Two-week periods are counted from the start date in both directions: January 15 and 29, but
    // also December 18. The work day decides, not the calendar: 05:00 on Monday, March 18 is still
    // Sunday's, so its week began on the 11th.
    const prefs = { workdayBegin: '06:00:00', payrollStartDay: 'Monday', payrollStartDate: '2024-01-01' };
    const start = getFirstDayOfCurrentPayPeriod({ ...prefs, payrollPeriod }, at(now));
    expect(start.toDateString()).toBe(at(first).toDateString());
  });
});

it('knows when the work day starts, as its user has last read it, while that read fails', async () => {
  const { http } = await startApp();
  // The read has to be under way before its request can be awaited and answered. Without an answer
  // the request fails, and a read that rejects counts as 'unknown'.
  const read = async (userAccessId: string, answer?: string) => {
    const workday = TestBed.inject(EmployeeTimePrefsService).getWorkday({ userId: '7', userAccessId });
    const request = await sent(http, '/getWorkday');
    if (answer) request.flush(JSON.stringify({ data: answer }));
    else request.error(new ProgressEvent('error'));
    return workday.catch(() => 'unknown');
  };
  // The reads run one after the other, in the order of the list. The third fails as the first did,
  // but by then there is an answer to fall back on.
  expect([await read('12'), await read('12', '04:00:00'), await read('12')]).toEqual([
    'unknown',
    '04:00:00',
    '04:00:00',
  ]);
  // User 13 must not be given what was read for user 12, and a newer answer replaces the older
  // one.
  expect([await read('13'), await read('12', '05:00:00'), await read('12')]).toEqual([
    'unknown',
    '05:00:00',
    '05:00:00',
  ]);
});
