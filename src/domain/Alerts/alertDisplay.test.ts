/*
 * Checks the date, time and work day texts that `displayAlert` makes of a UTC moment. The first
 * table varies the user's time zone and date order; the second picks clock times that some zones
 * skip when summer time begins.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { displayAlert } from './alertDisplay';
import type { EmployeeAlertView } from './employeeAlert';

const shown = (
  dateCreated: string,
  timeZone: string,
  datePref: 'DD/MM/YYYY' | 'MM/DD/YYYY',
  workday = '06:00:00',
) => {
  // Both times are the same moment, so the two formatted texts must be equal as well.
  const alert = { dateCreated, triggerStartTime: dateCreated } as EmployeeAlertView;
  const text = displayAlert(alert, { timeZone, datePref, workday });
  expect(text.triggerStartTime).toBe(text.displayTime);
  return [text.displayDate, text.displayTime, text.showWorkday, text.workday];
};

it.each([
  ['2024-03-05T14:07:00Z', 'UTC', 'DD/MM/YYYY', ['Tue, 5 Mar, 2024', '2:07p', false, '4 Mar, 2024']],
  ['2024-03-05T14:07:00Z', 'UTC', 'MM/DD/YYYY', ['Tue, Mar 5, 2024', '2:07p', false, 'Mar 4, 2024']],
  // Still the evening before in Chicago; then the first moment of the work day, and the last one before it.
  [
    '2024-01-01T05:59:59Z',
    'America/Chicago',
    'MM/DD/YYYY',
    ['Sun, Dec 31, 2023', '11:59p', false, 'Dec 30, 2023'],
  ],
  [
    '2024-01-01T12:00:00Z',
    'America/Chicago',
    'MM/DD/YYYY',
    ['Mon, Jan 1, 2024', '6:00a', false, 'Dec 31, 2023'],
  ],
  [
    '2024-01-01T11:59:59Z',
    'America/Chicago',
    'MM/DD/YYYY',
    ['Mon, Jan 1, 2024', '5:59a', true, 'Dec 31, 2023'],
  ],
  [
    '2024-03-10T06:30:00Z',
    'America/Chicago',
    'MM/DD/YYYY',
    ['Sun, Mar 10, 2024', '12:30a', true, 'Mar 9, 2024'],
  ],
] as const)('%s in %s, %s', (created, zone, datePref, expected) => {
  // Chicago is six hours behind UTC in winter: 05:59:59Z becomes 11:59p on Dec 31, and `workday`,
  // the day before the local date, becomes Dec 30.
  expect(shown(created, zone, datePref)).toEqual(expected);
});

// On 31 March 2024 clocks in Berlin jump from 2:00 to 3:00, and on 29 September those in Auckland
// do. A device-local date could not hold 2:43 there.
onPhonesAroundTheWorld(() => {
  it.each([
    ['2024-03-31T02:43:00Z', 'Sun, Mar 31, 2024', '2:43a'],
    ['2024-09-29T02:43:00Z', 'Sun, Sep 29, 2024', '2:43a'],
    ['2024-03-30T23:43:00Z', 'Sat, Mar 30, 2024', '11:43p'],
  ])('shows %s, which the phone may skip', (created, date, time) => {
    expect(shown(created, 'UTC', 'MM/DD/YYYY').slice(0, 2)).toEqual([date, time]);
  });
});
