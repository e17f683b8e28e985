/*
 * Drives the new-ticket form in the browser and compares what the user sees with what the server
 * has stored. beforeEach signs the phone in, so each test starts at its own way to the form. Where
 * the stored result matters, onServer reads it back over a separate client session, independent of
 * what the phone shows. Lost replies are arranged on site.server before the taps that are to meet
 * them.
 */
import { Client } from '../../server/testing/client.ts';
import { openRecord } from '../customers/support/customerList.ts';
import { expect, test, type Phone, type Site } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { button, choose, fillNewTicket, listedRow, makeTicket } from './support/ticketList.ts';

const create = (phone: Phone) => button(phone, 'Create').first().click();

/**
 * Waiting until the dialog is gone keeps the next tap from landing on it, and the next notice from
 * being mistaken for this one.
 */
async function expectNotice(phone: Phone, text: string) {
  await expect(phone.page.locator('.svDialog')).toContainText(text);
  await button(phone, 'OK').click();
  await expect(phone.page.locator('.svDialog')).toHaveCount(0);
}

/** The server's tickets of that name, each with the types of its history entries. */
async function onServer({ url }: Site, name: string): Promise<object[]> {
  const client = new Client(url);
  await client.signIn('master');
  const { data: tickets } = await client.api('/Tickets/Ticket/getByName', { name });
  // Promise.all keeps the server's order. A ticket stored twice gives two elements, which the
  // callers' one-element arrays reject.
  return Promise.all(
    tickets.map(async (ticket: { id: string }) => {
      const { data } = await client.api('/Tickets/TicketHistory/getTicketHistory', { ticketId: ticket.id });
      return { ...ticket, history: data.map(({ type }: { type: string }) => type) };
    }),
  );
}

test.beforeEach(({ phone }) => phone.signIn());

test("a night's ticket is made from a customer's tab", async ({ phone, page, site }) => {
  await openRecord(phone, 'Harbor Dental');
  await button(phone, 'Tickets').click();
  await button(phone, 'Add').click();
  await button(phone, 'Continue').click();
  await expectNotice(phone, 'Enter a Ticket Name');
  await page.getByPlaceholder('Enter a ticket name').fill('Night wax');
  await button(phone, 'Continue').click();

  await button(phone, 'Change').click();
  await page.locator('.svDialog [aria-haspopup]').click();
  await page.getByRole('combobox').fill('Maple Court');
  await page.getByRole('option', { name: 'Maple Court' }).click();
  await page.locator('.svDialog').getByRole('button').last().click();
  await button(phone, 'Building: Maple Court Apartments').click();
  await page.getByRole('option', { name: 'House C' }).click();

  await page.getByLabel('Schedule').fill('03/10/2031');
  await page.getByLabel('Any time').uncheck();
  await page.getByLabel('Time', { exact: true }).fill('01:00');
  // 01:00 on the 10th still belongs to the work day that began on the 9th.
  await expect(page.getByText('Workday: 03/09/2031')).toBeVisible();
  await page.getByLabel('Time', { exact: true }).fill('23:00');
  await create(phone);
  await expectNotice(phone, 'Enter an End Time');
  // 01:00 is earlier on the clock than the 23:00 start, so the ticket ends on the next day, two
  // hours after it began.
  await page.getByLabel('to', { exact: true }).fill('01:00');
  await page.getByLabel('min', { exact: true }).fill('30');
  await page.getByPlaceholder('Instructions').fill('Two coats.');
  await button(phone, 'Create').last().click();

  await expectScreen(phone, '/member/tickets/ticket/ticketInfo');
  // The stored times are seven hours ahead of the typed ones: 23:00 on the 10th becomes 06:00 on
  // the 11th, and 01:00 becomes 08:00. scheduledDate has the same 11th, not the typed 10th. The 30
  // minutes become 0.5 hours.
  expect(await onServer(site, 'Night wax')).toMatchObject([
    {
      customerId: '112',
      customerBuildingId: '15',
      scheduledDate: '2031/03/11 00:00:00',
      startTime: '2031/03/11 06:00:00',
      endTime: '2031/03/11 08:00:00',
      hours: '0.5',
      descriptionLang: 'en',
      history: ['created'],
    },
  ]);
  // The form was reached from the customer's tab, so Back has to lead there and not to the general
  // ticket list.
  await button(phone, 'Back').click();
  await expectScreen(phone, '/member/customers/tickets/list');
});

