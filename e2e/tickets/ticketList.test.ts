/*
 * Checks the ticket lists with more tickets than one page holds: loading, filters, search, and the
 * return from a ticket to the same place. Before each test addRooms puts 61 old open tickets on
 * the server, and only then does the phone sign in. scrollTo and openAndReturn carry most of the
 * movement, one by loading pages until a row exists, the other by visiting a ticket and pressing
 * Back. Several tests repeat their checks after the signal is lost, when the lists have to come
 * from the phone.
 */
import { Client } from '../../server/testing/client.ts';
import { openRecord } from '../customers/support/customerList.ts';
import { expect, test, type Phone, type Site } from '../support/app.ts';
import { enterAddress, expectScreen } from '../support/screens.ts';
import { button, choose, listedNames, listedRow, searchTickets } from './support/ticketList.ts';

const oddName = `O'Neil "<b>" ../x`;

/** "Room 1" to "Room 60" at Harbor Dental, overdue and in this order, and one in its Laboratory. */
async function addRooms({ url }: Site) {
  const client = new Client(url);
  await client.signIn('master');
  // The date in 2020 makes these tickets overdue, whatever day the tests run on.
  const open = { status: 'Open', customerId: '12', scheduledDate: '2020/03/10 00:00:00' };
  for (let room = 1; room <= 60; room++) {
    // The number follows the name, so Room 17 has 5017, which a search below relies on. The
    // tickets are made one after another to keep their order.
    await client.api('/Tickets/Ticket', { ...open, name: `Room ${room}`, ticketNumber: 5000 + room });
  }
  // The one ticket with a building. Its row is on the list's first page, where tests find it
  // without scrolling.
  await client.api('/Tickets/Ticket', {
    ...open,
    name: oddName,
    ticketNumber: 4000,
    customerBuildingId: '13',
  });
}

/** Until the row is at the top; further pages come on the way. */
async function scrollTo(phone: Phone, name: string) {
  const row = listedRow(phone, name);
  await expect(async () => {
    // count() answers at once. While the row is missing, the list moves on by 400 pixels to bring
    // in its next page.
    if (!(await row.count()))
      await phone.page.locator('.svLineScroller').evaluate((list) => list.scrollBy(0, 400));
    // The short timeout ends the try if the row isn't there yet. A longer wait would stand still
    // instead of scrolling on, and toPass starts the next try without a pause.
    await row.evaluate((line) => line.scrollIntoView(), undefined, { timeout: 200 });
  }).toPass({ intervals: [0] });
}

async function openAndReturn(phone: Phone, name: string) {
  await listedRow(phone, name).click();
  await expectScreen(phone, '/member/tickets/ticket/ticketInfo');
  await button(phone, 'Back').click();
}

test.beforeEach(async ({ phone, site }) => {
  await addRooms(site);
  await phone.signIn();
});

test('the list loads page by page, and comes back from a ticket as it was', async ({ phone, page, site }) => {
  // The first load fails once, so the list has to offer "Try again" and then succeed.
  await site.server.add({ address: 'getTicketsByUserByRowNum', effect: 'fail', times: 1 });
  await phone.openFromMenu('Tickets');
  await button(phone, 'Try again').click();
  await expect(listedRow(phone, oddName)).toContainText('Laboratory');
  await expect(listedRow(phone, oddName)).toContainText('03/10/2020 | 4000');

  await choose(phone, 'Status', 'Overdue');
  await searchTickets(phone, 'room');
  await expect(listedNames(phone).first()).toHaveText('Room 1');
  await scrollTo(phone, 'Room 40');
  // With Room 40 at the top, Room 42 is a little below it and far beyond the first page. Seeing it
  // after Back shows that both the loaded pages and the scroll position were restored.
  await openAndReturn(phone, 'Room 42');
  await expect(listedRow(phone, 'Room 42')).toBeInViewport();
  await expect(page.getByPlaceholder('Search')).toHaveValue('room');

  // Cancel ends the search but not the status filter, so the odd-named ticket is back in view
  // under Overdue.
  await button(phone, 'Cancel').click();
  await expect(button(phone, 'Status: Overdue')).toBeVisible();
  await expect(listedRow(phone, oddName)).toBeInViewport();
});

