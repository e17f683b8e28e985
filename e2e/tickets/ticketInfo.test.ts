/*
 * Changes a ticket's schedule and status on its own screen, with and without a signal, and checks
 * the card, the dialogs and the server's record. Dates are counted from the demo company's current
 * day, so the same offset gives the typed text, the card's text and the stored time. Steps such as
 * openTicket, fill and pickStatus return functions that take the phone, hence the double calls.
 * The office client is a second session, used to prepare data and to read results without the
 * phone's help.
 */
import { DateTime } from 'luxon';
import { companyDay, companyTime } from '../../server/demo/days.ts';
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { fill, inTurn, tap } from '../tour/steps.ts';
import { demoTicket, openTicket } from './support/demoTickets.ts';
import { button, makeTicket } from './support/ticketList.ts';

/**
 * The form and the card write days this way, so one value serves both for typing and for
 * comparing.
 */
const typedDay = (days: number) => DateTime.fromISO(companyDay(days)).toFormat('MM/dd/yyyy');
const card = ({ page }: Phone) => page.locator('sv-schedule-card');
const dialog = ({ page }: Phone, text: string) => page.getByRole('dialog').filter({ hasText: text });
/**
 * The pattern matches the status button whatever status it shows, so this works from any starting
 * status.
 */
const pickStatus = (status: string) => inTurn(tap(/^Status: /), tap(status, 'option'));

/** The office's own way to the server. */
async function office({ site }: Phone) {
  const client = new Client(site.url);
  await client.signIn('admin');
  return client;
}

/** To 00:15 in ten days, which is before the demo company's work day starts. */
async function moveToNight(phone: Phone) {
  await button(phone, 'Edit schedule').click();
  await phone.page.getByLabel('Any time').uncheck();
  await fill({ Schedule: typedDay(10), Time: '00:15', to: '00:45' })(phone);
  await button(phone, 'Save').click();
  // The card's text has no space between the date and the time, because they are joined as they
  // stand in the page.
  await expect(card(phone)).toContainText(`${typedDay(10)}12:15a to 12:45a`);
}

async function complete(phone: Phone) {
  await pickStatus('Completed')(phone);
  await button(phone, 'OK').click();
  await expect(button(phone, 'Status: Completed')).toBeVisible();
}

/** As the server writes it. */
const atNight = (hour: number) =>
  DateTime.fromISO(companyTime(10, hour)).toUTC().toFormat('yyyy/MM/dd HH:mm:ss');
/**
 * Hours are given as fractions: 0.25 is 00:15 and 0.75 is 00:45, the times that moveToNight types.
 */
const moved = { startTime: atNight(0.25), endTime: atNight(0.75) };
const movedAndCompleted = { ...moved, status: 'Completed' };

test('a ticket that is moved and then completed keeps its new schedule and its trade', async ({ phone }) => {
  await phone.signIn();
  await openTicket(demoTicket.moveOut)(phone);
  await moveToNight(phone);
  // 00:15 comes before the start of the work day, so a ticket dated day 10 counts towards day 9.
  await expect(card(phone)).toContainText(`Workday: ${typedDay(9)}`);

  await pickStatus('Skipped')(phone);
  // Cancelling must leave the status untouched. Otherwise the completion that follows would start
  // from Skipped.
  await button(phone, 'Cancel').click();
  await expect(button(phone, 'Status: Open')).toBeVisible();
  await complete(phone);
  await phone.page.getByRole('navigation', { name: 'Tabs' }).getByText('History').click();
  await expect(phone.page.getByText(/completed by/)).toBeVisible();

  const { data } = await (
    await office(phone)
  ).api('/Tickets/Ticket/getTicket', { ticketId: demoTicket.moveOut });
  // moduleName was not edited at all. It is compared to show that neither of the two saves dropped
  // it.
  expect(data).toMatchObject({ ...movedAndCompleted, moduleName: 'Move In/Out' });
});

test.describe('without a signal', () => {
  async function expectAfterSync(phone: Phone, name: string, ticket: object, entryTypes: string[]) {
    await phone.findSignal();
    const client = await office(phone);
    // This is a function so that each poll asks the server again. The search goes by name because
    // a ticket made offline has no server id that the test could know beforehand.
    const stored = async () => (await client.api('/Tickets/Ticket/viewList', { name })).data;
    await expect.poll(stored).toMatchObject([ticket]);
    const [{ id: ticketId }] = await stored();
    const entries = async () =>
      (await client.api('/Tickets/TicketHistory/getTicketHistory', { ticketId })).data;
    // The array must match in length and order, so an entry that was sent twice or arrived out of
    // turn fails here.
    await expect.poll(entries).toMatchObject(entryTypes.map((type) => ({ type })));
  }

  test('a stored ticket is moved and completed, and arrives so', async ({ phone }) => {
    await phone.signIn();
    await openTicket(demoTicket.stain)(phone);
    await expect(button(phone, 'Status: Open')).toBeVisible();
    // Requests still under way may finish first, since from the next line on the phone has to work
    // with what it has stored.
    await phone.untilIdle();
    await phone.loseSignal();
    await moveToNight(phone);
    await complete(phone);
    // The move adds no history entry of its own, so only the creation and the completion are
    // expected.
    await expectAfterSync(phone, 'Coffee stain in room 2', movedAndCompleted, ['created', 'completed']);
  });

  test('a new ticket is moved, arrives so, and then shows its work day', async ({ phone }) => {
    await phone.signIn();
    await phone.openFromMenu('Tickets');
    await expect(button(phone, 'Add')).toBeVisible();
    await phone.untilIdle();
    await phone.loseSignal();
    await makeTicket(phone, 'Mop the basement');
    await moveToNight(phone);
    await expectAfterSync(phone, 'Mop the basement', moved, ['created']);
    // The offline steps above don't ask for the work day. It is checked here, after the ticket has
    // reached the server.
    await expect(card(phone)).toContainText(`Workday: ${typedDay(9)}`);
  });
});

