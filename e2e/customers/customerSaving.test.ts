/*
 * Saves customers, prospects' kin and buildings under awkward timing: repeated taps, slow or
 * hanging answers, edits by a colleague and a signal that goes midway. The tests steer the screens
 * through `CustomerForm`, bend the network with rules on the test server or routes in the browser,
 * and then read the stored rows or the arrived requests. The order of set-up matters throughout,
 * since a delay or a route has to be in place before the tap whose request it should meet.
 */
import type { Locator, Page } from '@playwright/test';
import { Client } from '../../server/testing/client.ts';
import { expect, test, type CustomerForm } from './support/customerForm.ts';
import { searchList } from './support/customerList.ts';

/**
 * Raises the event on the window directly, so the browser needs no hardware button.
 */
const pressAndroidBack = (page: Page) =>
  page.evaluate(() => window.dispatchEvent(new Event('device:backButton')));

async function openBuildings(form: CustomerForm): Promise<void> {
  await form.open('Harbor Dental');
  await form.button('Buildings').click();
}

test.beforeEach(({ phone }) => phone.signIn());

test('on a slow phone, repeated taps add one building and ask once before deleting it', async ({
  form,
  page,
}) => {
  await openBuildings(form);
  await form.button('Add Building').click();
  await form.fill({ Building: 'Annex' });
  // The protocol session gives control over processor speed and raw input, which the page's own
  // click calls, with their waiting for the button, would not allow.
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  // A tap made while the processor is busy with the change of screen arrives before the header is rendered anew.
  const { x, y } = (await form.button('Add').boundingBox())!;
  // The position is measured once, because the button may be gone when later taps land. The taps
  // are collected without waiting, or the slow page would hold back the next one.
  const taps: Promise<unknown>[] = [];
  // Taps about every 40 ms until the address leaves the building form, so some of them fall within
  // the change of screen.
  while (page.url().endsWith('/building')) {
    for (const type of ['mousePressed', 'mouseReleased'] as const) {
      taps.push(
        devTools.send('Input.dispatchMouseEvent', {
          type,
          x: x + 20,
          y: y + 20,
          button: 'left',
          clickCount: 1,
        }),
      );
    }
    await new Promise((resolve) => setTimeout(resolve, 40));
  }
  await Promise.all(taps);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await form.shows('Harbor Dental');
  expect(await form.sentTo('/CustomerBuilding')).toHaveLength(1);

  await form.button('Open Annex').click();
  await expect(form.field('Building')).toBeVisible();
  // Both clicks are made on the same element inside the page, so a dialog lying over the button
  // can't stop the second. If that opened another dialog, `answer` would find two matching buttons
  // and fail.
  await form.button('Delete').evaluate(async (button: HTMLElement) => {
    button.click();
    await new Promise((resolve) => setTimeout(resolve, 1000));
    button.click();
  });
  await form.answer('Delete Building?');
  await expect(form.buildings).toHaveCount(3);
});

test('a save that is tapped while the list is still read waits for it, and undoes nothing', async ({
  form,
  phone,
  site,
}) => {
  await phone.openFromMenu('Customers');
  const option = (await searchList(phone, 'Harbor Dental')).first();
  // Requests from opening the list must have ended first, or one of them could use up the single
  // delayed answer that is set below.
  await phone.untilIdle();
  const colleague = new Client(site.url);
  await colleague.signIn('admin');
  await site.server.add({ address: '/getCustomerBuildingsForUser', delay: 4000, times: 1 });
  await option.click();
  await form.fill({ City: 'Salem' });
  // The limit of 2 seconds is shorter than the list's delay of 4, so the button has to take the
  // tap while the reading still runs.
  await form.button('Save').click({ timeout: 2000 });
  // Changes another field of the same record while the save waits. Had the save sent back the old
  // address along with the new city, the last check would fail.
  await colleague.api('/Janitorial/Customer/12', { address: '1 New Street' });
  await form.sawSaveMark();
  const [customer] = await form.stored('Harbor Dental');
  expect(customer).toMatchObject({ city: 'Salem', address: '1 New Street' });
});

test('the second tap of a double tap never presses what the first one brought up', async ({ form, page }) => {
  // Measures the button only before the first tap. The second lands 200 ms later and a few pixels
  // away, on whatever is there by then, and the last pause gives a wrong press time to show its
  // effect.
  async function doubleTap(button: Locator): Promise<void> {
    const { x, y } = (await button.boundingBox())!;
    await page.touchscreen.tap(x + 20, y + 20);
    await page.waitForTimeout(200);
    await page.touchscreen.tap(x + 24, y + 22);
    await page.waitForTimeout(700);
  }

  // "Add" takes the place of "Save".
  await form.startNew('Customer');
  await form.fill({ Customer: 'Alder Bank' });
  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  await doubleTap(form.button('Save'));
  await expect(form.header).toContainText('Add Customer');

  // A field of the form lies beneath the dialog's button.
  await form.field('Customer').focus();
  await form.button('Cancel').tap();
  await doubleTap(form.button('Go Back'));
  await expect(form.dialog).toHaveCount(0);
  // Had the second tap reached the form beneath the closed dialog, the field there would have
  // taken the focus.
  await expect(page.locator('input:focus')).toHaveCount(0);

  // The next screen has "Back" where this one has "Cancel".
  await form.button('Add').tap();
  await form.shows('Alder Bank');
  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  await doubleTap(form.button('Cancel'));
  await form.shows('Alder Bank');
});

