/*
 * Checks that a date and times picked in a zone are stored as the right UTC text and read back as
 * what was picked. The tests run inside onPhonesAroundTheWorld, because the same picks must give
 * the same text whatever zone the device is in. The table stores a row, then reads it back with
 * both forms of scheduledDate. The later tests cover a missing date or missing times, writing into
 * a record, and the questions about days.
 */
import { TestBed } from '@angular/core/testing';
import { onPhonesAroundTheWorld, shown } from '@/common/Time/testing/deviceZones';
import { asShown, dateText, readTime, shownClock, timeText } from '@/common/Time/wallClock';
import { ScheduleService } from './scheduleService';

const newYork = 'America/New_York';
const auckland = 'Pacific/Auckland';

onPhonesAroundTheWorld(() => {
  let service: ScheduleService;
  beforeEach(() => (service = TestBed.inject(ScheduleService)));

  // Builds the date from its parts, because JavaScript reads a bare "2024-05-01" as midnight UTC,
  // which is still 30 April on a device west of it. Months count from 0.
  const day = (text: string) => {
    const [year, month, date] = text.split('-').map(Number);
    return asShown(new Date(year, month - 1, date));
  };

  // The last three columns are in UTC. On 1 July New York is 4 hours behind, so 22:00 becomes
  // 02:00 on 2 July; 06:00 is not after 22:00, so the end moves on a day, to 10:00 on 2 July. On
  // 10 March the offset changes between start and end: 01:00 is 06:00 UTC, but 03:30 is 07:30.
  it.each([
    [newYork, '2024-05-01', '09:00', '17:00', '2024/05/01', '2024/05/01 13:00:00', '2024/05/01 21:00:00'],
    [newYork, '2024-07-01', '22:00', '06:00', '2024/07/02', '2024/07/02 02:00:00', '2024/07/02 10:00:00'],
    [newYork, '2024-05-01', '09:00', '09:00', '2024/05/01', '2024/05/01 13:00:00', '2024/05/02 13:00:00'],
    [newYork, '2024-03-10', '01:00', '03:30', '2024/03/10', '2024/03/10 06:00:00', '2024/03/10 07:30:00'],
    [newYork, '2024-11-02', '22:00', '06:00', '2024/11/03', '2024/11/03 02:00:00', '2024/11/03 11:00:00'],
    [newYork, '2024-12-31', '21:00', '05:00', '2025/01/01', '2025/01/01 02:00:00', '2025/01/01 10:00:00'],
    [auckland, '2024-02-29', '08:00', '17:00', '2024/02/28', '2024/02/28 19:00:00', '2024/02/29 04:00:00'],
    // Times that the phone's own zone skips on that day.
    [newYork, '2024-03-31', '02:30', '02:45', '2024/03/31', '2024/03/31 06:30:00', '2024/03/31 06:45:00'],
    [newYork, '2024-09-29', '02:30', '02:45', '2024/09/29', '2024/09/29 06:30:00', '2024/09/29 06:45:00'],
    [newYork, '2024-03-30', '23:30', '23:45', '2024/03/31', '2024/03/31 03:30:00', '2024/03/31 03:45:00'],
    [newYork, '2024-03-30', '19:30', '19:45', '2024/03/30', '2024/03/30 23:30:00', '2024/03/30 23:45:00'],
  ])(
    'keeps %s %s, %s to %s, and shows it again',
    (zone, date, start, end, ...[utcDay, startTime, endTime]) => {
      const selected = { date: day(date), start: readTime(start), end: readTime(end) };
      const stored = service.storeSchedule(selected, zone);
      expect(stored).toEqual({ scheduledDate: `${utcDay} 00:00:00`, startTime, endTime });

      // The server may answer the bare day or the moment of the start.
      for (const scheduledDate of [`${utcDay.replaceAll('/', '-')}T00:00:00Z`, startTime]) {
        // Both forms must give the same day, since the reader takes the UTC day from scheduledDate
        // and the hour and minute from startTime before it converts to the zone.
        const read = service.readSchedule({ ...stored, scheduledDate }, zone);
        expect(dateText(shownClock(read.date!))).toBe(dateText(shownClock(selected.date)));
        expect([read.start, read.end].map((time) => timeText(time!))).toEqual([`${start}:00`, `${end}:00`]);
      }
    },
  );

  it('keeps a date without times as the very day chosen', () => {
    // Midnight of 1 May in Auckland is still 30 April in UTC, so converting a date without times
    // would move it.
    const stored = service.storeSchedule({ date: day('2024-05-01'), start: null, end: null }, auckland);
    expect(stored).toEqual({ scheduledDate: '2024/05/01 00:00:00', startTime: null, endTime: null });
    expect(shown(service.readSchedule(stored, auckland).date!)).toBe('2024/05/01 00:00:00');
  });

  it("keeps times without a date on the phone's day, both of them", () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 1, 23, 30) });
    const record = {
      startTime: '',
      endTime: '',
      selectedStartTime: { hour: 22, minute: 0 },
      selectedEndTime: { hour: 2, minute: 0 },
    };
    // Has to run while the date is faked, since the day comes from the device's clock. Without a
    // date the end isn't moved on: 22:00 is stored as 02:00 UTC on 2 May, and 02:00 as 06:00 UTC
    // on 1 May, before the start.
    service.prepareTimesWithNoSchedule(record, newYork);
    vi.useRealTimers();
    expect(record).toMatchObject({ startTime: '2024/05/02 02:00:00', endTime: '2024/05/01 06:00:00' });
  });

  it('writes what a screen selected into its record', () => {
    // A selected time may be a whole date, of which the hour and minute count: neither 2020 nor
    // the 45 seconds reach the record. The end equals the start, so it falls on the next day.
    const selectedStartTime = asShown(new Date(2020, 0, 1, 9, 30, 45));
    const record = {
      due: null,
      picked: day('2024-05-01'),
      selectedStartTime,
      selectedEndTime: selectedStartTime,
    };
    service.prepareScheduledDates(record, 'due', 'picked', 'America/Chicago');
    expect(record).toMatchObject({
      due: '2024/05/01 00:00:00',
      startTime: '2024/05/01 14:30:00',
      endTime: '2024/05/02 14:30:00',
    });
  });

  it('answers questions about days', () => {
    // Paris is an hour ahead of UTC here, so 23:00 on 31 January is already 1 February there.
    expect(service.isDayTZMismatch('2024-01-31 23:00:00', 'Europe/Paris')).toBe(true);
    expect(service.isDayTZMismatch('2024-03-30 23:30:00', 'Europe/Paris')).toBe(true);
    expect(service.isDayTZMismatch('2024-05-01 12:00:00', newYork)).toBe(false);
    expect(['2024-02-29', '2023-02-28', '2024-02-28'].map((date) => service.isLastDay(day(date)))).toEqual([
      true,
      true,
      false,
    ]);
    expect(shown(service.dayPlusOne(asShown(new Date(2024, 11, 31, 18))))).toBe('2025/01/01 18:00:00');
  });
});
