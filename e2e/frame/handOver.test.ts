/*
 * Opens pages of the web site inside the app, where they show in an iframe, and checks how each
 * visit ends: by a link back, by Close, by a failure or by a reload. In each case the iframe must
 * go and the app must show the right screen, with the changed keys taken over if the page led back
 * itself.
 */
import { activeBid, demoBids } from '../bids/support/demoBids.ts';
import { expect, test } from '../support/app.ts';
import { expectScreen, openScreen, openSitePage, store, stored } from '../support/screens.ts';

test('a page of the web site leads back into the app with what it has changed', async ({ phone }) => {
  await phone.signIn();
  await store(phone, activeBid(demoBids.janitorial));
  await openScreen(phone, '/member/language');
  await openSitePage(phone, '/modules/janitorial/_/task/info?do=change-keys');
  const site = phone.page.frameLocator('iframe[title="Web site"]');
  await expect(site.getByRole('cell', { name: 'userId', exact: true })).toBeVisible();
  await expect(phone.page).toHaveURL(/#\/emptyState$/);

  // A screen whose code is yet to be fetched.
  await site.getByRole('link', { name: 'Back to the bid' }).click();
  await expectScreen(phone, '/member/bids/bid/info');
  await expect(phone.page.locator('iframe')).toHaveCount(0);
  expect(await stored(phone, 'viewUser')).toBe('62');
  expect(await stored(phone, 'isDesktopApp')).toBe('N');
});

for (const [ending, path, isError] of [
  ['is closed early', '/modules/info', false],
  ['fails to load', '/modules/info?do=fail', true],
  ['wanders to another host', '/modules/info?do=leave', true],
] as const) {
  test(`the user is back where they were when a page ${ending}`, async ({ phone, context }) => {
    await phone.signIn();
    await openScreen(phone, '/member/language');
    await openSitePage(phone, path);
    // Only the first case needs a tap. The other two must end by themselves and leave a message.
    if (!isError) await phone.page.getByRole('button', { name: 'Close' }).click();

    await expect(phone.page).toHaveURL(/#\/member\/language$/);
    await expect(phone.page.locator('iframe')).toHaveCount(0);
    await expect(phone.page.getByText('The page could not be opened.')).toHaveCount(isError ? 1 : 0);

    const elsewhere = await context.newPage();
    await elsewhere.goto(phone.site.url.replace('localhost', '127.0.0.1'));
    expect(await elsewhere.evaluate(() => localStorage.length)).toBe(0);
  });
}

test('a reload while a page is open leads back to where the user was', async ({ phone }) => {
  await phone.signIn();
  await openScreen(phone, '/member/language');
  await openSitePage(phone, '/modules/info');
  await expect(phone.page.locator('iframe')).toBeVisible();
  // The reload comes while the iframe is still open, so the screen to return to must outlast the
  // running app.
  await phone.page.reload();
  await expectScreen(phone, '/member/language');
});