test("a web session that doesn't answer keeps nobody under the cover", async ({ form, site }) => {
  // The session request never gets its answer. The proof lies in `open`, which ends only when the
  // loading status has gone.
  await site.server.add({ address: '/session.php', effect: 'hang' });
  await form.open('Harbor Dental');
});

test('while notes are saved, neither typing nor any way back does anything', async ({ form, page, site }) => {
  await form.open('Harbor Dental');
  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  await form.field('Notes').fill('Ring twice');
  // Three seconds keep the save under way while the test types and tries both ways back.
  await site.server.add({ address: '/Customer/12', delay: 3000 });
  await form.button('Save').click();
  await expect(page.getByText('Saving...')).toBeVisible();

  await form.field('Notes').focus();
  await page.keyboard.type('lost');
  await pressAndroidBack(page);
  await page.evaluate(() => history.back());
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/notes$/);
  await expect(form.field('Notes')).toHaveText('Ring twice');
  await expect(form.dialog).toHaveCount(0);

  // Once the delayed answer is in, the app returns to the record by itself, with the notes as they
  // were when Save was tapped.
  await form.shows('Harbor Dental');
  await expect(form.field('Notes')).toHaveText('Ring twice');
});

test('a deep link that comes during a creation opens once that has ended', async ({ form, page }) => {
  await form.startNew('Customer');
  await form.fill({ Customer: 'Alder Bank' });
  // The promise's callback runs at once, so `answer` is set before anything uses it. Until it is
  // called, the route holds the creation back.
  let answer!: () => void;
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/Janitorial/Customer', (route) => answered.then(() => route.continue()));
  // Listening starts before the tap so that the request can't be missed. Waiting for it then makes
  // sure that the link arrives during the creation.
  const sent = page.waitForRequest('**/Janitorial/Customer');
  await form.button('Add').click();
  await sent;
  await page.evaluate(() =>
    window.dispatchEvent(new CustomEvent('device:openUrl', { detail: 'sparvikapp://?bidId=501' })),
  );
  // Gives the link a full second to open too early before the address is checked.
  await page.waitForTimeout(1000);
  await expect(page).toHaveURL(/create$/);

  answer();
  await expect(page).toHaveURL(/followUp$/);
  await expect(form.dialog).toHaveCount(0);
  expect(await form.stored('Alder Bank')).toHaveLength(1);
});

test('what was saved online is what the next offline edit starts from', async ({ form, page, phone }) => {
  await form.open('Hilltop Fitness');
  await form.button('Expand notes').click();
  await expect(form.header).toContainText('Notes');
  await form.field('Notes').fill('Ring twice');
  // The signal goes before the list is read again.
  await page.route('**/getCustomerBuildingsForUser', (route) => route.abort());
  // The save itself gets through, and only the reading of the list after it fails, which brings up
  // "Try again".
  await form.button('Save').click();
  await form.button('Try again').waitFor();
  await phone.loseSignal();
  await form.button('Try again').click();
  await form.fill({ City: 'Salem' });
  await form.save();

  // The aborting route has to go before the signal returns, or the app's readings of the list
  // would go on failing.
  await page.unrouteAll();
  await phone.findSignal();
  // The list must hold exactly one such row with both values. An offline edit that started from
  // the list as read before the save could bring back the old notes.
  await expect
    .poll(() => form.stored('Hilltop Fitness'))
    .toMatchObject([{ city: 'Salem', notes: 'Ring twice' }]);
});

test('a building and a customer added as the signal goes show as waiting, and arrive once', async ({
  form,
  page,
  phone,
}) => {
  const mark = page.locator('.saveModal');
  await openBuildings(form);
  await form.button('Add Building').click();
  await form.fill({ Building: 'Annex' });
  await phone.loseSignal();
  await form.button('Add').click();
  await expect(mark).toContainText('Saved on this phone');
  await expect(form.buildings.filter({ hasText: 'Annex' })).toContainText('Not sent yet');
  await expect(form.button('Open Annex')).toHaveCount(0);
  await phone.findSignal();
  await expect.poll(() => form.stored('Annex')).toHaveLength(1);

  await form.button('Back').click();
  await form.button('New Customer').click();
  await form.fill({ Customer: 'Alder Bank' });
  // Cuts the signal while the creation is on its way and aborts the request only when the browser
  // reports being offline, so the app meets the failure without a connection. The route works
  // once, which lets the later attempt through.
  await page.route(
    '**/Janitorial/Customer',
    async (route) => {
      await phone.loseSignal();
      await page.waitForFunction(() => !navigator.onLine);
      await route.abort();
    },
    { times: 1 },
  );
  await form.button('Add').click();
  await expect(mark).toContainText('Saved on this phone');
  await (await searchList(phone, 'Alder Bank')).click();
  // The new customer is already offered in the list, but picking it brings up this message instead
  // of the form.
  await form.answer('can be opened after the next sync');
  await phone.findSignal();
  await expect.poll(() => form.stored('Alder Bank')).toHaveLength(1);
});
