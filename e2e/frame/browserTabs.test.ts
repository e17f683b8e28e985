/*
 * Uses the app in ordinary browser tabs on the web site. Two tabs of one browser share their
 * sign-in and storage, yet each has to keep its own customer, trade and bid, so the tests let the
 * second tab open something else before they go on in the first. The last test changes what the
 * browser is served, to act out a new version arriving under an open tab.
 */
import { bidTab } from '../bids/support/demoBids.ts';
import { expectBid, openList, pick } from '../bids/support/newBids.ts';
import { button, openRecord, title } from '../customers/support/customerList.ts';
import { expect, Phone, test } from '../support/app.ts';
import { enterAddress } from '../support/screens.ts';
import { choose, listedRow } from '../tickets/support/ticketList.ts';

async function signInOnSite(phone: Phone): Promise<void> {
  await phone.page.goto(`${phone.site.url}/Mobile/#/login`);
  await phone.typeSignIn('master', 'clean123');
  await phone.page.waitForURL(/#\/member\//);
}

/** Signs in on the web site, and opens a second tab beside it. */
async function openTabs(first: Phone): Promise<Phone> {
  await signInOnSite(first);
  // The page comes from the first tab's context and so shares its cookies and local storage. That
  // spares a second sign-in, and it is also what could mix up the two tabs.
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
  // A reload empties the tab's memory. If the customer came back from storage common to both tabs,
  // it would now be Maple Court Apartments, which was opened last.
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
  // The preview is a page outside the app, which has to start again on the way back. Meanwhile the
  // other tab opens a different bid, so a shared record of the last bid would bring up Old annex
  // here.
  await phone.page.waitForURL(/modules/);
  await pick('Bid', /Old annex/)(other);
  await expectBid(other, 'Old annex');
  await phone.page.getByRole('link', { name: 'Back' }).click();
  await bidTab(phone, 'Info').click();
  await expectBid(phone, 'Main Street nightly');
});

test('a browser tab that was open when a new version came loads it at a tap', async ({ phone, page }) => {
  await signInOnSite(phone);
  // Lets the start finish loading first, so that the missing files are met at the tap and not
  // before.
  await phone.untilIdle();
  // The running app still asks for script files under their old names, and these are gone.
  await page.route('**/Mobile/chunk-*', (route) => route.fulfill({ status: 404 }));
  await page.route('**/Mobile/', async (route) => {
    const response = await route.fetch();
    // The start page now names a main script that doesn't exist, so Load ends in the "could not
    // start" message and the way out of that is tested too.
    await route.fulfill({ response, body: (await response.text()).replaceAll('main-', 'main-of-next-') });
  });
  await openList('Carpet')(phone);
  await expect(page.getByRole('dialog')).toContainText('There is a new version');
  await page.getByRole('button', { name: 'Load' }).click();
  await expect(page.getByRole('alert')).toContainText('could not start');
  // Lifts both routes, so the next try gets the real files. Carpet in the menu then shows that the
  // tap made before the reload was not forgotten.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('#mainMenuMobile')).toContainText('Carpet');
});
