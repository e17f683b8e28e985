/*
 * Checks the conversions of `TimeZoneService` between UTC, the user's zone and dates whose own
 * fields show a clock. The tests run again for several device zones, because the results must not
 * depend on the device. `shown` turns a date's own fields into text to compare, and a faked `Date`
 * lets a test choose the present.
 */
import { TestBed } from '@angular/core/testing';
import { onPhonesAroundTheWorld, shown } from './testing/deviceZones';
import { TimeZoneService } from './timeZoneService';
import { asShown } from './wallClock';

const newYork = 'America/New_York';

onPhonesAroundTheWorld(() => {
  let service: TimeZoneService;

  beforeEach(() => {
    // Fakes nothing but `Date`, so real timers keep running.
    vi.useFakeTimers({ toFake: ['Date'] });
    service = TestBed.inject(TimeZoneService);
  });
  afterEach(() => void vi.useRealTimers());

  // Without a zone this method shows UTC, not the device's zone. In autumn 05:30 and 06:30 UTC
  // both show 01:30, first at four hours behind UTC, then at five.
  it.each([
    // The hour before the clocks go forward and the one after, then the same hour twice in autumn.
    ['2024-03-10T06:59:59Z', newYork, '2024/03/10 01:59:59'],
    ['2024-03-10 07:00:00', newYork, '2024/03/10 03:00:00'],
    ['2024/11/03 05:30:00', newYork, '2024/11/03 01:30:00'],
    ['2024-11-03T06:30:00.750Z', newYork, '2024/11/03 01:30:00'],
    ['2024-05-01 03:00:00', 'America/Chicago', '2024/04/30 22:00:00'],
    ['2024-02-28T23:30:00Z', 'Europe/Paris', '2024/02/29 00:30:00'],
    ['2025-01-01T03:00:00+00:00', newYork, '2024/12/31 22:00:00'],
    ['2024-05-01T03:00:00', 'America/Chicago', '2024/04/30 22:00:00'],
    ['2024-05-01 03:00:00', null, '2024/05/01 03:00:00'],
  ])('shows %s in %s as %s', (moment, zone, expected) => {
    expect(shown(service.convertIsoDatetoJSDate(moment, zone))).toBe(expected);
  });

  // The skipped 02:30 is read with the offset from before the change, five hours, which gives
  // 07:30 UTC. The repeated 01:30 means the first one, four hours behind, so 05:30 UTC.
  it.each([
    ['2024-07-01', '22:30:00', newYork, '2024/07/02 02:30:00'],
    ['2024-01-15', '22:30:00', newYork, '2024/01/16 03:30:00'],
    ['2024-12-31', '19:00:00', newYork, '2025/01/01 00:00:00'],
    ['2024-03-01', '08:00:00', 'Pacific/Auckland', '2024/02/29 19:00:00'],
    // A time that the phone's own zone skips that day, one that the user's zone skips, and one that comes twice.
    ['2024-03-31', '02:30:00', newYork, '2024/03/31 06:30:00'],
    ['2024-03-10', '02:30:00', newYork, '2024/03/10 07:30:00'],
    ['2024-11-03', '01:30:00', newYork, '2024/11/03 05:30:00'],
  ])('stores %s at %s in %s as %s', (day, time, zone, expected) => {
    // This date supplies only the day. The time stays a text until it is merged into the clock, so
    // an hour that the device skips can't shift it.
    const date = service.convertIsoDatetoJSDate(day);
    expect(service.convertDateAndTime(date, time, zone, true)).toBe(expected);
    const [utcDay, utcTime] = expected.split(' ');
    expect(service.convertDateAndTime(date, time, zone)).toEqual({
      date: `${utcDay} 00:00:00`,
      time: utcTime,
    });
  });

  // At 08:59:59 UTC New York shows 04:59:59, a second before work starts, so today is still 30
  // April. On 1 January the day before is day 0, which `Date` turns into 31 December.
  it.each([
    ['2024-05-01T08:59:59Z', '05:00:00', '2024/04/30 00:00:00', '2024/04/30 04:59:59'],
    ['2024-05-01T09:00:00Z', '05:00:00', '2024/05/01 05:00:00', '2024/05/01 05:00:00'],
    ['2024-01-01T06:00:00Z', '05:00:00', '2023/12/31 00:00:00', '2023/12/31 01:00:00'],
    ['2024-05-01T04:00:00Z', '00:00:00', '2024/05/01 00:00:00', '2024/05/01 00:00:00'],
    ['2024-05-01T04:00:00Z', null, '2024/05/01 00:00:00', '2024/05/01 00:00:00'],
  ])('at %s with work from %s, today is %s', (now, workdayBegin, today, moment) => {
    vi.setSystemTime(now);
    expect(shown(service.getTodayTZWorkday(newYork, workdayBegin))).toBe(today);
    expect(shown(service.getTodayTZWorkdayMoment(newYork, workdayBegin))).toBe(moment);
  });

  it('tells the present in UTC and in the zone', () => {
    vi.setSystemTime('2024-05-02T06:30:37.800Z');
    expect(shown(service.getTodayTZ('America/Los_Angeles'))).toBe('2024/05/01 23:30:37');
    expect(shown(service.getTodayUTC())).toBe('2024/05/02 06:30:37');
    // Seconds are dropped, not rounded: 06:30:37 gives 06:30:00.
    expect(service.getCurrentTimeUTC()).toBe('06:30:00');
    // The time belongs to today in UTC, 2 May, and 03:00 there is 22:00 on 1 May in Chicago.
    expect(shown(service.changeTimeToDate('03:00:00', 'America/Chicago'))).toBe('2024/05/01 22:00:00');
  });

  // Berlin skips this time on the March day and Auckland on the September one. The result stays
  // right because hour and minute never pass through a `Date` with local fields.
  it.each(['2024-03-31T02:43:10Z', '2024-09-29T02:43:10Z'])(
    'tells the time at %s, which a phone may skip',
    (now) => {
      vi.setSystemTime(now);
      expect(service.getCurrentTimeUTC()).toBe('02:43:00');
    },
  );

  it('keeps a shown day as midnight UTC, also on the day of a clock change', () => {
    const date = asShown(new Date(2024, 10, 3, 18, 22));
    // `toBe` checks for the same object, since the date passed in is itself changed.
    expect(service.zeroOutDate(date)).toBe(date);
    expect(date.toISOString()).toBe('2024-11-03T00:00:00.000Z');
    expect(service.zeroOutISO(date.toISOString(), true)).toBe('2024-11-03T00:00:00');
  });

  it('shifts dates by what clocks show, and an absent one not at all', () => {
    const date = asShown(new Date(2024, 2, 10, 20, 15));
    // 20:15 is read as New York time here, but as UTC in the next line. `adjustDateForTimezone`
    // below also takes it as UTC and shows 16:15 in New York.
    expect(service.adjustDateForSave(date, newYork).toISOString()).toBe('2024-03-11T00:15:00.000Z');
    expect(service.removeUTCAdjustment(date).toISOString()).toBe('2024-03-10T20:15:00.000Z');
    expect(shown(service.adjustDateForUTC(service.removeUTCAdjustment(date)))).toBe(shown(date));
    expect(shown(service.adjustDateForTimezone(date, newYork))).toBe('2024/03/10 16:15:00');
    expect(service.adjustDateForSave(null, newYork)).toBeNull();
    expect(service.zeroOutDate(undefined)).toBeUndefined();
  });
});
