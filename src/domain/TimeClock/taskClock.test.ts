/*
 * Checks the clock of a task's screen against a simulated server, above all when replies are slow
 * or lost, the phone is locked or the user changes. `clockOn` builds the `TaskClock` of one task,
 * while `TimeClock` and the other root services are shared, as they are between screens. The tests
 * steer the server through `slow`, `lost`, `lastHeard` and `isReachable`, then compare what it was
 * asked, which tasks it holds open and what the clock shows.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ScreenSave } from '@/common/Forms/screenSave';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { press, shownDialog } from '@/testing/dialogs';
import { ClockServer, signIn } from './testing/clockServer';
import { TASK_ON_SCREEN, TaskClock, type TaskOnScreen } from './taskClock';
import { TimeClock } from './timeClock';

let server: ClockServer;
beforeEach(async () => (server = await ClockServer.start()));
afterEach(() => {
  vi.useRealTimers();
  server.stop();
});

/**
 * Stands for opening the task's screen, and returns once the clock has read who is checked in.
 * Calling it twice with one id gives two clocks that know of each other only through the shared
 * services and the server.
 */
async function clockOn(id: string): Promise<TaskClock> {
  const task: Partial<TaskOnScreen> = {
    taskType: 'Ticket',
    id: () => id,
    prefs: () => ({ timezonePref: 'UTC', workdayPref: '05:00:00' }),
    mayCheckOut: async () => true,
    offerCompletion: async () => undefined,
    reloadTime: async () => undefined,
  };
  // A child injector for each clock gives it its own task, while everything else comes from the
  // injector of the test.
  const providers = [TaskClock, { provide: TASK_ON_SCREEN, useValue: task }];
  const clock = createEnvironmentInjector(providers, TestBed.inject(EnvironmentInjector)).get(TaskClock);
  await vi.waitFor(() => expect(clock.running.state()).toBe('filled'));
  return clock;
}

it('two quick check-ins leave one timesheet open, that of the second', async () => {
  const [first, second] = [await clockOn('1'), await clockOn('2')];
  server.slow = 'openTimesheet';
  const checkIns = [first.checkIn(), second.checkIn()];
  await vi.waitFor(() => expect(server.asked).toContain('closeOpenTimesheets'));
  // Gives the second check-in time to overtake the first, whose `openTimesheet` is held back. If
  // the two didn't take turns, the second could close the timesheets before that of the first was
  // open, and both would stay.
  await new Promise((resolve) => setTimeout(resolve, 50));
  server.slow = undefined;
  await Promise.all(checkIns);
  expect(server.open).toEqual(['2']);
});

it.each([
  ['arrives', undefined, false],
  ['gets lost', 'openTimesheet', false],
  ['arrives after a second tap', undefined, true],
  ['gets lost after a second tap', 'openTimesheet', true],
])(
  'shows a check-in that was under way when its task was opened again, whose reply %s',
  async (_, lost, isTapped) => {
    server.slow = 'openTimesheet';
    const checkIn = (await clockOn('1')).checkIn();
    await vi.waitFor(() => expect(server.asked).toContain('closeOpenTimesheets'));
    const again = await clockOn('1');
    // The server has not answered yet, so the new clock starts without the check-in and has to
    // learn of it later.
    expect(again.checkedIn()).toBe(false);
    // Without a tap this is false, which `Promise.all` takes as a finished value.
    const second = isTapped && again.checkIn();
    server.lost = lost;
    server.slow = undefined;
    await Promise.all([checkIn, second]);
    await vi.waitFor(() => expect(again.checkedIn()).toBe(true));
    // Neither a lost reply nor a second tap may send the check-in again.
    expect(server.asked.filter((call) => call === 'openTimesheet 1')).toHaveLength(1);
  },
);

it('covers the screen until the first question of a check-out is there', async () => {
  server.open = ['1'];
  const clock = await clockOn('1');
  // Holds back the first question, so that the cover can be seen before the dialog takes its
  // place.
  server.slow = 'getCheckedInUserCount';
  const checkOut = clock.checkOut();
  await vi.waitFor(() => expect(server.isAsked('getCheckedInUserCount')).toBe(true));
  expect(TestBed.inject(ScreenSave).busyText()).toBe('Loading');
  server.slow = undefined;
  await shownDialog('Turn Clock OFF');
  expect(TestBed.inject(ScreenSave).busy()).toBe(false);
  await press('Cancel');
  await checkOut;
});

