/*
 * Runs the timesheet list against a faked server while a change of the clock is still pending. The
 * list has to give up waiting, show the day without a word on the clock, and read everything again
 * once the change ends. `rows` and `answers` are shared with the faked server, so changing them in
 * the middle of the test changes what the second read gets.
 */
import { TestBed } from '@angular/core/testing';
import { startApp } from '@/common/Account/testing/signedInApp';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { TimeClock } from '@/domain/TimeClock/timeClock';
import { userConst } from '@/wiring/storageKeys';
import { TimesheetsListController } from './timesheetList';

const running = { id: '2', taskType: 'Travel', inTime: '11:00:00', outTime: null };

it.each([
  { then: 'the check-in', current: [running], shown: /Clock ON.*Travel.*Check Out/ },
  {
    then: 'no clock when that read fails',
    current: null,
    shown: /^(?!.*(Clock|Check In)).*An Error Occurred/,
  },
])('shows the day while a check-in hangs, and after it $then', async ({ current, shown }) => {
  TestBed.configureTestingModule({
    providers: [SchedulesContext, { provide: MemberFrame, useValue: { fill: () => undefined } }],
  });
  const { http, storage } = await startApp();
  storage.set(userConst, { ...storage.get(userConst)!, employeeId: '84', access_checkIn_general: '1' });
  // The list scrolls to its end after rendering when the day is today, which would throw in a DOM
  // without this method.
  Element.prototype.scrollIntoView ??= () => undefined;
  const closed = { id: '1', taskType: 'General', hoursWorked: '2', inTime: '08:00:00', outTime: '10:00:00' };
  const rows: object[] = [closed];
  const answers: Record<string, unknown> = {
    getOtherDatePreference: { dateFormat_invoice: 'm/d/Y' },
    getUserPrefs: { phpTimeZone: 'UTC' },
    getWorkday: '04:00:00',
    getTimesheetsForDate: rows,
    getCurrentTimesheet: [] as object[],
  };
  // Answers whatever is open by the last part of its path, and with null data where `answers` has
  // no entry.
  const server = setInterval(() => {
    for (const call of http.match(() => true)) {
      call.flush(JSON.stringify({ data: answers[call.request.url.split('/').at(-1)!] ?? null }));
    }
  }, 5);
  onTestFinished(() => clearInterval(server));

  // Timeouts alone are faked. The interval above has to go on in real time, or no request would be
  // answered.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  let end!: () => void;
  // Takes its turn before the page exists, so that the list's first read finds the clock unsettled
  // until `end` is called.
  void TestBed.inject(TimeClock).inTurn(() => new Promise<void>((resolve) => (end = resolve)));
  const page = TestBed.createComponent(TimesheetsListController).nativeElement as HTMLElement;
  await TestBed.inject(SchedulesContext).whenReady();
  // As long as the list's own patience, after which it reads the day without the change.
  await vi.advanceTimersByTimeAsync(5000);
  await vi.waitFor(() => expect(page.textContent).toContain('2 hrs'));
  expect(page.textContent).not.toMatch(/Clock|Check In/);

  // Both answers are changed before `end`, since the reload follows as soon as the change has
  // settled.
  rows.push(running);
  answers['getCurrentTimesheet'] = current;
  end();
  await vi.waitFor(() => expect(page.textContent).toMatch(shown));
});
