/*
 * Checks which day and employee the read-ahead asks for when the calendar date has moved on but
 * the work day has not.
 */
import { TestBed } from '@angular/core/testing';
import { sent, startApp } from '@/common/Account/testing/signedInApp';
import { userConst } from '@/wiring/storageKeys';
import { DayTimesheets } from './dayTimesheets';

afterEach(() => vi.useRealTimers());

it('reads ahead what the timesheets of the work day ask for', async () => {
  // 10:30 UTC is 03:30 in Los Angeles, before the 04:00 start, so June 10 is expected. Only `Date`
  // is faked; real timers keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-06-11T10:30:00Z') });
  const { http, storage } = await startApp();
  storage.set(userConst, { ...storage.get(userConst)!, employeeId: '84' });
  const days = TestBed.inject(DayTimesheets);
  void days.readAhead({ timezonePref: 'America/Los_Angeles', workdayPref: '04:00:00' });
  const { request } = await sent(http, '/getTimesheetsForDate');
  expect(JSON.parse(String(request.body))).toMatchObject({
    inDate: '2030/06/10 00:00:00',
    filters: { employeeId: '84' },
  });
  await sent(http, '/getCurrentTimesheet');
});