it('reads the day again after a check-in, since the signal may be gone when its timesheets are opened', async () => {
  const clock = await clockOn('1');
  await clock.checkIn();
  await vi.waitFor(() => expect(server.asked).toContain('getTimesheetsForDate'));
  // `indexOf` gives the first read of the day, so this also rules out one that was sent before the
  // check-in.
  expect(server.asked.indexOf('getTimesheetsForDate')).toBeGreaterThan(
    server.asked.indexOf('openTimesheet 1'),
  );
});

it('checks in nobody else after a log-out', async () => {
  const clock = await clockOn('1');
  server.slow = 'closeOpenTimesheets';
  const checkIn = clock.checkIn();
  await new Promise((resolve) => setTimeout(resolve, 50));
  // Another user signs in while the first step of the check-in still waits for its reply. The
  // second step must not open a timesheet under the new name.
  signIn('13');
  server.slow = undefined;
  await checkIn;
  expect(server.asked).toContain('closeOpenTimesheets');
  expect(server.open).toEqual([]);
  expect(document.querySelector('.svDialog')).toBeNull();
});

it.each([
  ['12', true],
  ['13', false],
])('records a position for the user who was at work, with %s signed in: %s', async (signedIn, isRecorded) => {
  const clock = await clockOn('1');
  await clock.checkIn();
  signIn(signedIn);
  server.locate();
  // A fixed wait, since in the second case nothing happens that could be waited for.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(server.asked.includes('updateInCoordinates 91')).toBe(isRecorded);
});

it('asks whether the task that was left is completed, and not the one just begun', async () => {
  const clock = await clockOn('1');
  // Set after the clock has read its state, so it learns of both timesheets only when the check-in
  // closes them. Task 1 is among them but is begun again at once, so only task 2 is asked about.
  server.open = ['1', '2'];
  await clock.checkIn();
  await vi.waitFor(() => expect(server.asked).toContain('getCheckedInUserCount 2'));
  expect(server.asked).not.toContain('getCheckedInUserCount 1');
});

it.each(['closeOpenTimesheets', 'openTimesheet'])('a lost reply to %s stops no change', async (action) => {
  const clock = await clockOn('1');
  server.open = ['2'];
  server.lost = action;
  await clock.checkIn();
  // The server clears this once it has dropped a reply, which proves that the loss took place.
  expect(server.lost).toBeUndefined();
  expect([clock.checkedIn(), server.open]).toEqual([true, ['1']]);
  await vi.waitFor(() => expect(server.asked).toContain('getCheckedInUserCount 2'));

  const general = { taskType: 'General', taskTypeId: null } as const;
  server.lost = action;
  const changer = TestBed.inject(TimeClock);
  // Once more without a screen, and with a general task, which has no id to be found by. Both
  // steps still have to give the timesheets concerned, as if their replies had come.
  const results = await changer.inTurn(async () => [await changer.close(), await changer.open(general)]);
  expect(results).toMatchObject([
    { outcome: 'saved', data: [{ taskTypeId: '1', onCheckOut: 1 }] },
    { outcome: 'saved', data: { taskType: 'General', onCheckOut: 0 } },
  ]);
});

it('without a signal the cache does not tell who is checked in after a check-out without a reply', async () => {
  const clock = await clockOn('1');
  await clock.checkIn();
  // The server hears this call and then no more, so whether the check-out went through stays open.
  server.lastHeard = 'closeOpenTimesheets';
  const changer = TestBed.inject(TimeClock);
  await changer.inTurn(() => changer.close());
  TestBed.inject(NetworkService).setOnline(false);
  // Now it plays the cache.
  [server.isReachable, server.open] = [true, ['1']];
  // The answer names task 1, but without a signal it may be older than the check-out. The clock
  // therefore fails to load instead of showing it.
  await clock.running.reload();
  expect(clock.running.state()).toBe('failed');
  const schedules = createEnvironmentInjector([SchedulesContext], TestBed.inject(EnvironmentInjector));
  await expect(schedules.get(SchedulesContext).getCheckedInTimesheet()).rejects.toThrow("isn't known yet");
  // With a signal the same answer counts as the server's own, and the clock shows the check-in.
  TestBed.inject(NetworkService).setOnline(true);
  await clock.running.reload();
  expect(clock.checkedIn()).toBe(true);
});

