/*
 * Walks the app's history by its own Back button, by Android's back control and by the browser,
 * and checks which screen each step reaches. Android's control is imitated by an event on
 * `window`, so these tests need no phone. The last tests watch what goes on beside the history:
 * the polls that start with a sign-in and end with a log-out, and a style sheet that comes late.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { expectScreen, openScreen, openSitePage, store, stored } from '../support/screens.ts';

const pressBack = ({ page }: Phone) =>
  page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));

test('back leads from screen to screen, also after a reload', async ({ phone }) => {
  await phone.signIn();
  await openScreen(phone, '/member/followUp/scheduled');
  await openScreen(phone, '/member/viewEmail');
  // The reload before each step empties the app's memory, so the way back has to come from
  // something that outlives the page.
  for (const before of ['/member/followUp/scheduled', '/member/home']) {
    await phone.page.reload();
    await phone.page.getByRole('button', { name: 'Back' }).click();
    await expectScreen(phone, before);
  }
});

test.describe("Android's back control", () => {
  test('closes the main menu, then goes back, and stays in the app on its first screen', async ({
    phone,
  }) => {
    await phone.signIn();
    await phone.page.locator('.navMenuButton').click();
    await expect(phone.page.getByText('Log Out')).toBeVisible();
    await pressBack(phone);
    await expect(phone.page.getByText('Log Out')).toBeHidden();
    await openScreen(phone, '/member/viewEmail');
    await pressBack(phone);
    await expectScreen(phone, '/member/home');
    // On the first screen there is nothing to go back to. The app must still be signed in and able
    // to open another screen afterwards.
    await pressBack(phone);
    await openScreen(phone, '/member/viewEmail');
    await expect(phone.page.getByLabel('Username')).toHaveCount(0);
  });

  test('ends a search, which stays below the status bar', async ({ phone }) => {
    const { page } = phone;
    const devTools = await page.context().newCDPSession(page);
    // Makes the browser report a status bar 59 pixels high, so the Cancel button must start at 59
    // or lower.
    await devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 59 } });
    await phone.signIn();
    await phone.openFromMenu('Tickets');
    await page.getByRole('searchbox').click();
    await expect(page.locator('#mainMenuMobile')).toHaveCount(0);
    const cancel = page.getByRole('button', { name: 'Cancel' });
    expect((await cancel.boundingBox())!.y).toBeGreaterThanOrEqual(59);
    await pressBack(phone);
    await expect(page.locator('#mainMenuMobile')).toBeVisible();
    await expect(cancel).toHaveCount(0);
  });

  test('asks before it drops what was typed, on a screen that still saves after a way back', async ({
    phone,
  }) => {
    const { page } = phone;
    await phone.signIn();
    await store(phone, { customer: '{"id":"12","name":"A customer"}' });
    await openScreen(phone, '/member/customers/customerInfo');
    await page.getByRole('button', { name: 'Expand notes' }).click();
    await expectScreen(phone, '/member/customers/notes');
    await expect(page.locator('sv-notes')).toBeVisible();
    // Leaving the notes and coming back before typing is the point here: the Save further down
    // must work on a screen that was reached by going back.
    await openScreen(phone, '/member/viewEmail');
    await pressBack(phone);

    await page.locator('sv-notes').getByLabel('Notes').fill('Ring twice');
    await pressBack(phone);
    await expect(page.getByText('Changes NOT Saved')).toBeVisible();
    // With the question open, back only closes the question. The typed text stays, and Save can
    // still send it.
    await pressBack(phone);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await page.getByRole('button', { name: 'Save', exact: true }).click();
    await expectScreen(phone, '/member/customers/customerInfo');
    await expect(page.getByText('Ring twice')).toBeVisible();
  });

  test('leads from the recovery to the login screen', async ({ phone }) => {
    await phone.start();
    await phone.page.getByText(/forgot/i).click();
    await expectScreen(phone, '/recover');
    // The app listens a moment after its first screen.
    await expect(async () => {
      // A press that comes before the app listens is lost, so press and check are repeated
      // together until one takes effect.
      await pressBack(phone);
      expect(phone.page.url()).toContain('#/login');
    }).toPass();
  });
});

test("a browser's own back button shows nothing of a user who has logged out", async ({ phone }) => {
  await phone.signIn();
  await phone.openFromMenu('Log Out');
  await expect.poll(() => stored(phone, 'user')).toBeNull();
  await phone.page.goBack();
  // The browser's history still holds the member screen, but without a user the app must answer
  // with the login screen.
  await expectScreen(phone, '/login');
  await expect(phone.page.locator('sv-member')).toHaveCount(0);
});

test('polls ask every minute, and end at a log-out that comes while a page of the web site is open', async ({
  phone,
}) => {
  const { page, site } = phone;
  let asked = 0;
  // `asked` goes up by one for each request to either address: 2 at the sign-in and 4 after one
  // minute.
  page.on('request', (request) => /getUnreadAlertsCount|getContactSupervisor/.test(request.url()) && asked++);
  await page.clock.install();
  await phone.signIn('admin');
  await expect.poll(() => asked).toBe(2);
  await page.clock.fastForward(60_000);
  await expect.poll(() => asked).toBe(4);

  await phone.untilIdle();
  // With the user gone from the server, opening a page of the web site ends in a log-out.
  await site.server.removeUser('admin');
  await openSitePage(phone, '/modules/info');
  await expect(page.getByLabel('Username')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
  // A minute passes with nobody signed in. The total of 6 further down is the earlier 4 plus 2 for
  // the new sign-in, so a request sent during this minute would count against it.
  await page.clock.fastForward(60_000);
  await phone.typeSignIn('master', 'clean123');
  await expect(page.locator('#mainMenuMobile')).toBeVisible();
  await expect.poll(() => asked).toBe(6);
});

test('a style sheet that arrives after the app has started still counts', async ({ phone }) => {
  const { page } = phone;
  // Holds the style sheet back until the login screen shows. A sheet linked for print does not
  // style the screen, so no such link may be left once it has loaded.
  await page.route('**/styles-*.css', async (route) => {
    await page.getByLabel('Username').waitFor();
    await route.continue();
  });
  await phone.start();
  await expect(page.locator('link[rel=stylesheet][media=print]')).toHaveCount(0);
});
