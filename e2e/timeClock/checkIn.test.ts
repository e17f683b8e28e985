/*
 * Checks a cleaner in and out on a simulated phone and compares the clock on screen with the
 * server's timesheets and alerts. The system object decides what the phone reports: its position,
 * whether location is on, and which precision is allowed. It also records the native calls and
 * raises native events. Server faults and delays come from phone.site.server, so device trouble
 * and network trouble can be arranged separately. Writes that may follow a change of the screen
 * are polled, while checks that nothing was written read once.
 */
import { Client } from '../../server/testing/client.ts';
import { positionOf } from '../../server/demo/customers/positions.ts';
import { expect, type Phone } from '../support/app.ts';
import { test, type PhoneSystem } from '../support/phoneSystem.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';
import { button } from '../tickets/support/ticketList.ts';

const timer = ({ page }: Phone) => page.getByRole('timer');
const { unscheduled: taskTypeId } = demoTicket;

/**
 * Both readers share one signed-in client and ask the server again at each call, which lets
 * expect.poll repeat them.
 */
async function office({ site }: Phone) {
  const client = new Client(site.url);
  await client.signIn('admin');
  return {
    alerts: async () =>
      (await client.api('/Janitorial/EmployeeAlert/viewList', { triggerTypeId: taskTypeId })).data.map(
        ({ alertType, onCheckOut }: Record<string, string>) => [alertType, onCheckOut],
      ),
    timesheets: async () => (await client.api('/Janitorial/EmployeeTimesheet/viewList', { taskTypeId })).data,
  };
}

/**
 * goOn deals with the location prompt, if there is one, between the last tap and the timesheet
 * list. Check Out first asks a question, which is answered with No.
 */
async function turnClockOff(phone: Phone, goOn: () => Promise<unknown>) {
  await button(phone, 'Check Out').click();
  await button(phone, 'No').click();
  await button(phone, 'Turn Clock OFF').click();
  await goOn();
  await expect(phone.page).toHaveURL(/schedules\/timesheet\/list/);
}

/** At the ticket's building. */
const { lat: latitude, lng: longitude } = positionOf('270 Division St')!;
/**
 * The accuracy of 15 comes back from the server as "15.000000", which is how the tests know that a
 * position was stored.
 */
const near = { latitude, longitude, accuracy: 15 };
/**
 * Each case changes one thing about a phone that is otherwise in order. A case without an alert
 * expects none. The shift of 0.002 degrees of latitude is about 220 metres, enough to leave the
 * fence.
 */
const cases: { name: string; set: Partial<PhoneSystem>; alert?: string }[] = [
  { name: 'inside the fence', set: { position: near } },
  { name: 'outside it', set: { position: { ...near, latitude: near.latitude + 0.002 } }, alert: 'Offsite' },
  { name: 'permission refused', set: { position: 'OS-PLUG-GLOC-0003' }, alert: 'Denied GPS' },
  { name: 'only the area allowed', set: { allowedLocation: 'approximate' }, alert: 'Denied GPS' },
  { name: 'location off, and left so', set: { isLocationOn: false }, alert: 'Denied GPS' },
  { name: 'a position that never comes', set: { position: 'OS-PLUG-GLOC-0010' }, alert: 'Timed Out GPS' },
];