test('"Create" tapped again after each lost reply and edit makes one ticket', async ({
  phone,
  page,
  site,
}) => {
  await phone.openFromMenu('Tickets');
  await fillNewTicket(phone, 'Only once');
  // Each fault strikes once: one loses the reply to the ticket itself, the other the reply to its
  // "created" entry. That gives the two failed taps of the loop below, and the third tap gets
  // through.
  await site.server.add({ address: '/Tickets/Ticket', bodyHas: 'Only once', effect: 'cut', times: 1 });
  await site.server.add({ address: '/Tickets/TicketHistory', bodyHas: 'created', effect: 'cut', times: 1 });
  for (const date of ['03/11/2031', '03/12/2031']) {
    await create(phone);
    await expectNotice(phone, 'could not be created');
    // The edit makes the next request differ from what the server may already hold, so a retry has
    // to bring the stored ticket up to date, not merely recognise it.
    await page.locator('sv-date-field input').fill(date);
  }
  await page.getByPlaceholder('Instructions').fill('Changed my mind.');
  await create(phone);
  await expectScreen(phone, '/member/tickets/ticket/ticketInfo');
  expect(await onServer(site, 'Only once')).toMatchObject([
    { descriptionEn: 'Changed my mind.', ticketNumber: expect.any(String), history: ['created'] },
  ]);
});

test.describe('in the evening, when UTC and the phone have the next day', () => {
  test.use({ timezoneId: 'Pacific/Auckland' });

  test('a ticket made offline is listed under today, and arrives later', async ({ phone, page, site }) => {
    await phone.loseSignal();
    // At this moment it is the 11th in UTC and 17:00 on the 11th in Auckland, but still the
    // evening of the 10th at the company. The row must show the company's day, 03/10/2024.
    await page.clock.setFixedTime('2024-03-11T04:00:00Z');
    await phone.openFromMenu('Tickets');
    await makeTicket(phone, 'From the basement');
    await button(phone, 'Back').click();
    await choose(phone, 'Status', 'Today');
    await expect(listedRow(phone, 'From the basement')).toContainText('03/10/2024');
    await listedRow(phone, 'From the basement').click();
    await expect(page.getByText('Use the quiet machine.')).toBeVisible();
    await button(phone, 'Back').click();
    await expect(button(phone, 'Status: Today')).toBeVisible();

    // The server doesn't share the phone's clock, and no longer counts that day as today.
    await phone.untilSynced(() => phone.findSignal());
    await choose(phone, 'Status', 'Overdue');
    // The digits after the bar are the ticket number, which the row must have once the ticket has
    // been synced.
    await expect(listedRow(phone, 'From the basement')).toContainText(/03\/10\/2024 \| \d+/);
    expect(await onServer(site, 'From the basement')).toMatchObject([{ history: ['created'] }]);
  });
});

test('a customer added on the way is preselected, and Back passes over both forms', async ({
  phone,
  page,
}) => {
  // The quote, tag, ampersand and path characters must pass through both forms and come back on
  // the button exactly as typed.
  const name = "O'Neil <b>&</b> ../x";
  await phone.openFromMenu('Tickets');
  await button(phone, 'Add').click();
  await page.getByText('Select...').click();
  await page.getByText('+ New Customer').click();
  await expectScreen(phone, '/member/customers/create');
  await page.getByRole('textbox', { name: 'Customer', exact: true }).fill(name);
  await button(phone, 'Add').click();
  await expect(button(phone, `Customer: ${name}`)).toBeVisible();
  await page.getByPlaceholder('Enter a ticket name').fill('First visit');
  await button(phone, 'Continue').click();
  await page.getByPlaceholder('Instructions').fill('Ring twice.');
  await create(phone);
  await expectScreen(phone, '/member/tickets/ticket/ticketInfo');
  // A single Back from the new ticket must reach the list, so neither form may remain as a step on
  // the way.
  await button(phone, 'Back').click();
  await expectScreen(phone, '/member/tickets/list');
});
