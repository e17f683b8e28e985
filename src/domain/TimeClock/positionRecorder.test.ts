/*
 * Checks what reaches the server after a check-in, depending on when the phone finds its place,
 * whether the signal holds and whether the user logs out meanwhile. `checkIn` opens a timesheet
 * and hands it on for recording, `server.locate()` lets the phone find its place, and
 * `server.recorded` collects the positions and alerts that come of it.
 */
import { TestBed } from '@angular/core/testing';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ClockServer } from './testing/clockServer';
import { TimeClock } from './timeClock';

const allowed = { checkIn: true, createAlert: false } as const;
const ticket = { taskType: 'Ticket', taskTypeId: '1' } as const;
const timedOut = 'createTimesheetAlert 91 Timed Out GPS';

let server: ClockServer;
let clock: TimeClock;
beforeEach(async () => {
  server = await ClockServer.start();
  clock = TestBed.inject(TimeClock);
});
afterEach(() => {
  vi.useRealTimers();
  server.stop();
});

const checkIn = () =>
  clock.inTurn(async () => {
    const opened = await clock.open(ticket);
    if (opened.outcome === 'saved') clock.recordOrAlert(allowed, [opened.data]);
  });

// Date is faked too and moves along with the timers. When the timer in `findPlace` fires, 120 s
// have passed, less than the 300 s of `isLate`, so the phone counts as awake and its place is
// still taken at 720 s.
it('raises an alert when no position comes in time, and still stores one that comes later', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  await checkIn();
  await vi.advanceTimersByTimeAsync(119_000);
  expect(server.recorded).toEqual([]);
  await vi.advanceTimersByTimeAsync(1000);
  await vi.waitFor(() => expect(server.recorded).toEqual([timedOut]));

  // Its user has been asked for the permission all the while.
  await vi.advanceTimersByTimeAsync(600_000);
  server.locate();
  await vi.waitFor(() => expect(server.recorded).toEqual([timedOut, 'updateInCoordinates 91']));
  // The alert took the timesheet off the waiting list, so the late position is written but not
  // compared with the fence.
  expect(server.asked).not.toContain('getTimesheetGeoFence 91');
});

it.each([
  ['stood still', 0],
  ['end at once', 120_000],
])('stores no place that a phone finds after half an hour in a pocket, whose timers %s', async (_, late) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  await checkIn();
  // Moves the time of day without firing a timer. With 0 the place comes first and `findPlace`
  // turns it into a `NoFix`; with 120,000 the timers end first, but find 30 minutes gone.
  vi.setSystemTime(Date.now() + 30 * 60_000);
  await vi.advanceTimersByTimeAsync(late);
  server.locate();
  await vi.waitFor(() => expect(server.recorded).toEqual([timedOut]));
  await vi.advanceTimersByTimeAsync(1000);
  expect(server.recorded).toEqual([timedOut]);
});

it('stores and checks the position once the signal is back that went right after the check-in', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await checkIn();
  server.isReachable = false;
  server.locate();
  // The tries after about 10 and 20 s fail. The next, at about 30 s, has a signal again.
  await vi.advanceTimersByTimeAsync(25_000);
  server.isReachable = true;
  await vi.advanceTimersByTimeAsync(10_000);
  await vi.waitFor(() => expect(server.asked).toContain('getTimesheetGeoFence 91'));
  expect(server.recorded).toEqual(['updateInCoordinates 91']);
});

describe('a log-out right after a check-in, even one under way', () => {
  const logOut = async () => {
    // Not awaited, so that the log-out is asked for while the check-in is still under way.
    void checkIn();
    TestBed.inject(LogoutService).logoutAfter(async () => undefined);
    await vi.waitFor(() => expect(server.isLocating).toBe(true));
  };
  const loggedOut = async () => {
    await TestBed.inject(LogoutService).finished();
    expect(TestBed.inject(SignedInUser).find()).toBeNull();
  };

  it('waits for the place', async () => {
    await logOut();
    server.locate();
    await loggedOut();
    expect(server.recorded).toEqual(['updateInCoordinates 91']);
    expect(server.asked).toContain('getTimesheetGeoFence 91');
  });

  it('raises the alert while the session lasts, when the phone does not find its place', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    await logOut();
    // This is as long as `finish` waits for a place, far less than the 120 s a check-in has
    // otherwise.
    await vi.advanceTimersByTimeAsync(10_000);
    await loggedOut();
    expect(server.recorded).toEqual([timedOut]);
  });
});
