/*
 * Changes inspections from their info and areas tabs and checks what becomes of their tickets,
 * notes and working time. The phone does the work, while `office` signs in apart from it and reads
 * what the server has stored, so a screen that merely looks right isn't enough. The two ticket
 * tests break the connection at different moments and both must end with exactly one ticket.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { button } from '../tickets/support/ticketList.ts';
import { inTurn, see, tap } from '../tour/steps.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

const { showroom, restrooms } = demoInspection;
/**
 * Matches the button by the start of its label, so it works from whatever status the inspection
 * has.
 */
const pickStatus = (status: string) => inTurn(tap(/^Status: /), tap(status, 'option'));
/**
 * Callers tap the button in the dialog without naming it, which works only while the dialog has a
 * single one: Playwright refuses a click that fits several elements.
 */
const message = ({ page }: Phone, text: string | RegExp) =>
  page.getByRole('dialog').filter({ hasText: text });

/**
 * Returns functions rather than data, so each call asks the server anew and `expect.poll` can
 * repeat them.
 */
async function office({ site }: Phone) {
  const client = new Client(site.url);
  await client.signIn('admin');
  return {
    tickets: async () =>
      (await client.api('/Tickets/Ticket/viewList', { name: 'Showroom before the opening' })).data,
    inspection: async () =>
      (await client.api('/Janitorial/Inspections/getInspectionById', { id: showroom })).data,
    timesheets: async () =>
      (await client.api('/Janitorial/EmployeeTimesheet/viewList', { taskTypeId: restrooms })).data,
  };
}

test('completing a deficient inspection makes its ticket, and a lost reply no second one', async ({
  phone,
}) => {
  const { tickets, inspection } = await office(phone);
  await phone.signIn();
  await openInspection(showroom)(phone);
  // Both the address and the body must match, so other requests to tickets pass. After one hit the
  // fault is spent, and the second attempt goes through.
  const isCreate = { address: '/Tickets/Ticket', bodyHas: 'isInspectionTicket', times: 1 };
  await phone.site.server.add({ ...isCreate, effect: 'cut' });
  await pickStatus('Completed')(phone);
  await button(phone, 'OK').click();
  await message(phone, "The ticket couldn't be created").getByRole('button').click();
  // Leaves the info tab and comes back before trying again: the button must still be offered after
  // the failure.
  await inTurn(tap('Areas'), see('Deficient'), tap('Info'), tap(/Create Ticket/))(phone);
  await expect(message(phone, /^\d+ created$/)).toBeVisible();
  await phone.page.getByRole('button', { name: /View Ticket/ }).click();
  await expect(phone.page).toHaveURL(/ticketInfo/);

  const [ticket] = await tickets();
  // The inspection must point to the very ticket that was found by name. The length check below
  // shows that the cut attempt left no other.
  expect(await inspection()).toMatchObject({ inspectionStatus: 'Completed', ticketId: ticket.id });
  expect(ticket).toMatchObject({ isInspectionTicket: '1', description: null, customerId: '120' });
  expect(await tickets()).toHaveLength(1);
});

test('one whose signal goes while it is completed gets its ticket with the next sync', async ({ phone }) => {
  const { tickets, inspection } = await office(phone);
  await phone.signIn();
  await openInspection(showroom)(phone);
  await pickStatus('Completed')(phone);
  // The question has to be open before the signal goes, so that it is asked with a signal and
  // answered without one.
  await button(phone, 'OK').waitFor();
  await phone.loseSignal();
  await button(phone, 'OK').click();
  await expect(message(phone, 'Ticket will be created')).toBeVisible();
  const ticketButton = phone.page.getByRole('button', { name: /View Ticket/ });
  // A tap ends either in the notice or on the ticket's page, and `or` waits for whichever comes.
  // The notice is closed again, since it would be in the way of the next try.
  const openTicket = async () => {
    await ticketButton.click();
    const notice = message(phone, 'Need internet connection').getByRole('button');
    await expect(notice.or(phone.page.getByRole('button', { name: 'Add Note' })).first()).toBeVisible();
    if (await notice.isVisible()) await notice.click();
  };
  await openTicket();

  await phone.findSignal();
  // The sync runs on its own after the signal is back, so the server is asked again and again, for
  // up to 30 seconds each time.
  await expect.poll(inspection, { timeout: 30_000 }).toMatchObject({ inspectionStatus: 'Completed' });
  await expect.poll(tickets, { timeout: 30_000 }).toHaveLength(1);
  await phone.page.locator('.syncModal').waitFor({ state: 'detached' });
  // Repeats the tap until the ticket opens. The short inner limit ends a failed try after a second
  // instead of using up the time for the others.
  await expect(async () => {
    await openTicket();
    await expect(phone.page).toHaveURL(/ticketInfo/, { timeout: 1000 });
  }).toPass();
  expect(await tickets()).toHaveLength(1);
});

test('a note is shown as it was typed, and its deletion is confirmed', async ({ phone }) => {
  const { page } = phone;
  await phone.signIn();
  await openInspection(showroom, 'areas')(phone);
  await inTurn(tap(/Showroom/), tap(/Showroom 1/), tap('Edit note on Tile floor'))(phone);
  // Read as markup, this would turn into bold text and a broken image that runs a script. The
  // search below finds it only if every character is shown.
  const text = '<b>Tile</b> & grout: <img src=x onerror=alert(1)>';
  await page.getByRole('textbox', { name: 'Note' }).fill(text);
  await button(phone, 'Save').click();
  await expect(page.getByText(text)).toBeVisible();

  await tap('Edit note on Tile floor')(phone);
  await inTurn(tap('Delete'), tap('OK'))(phone);
  // The label goes from "Edit note on" back to "Add note to" once no note is left.
  await expect(button(phone, 'Add note to Tile floor')).toBeVisible();
});

test('an inspector checks in and out, and the status stays meanwhile', async ({ phone }) => {
  const { timesheets } = await office(phone);
  await phone.signIn();
  await openInspection(restrooms)(phone);
  // With nothing rated, Completed is refused. Skipped is refused further down for another reason:
  // the clock is running.
  await pickStatus('Completed')(phone);
  await message(phone, 'N/A: no inspects').getByRole('button').click();

  await button(phone, 'Check In').click();
  await expect(phone.page.getByRole('timer')).toHaveText('0 min...');
  await pickStatus('Skipped')(phone);
  await message(phone, 'Someone is Checked In').getByRole('button').click();
  // Nothing was rated, so nothing can be completed.
  await button(phone, 'Check Out').click();
  await button(phone, 'Turn Clock OFF').click();
  await expect(phone.page).toHaveURL(/schedules\/timesheet\/list/);
  // The list must hold this one entry and no more, and `expect.any(String)` turns down a null
  // `outTime`, so the check-out has to be stored too.
  expect(await timesheets()).toMatchObject([{ taskTypeId: restrooms, outTime: expect.any(String) }]);
});