test('a cleaner checks in and out, and the managers hear when the place is wrong or unknown', async ({
  phone,
  system,
}) => {
  const { alerts, timesheets } = await office(phone);
  await phone.signIn('staff');
  for (const { name, set, alert } of cases) {
    await test.step(name, async () => {
      // The cases use the same ticket, so its alerts add up. Those already there are counted now
      // and cut off later.
      const before = await alerts();
      // The good values are set first and the case's own on top, so nothing remains from the case
      // before.
      Object.assign(system, { position: near, allowedLocation: 'precise', isLocationOn: true }, set);
      // With location on there is no prompt, and the function ends without a tap. With it off,
      // Close goes on without turning it on.
      const goOn = async () => system.isLocationOn || (await button(phone, 'Close').click());
      await openTicket(taskTypeId)(phone);
      await button(phone, 'Check In').click();
      await goOn();
      await expect(timer(phone)).toHaveText('0 min...');
      await turnClockOff(phone, goOn);

      // An alert is expected twice, once from the check-in ("0") and once from the check-out
      // ("1"). For Offsite that is [["Offsite", "0"], ["Offsite", "1"]].
      const raised = alert ? ['0', '1'].map((onCheckOut) => [alert, onCheckOut]) : [];
      await expect.poll(async () => (await alerts()).slice(before.length)).toEqual(raised);
      // An offsite cleaner has a known position, just the wrong one. In the other alert cases
      // there is no position to store.
      const hasPosition = !alert || alert === 'Offsite';
      const place = hasPosition ? { accuracyIn: '15.000000', accuracyOut: '15.000000' } : { inLat: null };
      // The last timesheet is the one of this case. It must have an end, so a clock left running
      // fails here.
      await expect
        .poll(async () => (await timesheets()).at(-1))
        .toMatchObject({ ...place, outTime: expect.any(String) });
    });
  }
});

test("an alert opens from a manager's push notification", async ({ phone, system }) => {
  await phone.signIn('master');
  const { server, url } = phone.site;
  // The manager's phone has asked for permission exactly once before any alert is made.
  await expect.poll(() => system.callsOf('PushNotifications.requestPermissions')).toHaveLength(1);
  await phone.untilIdle();

  // The cleaner's phone, as far as the server knows it.
  const cleaner = new Client(url);
  await cleaner.signIn('staff');
  // The reply to opening the timesheet carries its id, which the alert needs to refer to it.
  const { id } = (
    await cleaner.api('/Janitorial/EmployeeTimesheet/openTimesheet', { taskType: 'Ticket', taskTypeId })
  ).data;
  const alert = { timesheetId: id, alertType: 'Denied GPS', onCheckOut: 0 };
  await cleaner.api('/Janitorial/EmployeeAlert/createTimesheetAlert', alert);

  // Takes the alert's id from the message text: "Denied GPS alert 12" gives "12". Other messages
  // give null and are passed over by find(Boolean).
  const notice = (await server.outbox())
    .map(({ text }) => /^Denied GPS alert (\d+)/.exec(text))
    .find(Boolean);
  // Imitates a tap on the notification. Its data holds just the id, so the app has to load the
  // alert itself.
  await system.raise('PushNotifications.pushNotificationActionPerformed', {
    actionId: 'tap',
    notification: { data: { id: notice![1] } },
  });
  await expect(phone.page).toHaveURL(/alerts\/details/);
  await expect(phone.page.getByRole('heading', { name: 'Denied GPS' })).toBeVisible();
  await expect(phone.page.locator('.svFacts')).toContainText('Luis Romero');
});