test('a generated ticket stays between its neighbours, or is unscheduled', async ({ phone }) => {
  // The ticket in seven days has its neighbours at day 0 and day 14. The original date picks this
  // one out of the series.
  const weekly = { name: 'Weekly office clean', originalScheduledDate: companyDay(7) };
  const [{ id }] = (await (await office(phone)).api('/Tickets/Ticket/viewList', weekly)).data;
  await phone.signIn();
  await openTicket(id)(phone);

  await button(phone, 'Edit schedule').click();
  // Day 14 belongs to the next ticket. It is refused, so the limits that the dialog names are not
  // themselves allowed.
  await fill({ Schedule: typedDay(14) })(phone);
  await button(phone, 'Save').click();
  await expect(dialog(phone, 'Must be between')).toContainText(`${typedDay(0)} and ${typedDay(14)}`);
  await button(phone, 'OK').click();
  await button(phone, 'Open calendar').click();
  await phone.page.getByRole('button', { name: 'Unschedule' }).click();
  await button(phone, 'Save').click();
  await expect(card(phone)).toContainText('Unscheduled');
});

test('the status stays while someone is checked in, and while that is unknown', async ({ phone }) => {
  // The timesheet has no end, so the employee counts as still checked in on this ticket.
  const checkIn = {
    employeeId: '84',
    taskType: 'Ticket',
    taskTypeId: demoTicket.stain,
    inDate: companyTime(0, 0),
  };
  await (await office(phone)).api('/Janitorial/EmployeeTimesheet', checkIn);
  await phone.signIn();
  // Without a "times" limit the fault lasts until reset() below. As long as the app can't learn
  // who is checked in, it must refuse the change.
  await phone.site.server.add({ address: '/hasUsersCheckedIn', effect: 'fail' });
  await openTicket(demoTicket.stain)(phone);
  await pickStatus('Completed')(phone);
  await dialog(phone, 'could not be changed').getByRole('button', { name: 'OK' }).click();

  // Now the question is answered, and the timesheet made above is the reason for the refusal.
  await phone.site.server.reset();
  await pickStatus('Completed')(phone);
  await dialog(phone, 'Someone is Checked In').getByRole('button', { name: 'OK' }).click();
  await expect(button(phone, 'Status: Open')).toBeVisible();
});

test("a new schedule shows though the browser's back button is pressed during its save", async ({
  phone,
}) => {
  const { page } = phone;
  await phone.signIn();
  await openTicket(demoTicket.stain)(phone);
  await button(phone, 'Edit schedule').click();
  await fill({ Schedule: typedDay(10) })(phone);
  // Holds the save back until the browser has gone back, so that its reply arrives after the step
  // and not before it.
  await page.route(`**/Tickets/Ticket/${demoTicket.stain}`, async (route) => {
    await page.evaluate(
      () =>
        new Promise<void>((went) => {
          // history.back() only starts the move. The listener is in place first, and its event
          // tells when the move has happened.
          addEventListener('popstate', () => went());
          history.back();
        }),
    );
    // Without this the held request would never reach the server, and the save would not end.
    await route.continue();
  });
  await button(phone, 'Save').click();
  await expect(card(phone)).toContainText(typedDay(10));
});

test('a cleaner reads translated instructions, and may neither skip nor move the ticket', async ({
  phone,
}) => {
  const { page } = phone;
  await phone.signIn('staff');
  await openTicket(demoTicket.windows)(phone);

  const instructions = page.getByRole('region', { name: 'Instructions' });
  // The exact wording of the original. It must be absent at first, because the cleaner is shown
  // the translation, and appear after the button is pressed.
  const asWritten = instructions.getByText('Inside only.', { exact: true });
  await expect(instructions.getByRole('button')).toBeVisible();
  await expect(asWritten).toHaveCount(0);
  await instructions.getByRole('button').click();
  await expect(asWritten).toBeVisible();

  // An absent button proves something only once the screen has loaded, which the instructions
  // above have shown.
  await expect(button(phone, 'Edit schedule')).toHaveCount(0);
  await button(phone, 'Status: Open').click();
  // The list must match exactly, so a Skipped option would fail here.
  await expect(page.getByRole('option')).toHaveText(['Open', 'Completed']);
});
