/*
 * Opens pages of the web site in a frame over the app, and checks where the user is afterwards and
 * what is kept in the browser's storage. The pages are requested by an event on the window, and
 * the phone's back button is likewise an event. Each test signs in first and moves through the app
 * by its hash.
 */
import { expect, test, type Phone } from './support/app.ts';

/** As any screen does that leads to a page of the web site. */
async function openSitePage({ page, site }: Phone, path: string) {
  const detail = site.url + path;
  await page.evaluate(
    (detail) => window.dispatchEvent(new CustomEvent('loadremotecontent', { detail })),
    detail,
  );
  return page.frameLocator('iframe[title="Web site"]');
}

const stored = (phone: Phone, key: string) => phone.page.evaluate((key) => localStorage.getItem(key), key);
const pressBack = (phone: Phone) =>
  phone.page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));

/**
 * A new hash does not reload the page. The wait also catches a screen that the app does not allow
 * and leaves for another.
 */
async function open({ page }: Phone, screen: string) {
  await page.evaluate((screen) => (location.hash = screen), screen);
  await expect(page).toHaveURL(new RegExp(`#${screen}$`));
}

test('a page of the web site leads back into the app with what it has changed', async ({ phone }) => {
  await phone.signIn();
  await open(phone, '/member/employees');
  const site = await openSitePage(phone, '/modules/janitorial/_/task/info?do=change-keys');
  await expect(site.getByRole('cell', { name: 'userId', exact: true })).toBeVisible();
  // While the site is shown, the app behind it rests on an empty screen.
  await expect(phone.page).toHaveURL(/#\/emptyState$/);

  await site.getByRole('link', { name: 'Back to the app' }).click();
  await expect(phone.page).toHaveURL(/#\/member\/home$/);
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
    await open(phone, '/member/employees');
    await openSitePage(phone, path);
    // The two failing pages get no click, so there the frame has to close by itself.
    if (!isError) await phone.page.getByRole('button', { name: 'Close' }).click();

    await expect(phone.page).toHaveURL(/#\/member\/employees$/);
    await expect(phone.page.locator('iframe')).toHaveCount(0);
    await expect(phone.page.getByText('The page could not be opened.')).toHaveCount(isError ? 1 : 0);

    // Another host name for the same server is another origin with a storage of its own, which
    // must have stayed empty.
    const elsewhere = await context.newPage();
    await elsewhere.goto(phone.site.url.replace('localhost', '127.0.0.1'));
    expect(await elsewhere.evaluate(() => localStorage.length)).toBe(0);
  });
}

test('back leads from screen to screen, also after a reload, and never to the login screen', async ({
  phone,
}) => {
  await phone.signIn();
  await open(phone, '/member/viewEmail');
  await open(phone, '/member/view');
  // The way back has to survive the reload, since both screens were opened before it.
  await phone.page.reload();
  await expect(phone.page.locator('#svStart')).toHaveCount(0);
  await pressBack(phone);
  await expect(phone.page).toHaveURL(/#\/member\/viewEmail$/);
  await pressBack(phone);
  await expect(phone.page).toHaveURL(/#\/member\/home$/);
  // Home is the first screen after the sign-in, so one more step back stays there.
  await pressBack(phone);
  await expect(phone.page).toHaveURL(/#\/member\/home$/);
});
