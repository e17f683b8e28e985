/*
 * Checks under which day a ticket is listed, on devices in several zones and for a user whose zone
 * differs from the device's.
 */
import { onPhonesAroundTheWorld } from '@/common/Time/testing/deviceZones';
import { displayDateOf } from './displayDateOf';

onPhonesAroundTheWorld(() => {
  it.each([1, 21])('lists a ticket that starts at %i o’clock under the day of the device', (hour) => {
    // An early and a late hour, since either may have another day in UTC: 21:00 on the 10th, eight
    // hours behind UTC, is 05:00 on the 11th.
    const start = new Date(2024, 2, 10, hour).toISOString();
    const scheduledDate = `${start.slice(0, 10).replaceAll('-', '/')} 00:00:00`;
    expect([
      displayDateOf({ status: 'Open', scheduledDate, selectedScheduledDate: start }),
      displayDateOf({ status: 'Open', scheduledDate, startTime: start }),
    ]).toEqual(Array(2).fill('2024-03-10T00:00:00'));
  });

  it("lists a late evening under the user's day, whatever the phone is set to", () => {
    // In December Los Angeles is eight hours behind UTC, so 07:30 on the 28th is 23:30 on the 27th
    // there.
    const night = { scheduledDate: '2026/12/28 00:00:00', startTime: '2026/12/28 07:30:00' };
    expect(displayDateOf({ status: 'Open', ...night }, 'America/Los_Angeles')).toBe('2026-12-27T00:00:00');
  });

  it.each([
    [{ status: 'Open', scheduledDate: '2024/03/05 23:30:00' }, '2024-03-05T00:00:00'],
    [{ status: 'Open', statusDate: '2024-03-01' }, null],
    [{ status: 'Skipped', scheduledDate: '2024/03/05 00:00:00', statusDate: '' }, null],
    [{ status: 'Completed', statusDate: '2024-03-09T00:00:00.000Z' }, '2024-03-09T00:00:00.000Z'],
  ] as const)('lists %j under %s', (ticket, expected) => expect(displayDateOf(ticket)).toBe(expected));
});