describe('when the phone is locked for half an hour before the reply to', () => {
  // Locks the phone while the call named by `slow` waits for its reply. `thenTap` runs before
  // that, for a change that has to queue behind the first.
  const checkInLocked = async (slow: string, thenTap?: () => unknown) => {
    const clock = await clockOn('1');
    server.slow = slow;
    const checkIn = clock.checkIn();
    await vi.waitFor(() => expect(server.isAsked(slow)).toBe(true));
    void thenTap?.();
    await new Promise((resolve) => setTimeout(resolve, 50));
    // Only the time of day jumps. Half an hour is more than the five minutes that `isLate` allows.
    vi.setSystemTime(Date.now() + 30 * 60_000);
    server.slow = undefined;
    // The promise is wrapped in an object because an async function would otherwise wait for it,
    // and some check-ins end only after a dialog has been answered.
    return { clock, checkIn };
  };

  it('closeOpenTimesheets, nobody is checked in, and the user is told', async () => {
    const { clock, checkIn } = await checkInLocked('closeOpenTimesheets');
    await shownDialog('Failed to create Timesheet');
    await press('OK');
    await checkIn;
    expect([clock.running.state(), clock.checkedIn(), server.open]).toEqual(['filled', false, []]);
  });

  it('closeOpenTimesheets, the change that waited for it is not sent either', async () => {
    const second = await clockOn('2');
    const { checkIn } = await checkInLocked('closeOpenTimesheets', () => second.checkIn());
    await shownDialog('Failed to close open Timesheets');
    // Both changes have failed by now, and each one's message has to be closed.
    await press('OK');
    await press('OK');
    await checkIn;
    expect(server.asked.filter((call) => call === 'closeOpenTimesheets')).toHaveLength(1);
  });

  // Here the server has already opened the timesheet, so the late reply is accepted and the time
  // counts from the tap.
  it('openTimesheet, the timer shows the time since the check-in', async () => {
    const { clock, checkIn } = await checkInLocked('openTimesheet');
    await checkIn;
    await vi.waitFor(() => expect(clock.elapsed()).toBeGreaterThanOrEqual(30 * 60_000));
  });
});

describe('when the signal goes before the reply to a check-in', () => {
  let clock: TaskClock;
  beforeEach(async () => {
    server.open = ['2'];
    clock = await clockOn('1');
    // Faked before the check-in, so that the 10 s pause of `LostCheckIn` runs on the timers that
    // the tests move.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    server.lastHeard = 'openTimesheet';
    const checkIn = clock.checkIn();
    await shownDialog("It isn't known yet whether you are checked in.");
    await press('OK');
    await checkIn;
    expect([clock.checkedIn(), clock.running.state()]).toEqual([false, 'failed']);
    // The place is found while no timesheet is known to store it with, so it has to be kept until
    // one is.
    server.locate();
  });
  afterEach(() => vi.useRealTimers());

  it.each(['by itself', 'by closing it with the next check-in'])(
    'the timesheet gets its position once the server tells it, %s',
    async (way) => {
      server.isReachable = true;
      const changer = TestBed.inject(TimeClock);
      // Closing leaves no open timesheet to find. The position can then only reach the one that
      // `noteClosed` has handed to `LostCheckIn`.
      if (way !== 'by itself') await changer.inTurn(() => changer.close());
      await vi.advanceTimersByTimeAsync(10_000);
      await vi.waitFor(() => expect(server.recorded).toContain('updateInCoordinates 91'));
      await vi.waitFor(() => expect(clock.running.state()).toBe('filled'));
      expect(clock.checkedIn()).toBe(way === 'by itself');
    },
  );
});

it.each(['syncComplete', 'appResumed'] as const)('on %s shows what the server holds', async (event) => {
  const clock = await clockOn('1');
  await clock.checkIn();
  const events = TestBed.inject(AppEvents);
  server.isReachable = false;
  // Coming back without a signal causes a read that fails, and this must not hide the check-in
  // already shown.
  if (event === 'appResumed') events.emit(event);
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(clock.checkedIn()).toBe(true);

  server.isReachable = true;
  // The check-in has ended elsewhere, which the clock can only learn by asking again.
  server.open = [];
  events.emit(event);
  await vi.waitFor(() => expect(clock.checkedIn()).toBe(false));
});
