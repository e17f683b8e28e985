/*
 * Checks that lists of checklists keep their filters and rows when a checklist is opened and left
 * again, on three ways in: the main menu, a customer's tab and a ticket. Rows are compared by
 * their text or number, and filters by the names of their buttons, which hold the chosen value.
 * The last test also checks the ticket's warning at check-out.
 */
import { openRecord } from '../customers/support/customerList.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { button, choose, searchTickets } from '../tickets/support/ticketList.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';

const rows = ({ page }: Phone) => page.locator('sv-checklist-line');

test('a list comes back from a checklist as it was, and shows the same without a signal', async ({
  phone,
  page,
}) => {
  await phone.signIn();
  await phone.openFromMenu('Checklists');
  await choose(phone, 'Status', 'Completed');
  await choose(phone, 'Done', '≤ 75%');
  // No completed checklist is at 75% or less, so the empty list shows that both filters apply
  // together.
  await expect(page.getByText('No results found')).toBeVisible();
  await choose(phone, 'Done', '≤ 100%');
  await choose(phone, 'Category', 'Weekly');
  await searchTickets(phone, 'maria');
  // The rows from before the search stay until the others are there.
  await expect(rows(phone).filter({ hasNotText: 'Maria Alvarez' })).toHaveCount(0);
  // Recorded once the search has settled, as the measure for the way back and for the list without
  // a signal.
  const online = await rows(phone).allInnerTexts();

  await rows(phone).last().click();
  await expectScreen(phone, '/member/checklists/details/areas');
  await button(phone, 'Back').click();
  await expect(page.getByPlaceholder('Search')).toHaveValue('maria');
  await expect(button(phone, 'Main menu')).toBeVisible();
  // `allInnerTexts` gave the rendered text, so the comparison has to use it too; the plain text
  // content can differ in its white space.
  await expect(rows(phone)).toHaveText(online, { useInnerText: true });

  await phone.loseSignal();
  await button(phone, 'Cancel').click();
  // The search was cleared just before, so the phone has to find the same rows again by itself.
  await searchTickets(phone, 'maria');
  await expect(rows(phone)).toHaveText(online, { useInnerText: true });
  await button(phone, 'Cancel').click();

  await choose(phone, 'Status', 'In Progress');
  // Another status sets the category back from "Weekly" to "All".
  await expect(button(phone, 'Category: All')).toBeVisible();
  await expect(rows(phone)).toContainText(['Luis Romero']);
});

test("a customer's tab shows the checklists of one building", async ({ phone }) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  await button(phone, 'Checklists').click();
  await choose(phone, 'Building', 'Laboratory');
  // Waiting for a single row also makes the click below unambiguous, since Playwright refuses a
  // click that matches several.
  await expect(rows(phone)).toHaveCount(1);
  await rows(phone).click();
  await expectScreen(phone, '/member/checklists/details/areas');
  await button(phone, 'Back').click();
  await expect(button(phone, 'Building: Laboratory')).toBeVisible();
  await expect(rows(phone)).toHaveCount(1);
  await choose(phone, 'Status', 'Completed');
  // The building is kept on the way back from a checklist, but not when the status changes.
  await expect(button(phone, 'Building: All')).toBeVisible();
});

test('a cleaner checks in on the way to the checklists, and is warned of an unfinished one', async ({
  phone,
  page,
}) => {
  await phone.signIn('staff');
  await openTicket(demoTicket.practice)(phone);
  await button(phone, 'Checklists').click();
  // The cleaner isn't checked in yet, so the dialog comes between the ticket and its checklists.
  await page.locator('.svDialog').getByRole('button', { name: 'Check In' }).click();
  await expectScreen(phone, '/member/tickets/checklists/list/inProgress');
  await expect(rows(phone)).toContainText(['14 of 20']);
  await choose(phone, 'Status', 'Checklists');
  await expect(rows(phone)).toHaveCount(2);

  await button(phone, 'Back').click();
  await button(phone, 'Check Out').click();
  // The warning names the same progress as the row did. "No" leaves the ticket checked in, with
  // its button ready for another try.
  await expect(page.locator('.svDialog')).toContainText('14 of 20');
  await button(phone, 'No').click();
  await expect(button(phone, 'Check Out')).toBeEnabled();
});
