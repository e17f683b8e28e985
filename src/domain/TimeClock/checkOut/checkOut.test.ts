/*
 * Plays the check-out dialog against a fake clock server. Each test first sets how the server
 * stands, that is which timesheets are open and which action fails, is slow or loses its reply,
 * and then opens the dialog and presses its buttons. It checks what the server holds or has
 * recorded afterwards, and that the dialog says the clock may have changed.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { tokenFor } from '@/common/Account/testing/signedInApp';
import { DevicePosition } from '@/device/devicePosition';
import { press, shownDialog } from '@/testing/dialogs';
import { ClockServer } from '../testing/clockServer';
import { TimeClock } from '../timeClock';
import { CheckOutDialog } from './checkOutDialog';

let server: ClockServer;
beforeEach(async () => (server = await ClockServer.start()));
afterEach(() => {
  // The lock tests move the system time; without this the moved date would stay for the next test.
  vi.useRealTimers();
  vi.restoreAllMocks();
  server.stop();
});

const openDialog = () => TestBed.inject(CheckOutDialog).open({ id: '91', taskType: 'Ticket' });
/**
 * The dialog doesn't wait for recordOrAlert, so the position is still being worked on when it has
 * closed. The first pause comes before the position is given, the second leaves time for the
 * recording to arrive.
 */
const located = async () => {
  await new Promise((resolve) => setTimeout(resolve, 50));
  server.locate();
  await new Promise((resolve) => setTimeout(resolve, 50));
};

// In the second row the close succeeds with an empty list, so there is no timesheet to record a
// position for.
it.each([
  ['still runs', ['1'], ['updateOutCoordinates 91']],
  ['the office has closed', [], []],
])('turning off a clock that %s records %j', async (_, open, recorded) => {
  server.open = open;
  const dialog = openDialog();
  await shownDialog('Turn Clock OFF');
  await press('Turn Clock OFF');
  expect(await dialog).toBe(true);
  await located();
  expect(server.recorded).toEqual(recorded);
});

// The word in the message follows what still runs. A failed close leaves timesheet 1 open, hence
// "out"; when the close is saved and the opening fails, nothing is open any more, hence "in".
it.each([
  ['closeOpenTimesheets', 'out', ['1']],
  ['openTimesheet', 'in', []],
])('when %s fails on the way to travel, says "failed to check %s"', async (action, step, open) => {
  server.open = ['1'];
  server.failing = action;
  const dialog = openDialog();
  await shownDialog('Check In: TRAVEL');
  void press('Check In: TRAVEL');
  await shownDialog(`failed to check ${step}`);
  expect(server.open).toEqual(open);
  await press('OK');
  await press('Cancel');
  expect(await dialog).toBe(true);
});

it("says that it isn't known who is checked in when the signal goes during a check-out", async () => {
  server.open = ['1'];
  server.lastHeard = 'closeOpenTimesheets';
  const dialog = openDialog();
  (await shownDialog('Turn Clock OFF')).querySelectorAll('button').forEach((button) => {
    if (button.textContent?.includes('OFF')) button.click();
  });
  await shownDialog("It isn't known yet whether you are checked in.");
  await press('OK');
  await press('Cancel');
  expect(await dialog).toBe(true);
});

describe('when the phone is locked for half an hour after "Turn Clock OFF"', () => {
  // Only the date jumps by 30 minutes. Timers go on in real time, so the waiting helpers still
  // work.
  const lockPhone = () => vi.setSystemTime(Date.now() + 30 * 60_000);
  let dialog: Promise<boolean>;
  const tap = async () => {
    server.open = ['1'];
    dialog = openDialog();
    await shownDialog('Turn Clock OFF');
    void press('Turn Clock OFF');
  };

  it('sends no request again whose reply was lost, and says that the clock may still run', async () => {
    server.slow = server.lost = 'closeOpenTimesheets';
    await tap();
    await vi.waitFor(() => expect(server.isAsked('closeOpenTimesheets')).toBe(true));
    lockPhone();
    server.slow = undefined;
    await shownDialog("It isn't known yet whether you are checked in.");
    // A repeated close would show up here as a second entry.
    expect(server.asked).toEqual(['closeOpenTimesheets']);
    await press('OK');
    await press('Cancel');
    expect(await dialog).toBe(true);
  });

  it('sends nothing that was waiting for a new token', async () => {
    // With this token the check-out asks for refreshJWT first, so the close is still unsent when
    // the phone is locked.
    TestBed.inject(SignedInUser).update({ token: tokenFor(3000) });
    server.slow = 'refreshJWT';
    await tap();
    await vi.waitFor(() => expect(server.isAsked('refreshJWT')).toBe(true));
    lockPhone();
    server.slow = undefined;
    await shownDialog('failed to check out');
    // The timesheet still runs, so the close did not go out late. That much is certain, which is
    // why the message says "failed" and not that it isn't known.
    expect(server.open).toEqual(['1']);
    await press('OK');
    await press('Cancel');
    expect(await dialog).toBe(true);
  });

  it('turns it off by the answer to a question that was open meanwhile', async () => {
    vi.spyOn(TestBed.inject(DevicePosition), 'isSwitchedOn').mockResolvedValue(false);
    await tap();
    await shownDialog('Location Services must be ON');
    lockPhone();
    await press('Close');
    expect(await dialog).toBe(true);
    await vi.waitFor(() => expect(server.recorded).toEqual(['createTimesheetAlert 91 Denied GPS']));
  });
});

// The first close reaches the server but its reply doesn't come back. The second finds nothing
// open and gives an empty list, so the next check-in has no closed timesheet to add its position
// to.
it('a check-out whose reply was lost gets no position from the next check-in', async () => {
  server.open = ['1'];
  server.lastHeard = 'closeOpenTimesheets';
  const clock = TestBed.inject(TimeClock);
  const close = () => clock.inTurn(() => clock.close());
  expect(await close()).toMatchObject({ outcome: 'failed' });
  server.isReachable = true;
  expect(await close()).toEqual({ outcome: 'saved', data: [] });
});
