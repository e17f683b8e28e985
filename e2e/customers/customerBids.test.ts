/*
 * Walks through the bids of a customer or prospect on a phone: narrowing the list, opening a bid,
 * beginning a new one and loading again after a failure. The tests sign in, reach the list through
 * openBids and read its rows through names. Faults are laid on site.server just before the step
 * that should meet them, and results are checked on the page and in what the app has stored.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { button, inSession, openRecord, storedJson, title } from './support/customerList.ts';

const names = ({ page }: Phone) => page.locator('.bid .name');

async function openBids(phone: Phone, name: string, list?: string) {
  await openRecord(phone, name, list);
  await button(phone, 'Bids').click();
}

async function choose({ page }: Phone, menu: string, entry: string) {
  // The name is matched as a part, so the button is found whatever choice follows the colon.
  await page.getByRole('button', { name: `${menu}:` }).click();
  await page.getByRole('menuitem', { name: entry }).click();
  // The next click must not land while the old menu is still open.
  await expect(page.getByRole('menu')).toHaveCount(0);
}

test("a customer's bids of all trades are narrowed by trade, building and search", async ({
  phone,
  page,
}) => {
  await phone.signIn();
  await openBids(phone, 'Harbor Dental');
  const janitorial = ['Old annex', 'North Clinic weekly', 'Main Street nightly'];
  // A list of texts demands the same count and order: three bids of other trades, then the three
  // janitorial ones.
  await expect(names(phone)).toHaveText(['Treatment rooms', 'Glass front', 'Waiting rooms', ...janitorial]);
  await expect(names(phone).last()).toBeInViewport();

  await choose(phone, 'Trade', 'Janitorial');
  await expect(names(phone)).toHaveText(janitorial);
  await choose(phone, 'Building', 'Annex (torn down)');
  await expect(names(phone)).toHaveText(['Old annex']);
  await choose(phone, 'Building', 'Harbor Dental');
  await expect(names(phone)).toHaveText(['Main Street nightly']);
  // Both menus go back to All first, since Glass front is not janitorial and would stay hidden
  // from the search.
  await choose(phone, 'Building', 'All');
  await choose(phone, 'Trade', 'All');

  // The word is not in the name Glass front, so the search must look beyond names.
  await page.getByPlaceholder('Search').fill('labor');
  await expect(names(phone)).toHaveText(['Glass front']);
  await expect(page.locator('#mainMenuMobile, #tabsHeader, sv-list-menu')).toHaveCount(0);
  await button(phone, 'Cancel').click();
  await expect(names(phone)).toHaveCount(6);
  await expect(title(phone)).toHaveText('Harbor Dental');
});

test('a bid opens once the web site has made it active, and not otherwise', async ({ phone, page, site }) => {
  await phone.signIn();
  await openBids(phone, 'Maple Court Apartments');
  // Only one request fails, so the second bid can open.
  await site.server.add({ address: 'setActiveReport.php', effect: 'fail', times: 1 });
  await page.getByText('House B turnover').click();
  await expect(page.getByText('The bid could not be opened.')).toBeVisible();
  await button(phone, 'OK').click();

  await page.getByText('House C move-out').click();
  await expect(page).toHaveURL(/#\/member\/bids\/.*info/);
  expect(await storedJson(phone, 'bidSelectModule')).toEqual({ selectedModule: 'Moving' });
  const bids = (await storedJson(phone, 'bids')) as Record<string, object>;
  // The opened bid is kept under its own trade, and the maid entry stays empty.
  expect([bids['moving'], bids['maid']]).toEqual([{ id: '508' }, {}]);
  await expect.poll(() => inSession(phone, 'fromProspect')).toBe(false);
  expect(await inSession(phone, 'fromCustomer')).toBe(true);
});

test("a prospect's new bid is begun in one of the user's trades", async ({ phone, page }) => {
  await phone.signIn('custom');
  await openBids(phone, 'Pearl Street Brewing', 'Prospects');
  await expect(names(phone)).toHaveText(['Brewery floors']);
  await expect(page.locator('sv-list-menu')).toHaveCount(1);

  await button(phone, 'Add').click();
  await expect(page.locator('main').getByRole('button')).toHaveText(['Janitorial', 'Carpet', 'Window']);
  // Back from the choice of trades leads to the prospect, not out of it.
  await button(phone, 'Back').click();
  await expect(title(phone)).toHaveText('Pearl Street Brewing');
  await button(phone, 'Add').click();
  await button(phone, 'Carpet').click();
  await expect(page).toHaveURL(/#\/member\/bids\/create/);
  expect(await storedJson(phone, 'bidSelectModule')).toEqual({ selectedModule: 'Carpet' });
});

test('bids that fail to load can be tried again', async ({ phone, site }) => {
  await phone.signIn();
  // One failed request, the one whose body holds Tile, is enough for the list to offer another
  // try.
  await site.server.add({ address: 'getBidsForCustomer', bodyHas: 'Tile', effect: 'fail', times: 1 });
  await openBids(phone, 'Harbor Dental');
  await button(phone, 'Try again').click();
  await expect(names(phone)).toHaveCount(6);
});