test('without a signal each filter shows what the server would', async ({ phone }) => {
  // Collects the rows under four pairs of filters. It runs once with a signal and once without,
  // and the two results must be equal.
  const shown = async () => {
    const lists = [];
    for (const [category, status] of [
      ['All', 'Unscheduled'],
      ['All', 'Upcoming'],
      ['Misc.', 'Open'],
      ['All', 'Skipped'],
    ]) {
      await choose(phone, 'Category', category);
      await choose(phone, 'Status', status);
      await expect(listedNames(phone).first()).toBeVisible();
      // The first eight rows are taken before sorting. Which rows lead the list therefore counts,
      // but not their order among themselves.
      lists.push((await phone.page.locator('sv-task-line').allInnerTexts()).slice(0, 8).sort());
    }
    return lists;
  };
  await phone.openFromMenu('Tickets');
  const online = await shown();
  await phone.loseSignal();
  expect(await shown()).toEqual(online);

  // Never opened with a signal, so the phone doesn't have it.
  await choose(phone, 'Status', 'Overdue');
  // The row is known from the list alone. Opening it must end in a notice, with the loading circle
  // gone and the list still at the same place.
  await scrollTo(phone, 'Room 60');
  await listedRow(phone, 'Room 60').click();
  await button(phone, 'OK').click();
  await expect(phone.page.locator('sv-loading-circle .overlay')).toHaveCount(0);
  await expect(listedRow(phone, 'Room 60')).toBeInViewport();
});

test("a customer's tab keeps its building for that customer only", async ({ phone, page }) => {
  await openRecord(phone, 'Harbor Dental');
  await button(phone, 'Tickets').click();
  await choose(phone, 'Status', 'Overdue');
  await choose(phone, 'Building', 'Laboratory');
  // The rooms have no building, so filtering by Laboratory must remove them and leave the
  // odd-named ticket.
  await expect(listedRow(phone, 'Room')).toHaveCount(0);
  await openAndReturn(phone, oddName);
  await expect(button(phone, 'Building: Laboratory')).toBeVisible();
  await choose(phone, 'Status', 'Open');

  await listedRow(phone, oddName).click();
  await expectScreen(phone, '/member/tickets/ticket/ticketInfo');
  // Leaves the ticket by address instead of Back, so the first customer's list is not returned to
  // before another customer is opened.
  await enterAddress(phone, '/member/home');
  await openRecord(phone, 'Maple Court Apartments');
  await button(phone, 'Tickets').click();
  await expect(listedRow(phone, 'Turnover of House B')).toBeVisible();
  // Laboratory belongs to Harbor Dental. If the filter were carried over, this customer's list
  // would be narrowed to a building it doesn't have.
  await expect(button(phone, 'Building: All')).toBeVisible();
  await expect(page.getByText('Laboratory')).toHaveCount(0);
});

test('the grouped list filters what it has loaded, with and without a signal', async ({ phone, page }) => {
  await enterAddress(phone, '/member/tickets/listHeader');
  await choose(phone, 'Status', 'All');
  await scrollTo(phone, 'Room 30');
  await openAndReturn(phone, 'Room 32');
  await expect(listedRow(phone, 'Room 32')).toBeInViewport();

  await phone.loseSignal();
  // The signal is gone, so this filter has to work on the rows that are already on the phone.
  await choose(phone, 'Status', 'Completed');
  await expect(page.locator('.svListTitle')).toHaveText(['Completed']);
  await expect(page.locator('sv-status-chip').first()).toHaveText('Completed');
  await choose(phone, 'Status', 'Open');
  // Finds a ticket by its number: 5017 is 5000 plus 17, hence Room 17.
  await searchTickets(phone, '5017');
  await expect(listedNames(phone)).toHaveText(['Room 17']);
  // The group headings must follow the filter too, so one match leaves one heading.
  await expect(page.locator('.svListTitle')).toHaveText(['Open - Overdue']);
});
