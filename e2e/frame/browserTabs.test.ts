import { bidTab } from '../bids/support/demoBids.ts';
import { expectBid, openList, pick } from '../bids/support/newBids.ts';
import { button, openRecord, title } from '../customers/support/customerList.ts';
import { expect, Phone, test } from '../support/app.ts';
import { enterAddress } from '../support/screens.ts';
import { choose, listedRow } from '../tickets/support/ticketList.ts';

/** Signs in on the web site, and opens a second tab beside it. */
async function openTabs(first: Phone): Promise<Phone> {
  await first.page.goto(`${first.site.url}/Mobile/#/login`);
  await first.typeSignIn('master', 'clean123');
  await first.page.waitForURL(/#\/member\//);
  const second = new Phone(await first.page.context().newPage(), first.site);
  await second.page.goto(`${first.site.url}/Mobile/#/member/home`);
  return second;
}

test('a browser tab goes on with its own customer, whatever another one opens', async ({ phone }) => {
  const other = await openTabs(phone);
  await openRecord(phone, 'Harbor Dental');
  await openRecord(other, 'Maple Court Apartments');

  await button(phone, 'Tickets').click();
  await choose(phone, 'Status', 'Overdue');
  await expect(listedRow(phone, 'Strip and wax the lobby')).toBeVisible();
  await phone.page.reload();
  await expect(title(phone)).toHaveText('Harbor Dental');
});

test('a browser tab goes on with its own trade and bid, also after a page of the web site', async ({
  phone,
}) => {
  const other = await openTabs(phone);
  await openList('Carpet')(phone);
  await openList('Janitorial')(other);
  await button(phone, 'New Bid').click();
  await expect(phone.page.locator('#mainMenuMobile')).toContainText('Carpet');

  await enterAddress(phone, '/member/home');
  await openList('Janitorial')(phone);
  await pick('Bid', /Main Street nightly/)(phone);
  await expectBid(phone, 'Main Street nightly');
  await bidTab(phone, 'Proposal').click();
  await button(phone, 'Preview').click();
  await phone.page.waitForURL(/modules/);
  await pick('Bid', /Old annex/)(other);
  await expectBid(other, 'Old annex');
  await phone.page.getByRole('link', { name: 'Back' }).click();
  await bidTab(phone, 'Info').click();
  await expectBid(phone, 'Main Street nightly');
});
