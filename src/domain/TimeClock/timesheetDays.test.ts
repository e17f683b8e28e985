/*
 * Checks the label and the days of a check-in as seen in Los Angeles, repeated on phones with
 * other zones, whose own clock must not show in the result. Each row goes through `stampText` for
 * the time and `timesheetDays` for the days, with a work day that begins at three.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { stampText } from './employeeTimesheet';
import { timesheetDays } from './timesheetDays';

const zone = 'America/Los_Angeles';

onPhonesAroundTheWorld(() => {
  it.each([
    ['before the work day starts', '2030-01-16T10:30:00.000Z', '10:30:00', '2:30a', 16, 15],
    ['in the evening, the next day in UTC', '2030-01-16T05:30:00.000Z', '05:30:00', '9:30p', 15, undefined],
    ['with its day and time apart', '2030/01/16 00:00:00', '18:00:00', '10:00a', 16, undefined],
    ['without a clock', '2030-01-16T00:00:00.000Z', null, '', 16, undefined],
    // Times that one of the phones' own zones skips on that day.
    ['in the skipped hour of Berlin', '2024-03-31', '09:30:00', '2:30a', 31, 30],
    ['in that of Auckland', '2024-09-29', '09:30:00', '2:30a', 29, 28],
    ['in that of Nuuk', '2024-03-31', '06:20:00', '11:20p', 30, undefined],
  ])('tells time and days of a check-in %s', (_, inDate, inTime, time, realDay, workday) => {
    const days = timesheetDays({ inDate, inTime }, zone, '03:00:00');
    // `workday` is only there when it differs from the calendar day: 2:30a on the 16th comes
    // before 03:00 and counts for the 15th.
    expect([stampText(inDate, inTime, zone), days.realDay.day, days.workday?.getDate()]).toEqual([
      time,
      realDay,
      workday,
    ]);
  });
});
