/*
 * Covers the list from which a bid of one trade is chosen: loading, opening, deletion, switching
 * to another user and the reminders for disinfecting. Each test goes through the main menu by way
 * of one helper, which returns once the header shows the trade.
 */
import type { Route } from '@playwright/test';
import { expect, test, type Phone } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { infoTab } from './support/infoTab.ts';

async function openList({ page }: Phone, trade: string): Promise<void> {
  await page.getByRole('button', { name: 'Main menu' }).click();
  const entry = (name: string) => page.getByRole('navigation').getByRole('button', { name, exact: true });
  // The visibility test on the next line doesn't wait, so the menu must be on show first. Bids is
  // then clicked just when the trade is still hidden, as it may already be unfolded.
  await entry('Bids').waitFor();
  if (!(await entry(trade).isVisible())) await entry('Bids').click();
  await entry(trade).click();
  await expect(page.locator('#mainMenuMobile')).toContainText(trade);
}

test('a failed list or opening can be tried again, and a deleted bid leaves the list', async ({
  phone,
  page,
  site,
}) => {
  const tab = infoTab(phone);
  await phone.signIn();
  await site.server.add({ address: 'getBids_byUserAccessId', effect: 'fail', times: 1 });
  await openList(phone, 'Move In/Out');
  await tab.button('Try again').click();

  await site.server.add({ address: 'setActiveReport', effect: 'fail', times: 1 });
  await tab.pick('Bid', /House C move-out$/);
  await tab.answer('The bid could not be opened');
  await tab.pick('Bid', /House C move-out$/);
  await expect(tab.name).toHaveValue('House C move-out');
  expect(await stored(phone, 'bidSelectModule')).toContain('"Moving"');

  await tab.button('Menu').click();
  await tab.button('delete').click();
  await tab.answer('Delete Bid?');
  await page.getByText('Bid deleted').waitFor();
  // The message has to come and go before the list is opened. The exact match then proves that the
  // deleted bid is gone, as a single other one remains.
  await page.getByText('Bid deleted').waitFor({ state: 'detached' });
  await tab.dropDown('Bid').click();
  await expect(page.getByRole('option')).toHaveText([/^\d\d\/\d\d\/\d\d, Staff apartment/]);
});

test("a late reply doesn't put one user's bids under another's name", async ({ phone, page }) => {
  const tab = infoTab(phone);
  await phone.signIn();
  let hold: (route: Route) => void;
  // The resolver is taken out of the promise, so the route handler can pass on the caught request.
  // It catches one request, and the one for the other user goes straight through.
  const held = new Promise<Route>((resolve) => (hold = resolve));
  await page.route(/getBids_byUserAccessId/, (route) => hold(route), { times: 1 });
  await openList(phone, 'Janitorial');
  const ownBids = await held;
  await tab.pick('Bids of', 'Tom Becker');
  await tab.dropDown('Bid').click();
  await expect(page.getByRole('option')).toHaveText([/North Clinic weekly/]);

  // The first request is let go after the other user's bids are on show. Waiting for idle gives
  // its reply time to arrive and do harm.
  await ownBids.continue();
  await phone.untilIdle();
  await expect(page.getByRole('option')).toHaveText([/North Clinic weekly/]);
});

test('the disinfecting reminders show on the first visit only', async ({ phone, page }) => {
  await phone.signIn();
  await openList(phone, 'Disinfecting');
  await infoTab(phone).answer('Important Reminders');
  await phone.untilIdle();
  // Leaving for another trade makes the next opening a second visit.
  await openList(phone, 'Carpet');
  await openList(phone, 'Disinfecting');
  await phone.untilIdle();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