// The steps build on one another: each begins with the clock and the screen that the one before
// has left, so they can't be reordered or run alone.
test('the clock on screen is the one on the server, whichever step fails', async ({ phone, system }) => {
  const { timesheets } = await office(phone);
  const { server } = phone.site;
  const open = async () => (await timesheets()).filter((sheet: { outTime: unknown }) => !sheet.outTime);
  const dialog = (text: string) => phone.page.getByRole('dialog').filter({ hasText: text });
  const locationOff = dialog('Location Services must be ON');
  system.position = near;
  await phone.signIn('staff');
  await openTicket(taskTypeId)(phone);

  await test.step('the timesheet is not opened', async () => {
    await server.add({ address: '/openTimesheet', times: 1, effect: 'fail' });
    await button(phone, 'Check In').click();
    await dialog('Failed to create Timesheet').getByRole('button').click();
    await expect(button(phone, 'Check In')).toBeEnabled();
    // The failed request must leave neither a timer on the phone nor a timesheet on the server.
    expect(await timesheets()).toEqual([]);
  });

  await test.step('the user turns the location on first', async () => {
    system.isLocationOn = false;
    await button(phone, 'Check In').click();
    // Choosing Turn ON leads to the system's settings and gives up this check-in, so the user
    // starts again afterwards.
    await locationOff.getByRole('button', { name: 'Turn ON' }).click();
    await expect
      .poll(() => system.callsOf('NativeSettings.open'))
      .toMatchObject([{ optionAndroid: 'location' }]);
    await expect(button(phone, 'Check In')).toBeEnabled();
    expect(await timesheets()).toEqual([]);
  });

  await test.step('only the reply is lost', async () => {
    system.isLocationOn = true;
    // The server opens the timesheet, but the phone doesn't hear of it. The phone still has to
    // show a running clock, and the position must reach that same timesheet.
    await server.add({ address: '/openTimesheet', times: 1, effect: 'cut' });
    await button(phone, 'Check In').click();
    await expect(button(phone, 'Check Out')).toBeEnabled();
    await expect.poll(open).toMatchObject([{ accuracyIn: '15.000000' }]);
  });

  await test.step('it runs on while the user turns the location on', async () => {
    system.isLocationOn = false;
    await button(phone, 'Check Out').click();
    await button(phone, 'No').click();
    await button(phone, 'Check In: TRAVEL').click();
    // Going to the settings interrupts the change to travel. The old clock must run on, and no
    // second timesheet may be opened.
    await locationOff.getByRole('button', { name: 'Turn ON' }).click();
    await expect(button(phone, 'Turn Clock OFF')).toBeEnabled();
    await button(phone, 'Cancel').click();
    await expect(button(phone, 'Check Out')).toBeEnabled();
    expect(await open()).toHaveLength(1);
  });

  await test.step('the check-in is still under way when the timesheets are opened', async () => {
    system.isLocationOn = true;
    await button(phone, 'Back').click();
    await openTicket(demoTicket.signs)(phone);
    // The reply is held back for 1.5 seconds, long enough to leave the ticket and reach the
    // timesheets while the check-in is unfinished.
    await server.add({ address: '/openTimesheet', times: 1, delay: 1500 });
    await button(phone, 'Check In').click();
    await phone.page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
    await button(phone, 'Back').click();
    await phone.page.getByRole('button', { name: 'Timesheet' }).click();
    await expect(phone.page.getByRole('timer')).toHaveCount(2);
    await expect(button(phone, 'Check Out')).toBeEnabled();
  });
});

test('the timer is right after a while in the background, and a check-in elsewhere ends it', async ({
  phone,
  system,
}) => {
  const { timesheets } = await office(phone);
  system.position = near;
  await phone.signIn('staff');
  await openTicket(taskTypeId)(phone);
  await button(phone, 'Check In').click();
  // Waits until the check-in has stored its position, so that no late request for one is counted
  // below.
  await expect.poll(timesheets).toMatchObject([{ accuracyIn: '15.000000' }]);

  const positions = () => system.calls.filter(([name]) => name.startsWith('Geolocation.')).length;
  const before = positions();
  // As on a phone, no timer runs meanwhile.
  await phone.page.evaluate(() => {
    // The original function is kept and called by the new one, so time still runs but is 20
    // minutes ahead. No timer has ticked through them, so the screen must work them out from the
    // start time on resume.
    const { now } = Date;
    Date.now = () => now() + 20 * 60_000;
  });
  await system.raise('App.resume');
  await expect(timer(phone)).toHaveText('20 min...');
  // Coming back to the foreground must not ask for the position again.
  expect(positions()).toBe(before);

  await system.startApp();
  await phone.page.getByRole('button', { name: 'Main menu' }).waitFor();
  await openTicket(demoTicket.signs)(phone);
  await button(phone, 'Check In').click();
  // The check-in on another ticket first asks what to do with the one that is still running.
  await expect(phone.page.getByRole('dialog')).toContainText('Mark 1012 Completed?');
  await button(phone, 'Yes').click();
  await expect(timer(phone)).toHaveText('0 min...');
  // The status belongs to the new ticket, which has to stay open although the earlier one was just
  // marked completed.
  await expect(button(phone, 'Status: Open')).toBeVisible();
  // These are the first ticket's timesheets. There must be a single one, ended and with a position
  // for the check-out.
  await expect.poll(timesheets).toMatchObject([{ outTime: expect.any(String), accuracyOut: '15.000000' }]);
});
