/*
 * Covers the ways to a new bid: the empty form, a customer's tab, a prospect made on the way, a
 * copy and an import. Most tests fill the form by steps, tap Create or Import and expect the new
 * bid to open. Several make a request fail, lose its reply or tap twice, then count the create
 * requests, since a bid must come into being just once. Steps from the tour module are functions
 * that do nothing until they are called with a phone, and inTurn joins them into one such step.
 */
import { button, inSession, openRecord } from '../customers/support/customerList.ts';
import { expect, test } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { inTurn, tap } from '../tour/steps.ts';
import { bidTab } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';
import { expectBid, forCustomer, onServer, openList, pick, startNewBid, tick } from './support/newBids.ts';

/**
 * Type and frequency for tests in which these fields don't matter. It is itself a step, so it can
 * stand inside another inTurn.
 */
const weeklyOffice = inTurn(pick('Type', 'Office Building'), pick('Frequency', '1 day/wk.'));

test('no failure on the way loses the form, or makes the bid twice', async ({ phone, page, site }) => {
  // This tap hides the imported one: it acts at once and is awaited, while the imported tap only
  // returns a step.
  const { tap, fill, confirm, sentTo } = measuring(phone);
  const once = (address: string, effect: 'fail' | 'nothing' = 'fail') =>
    site.server.add({ address, effect, times: 1 });
  await phone.signIn();
  // The failure has to be in place before the form opens, because the form asks for the list of
  // bids as it loads.
  await once('getAllBidsForUser');
  await startNewBid('Janitorial')(phone);
  await tap('Try again');
  await fill({ Bid: 'Old annex' });
  await inTurn(pick('Prospect', 'Tabor Yoga'), pick('Type', 'Office Building'))(phone);
  await tap('Create');
  // Both messages come in one dialog, and their texts run together without a space.
  await confirm('Bid Name Already In UseSelect Frequency');
  // Only the name and the frequency are entered again. Prospect and type must have outlived the
  // refusals, which the record at the end confirms.
  await fill({ Bid: 'Yoga studio' });
  await pick('Frequency', '1 day/wk.')(phone);

  await once('getReportByName');
  await tap('Create');
  await confirm('The bid name could not be checked');
  // An error and a reply without effect must lead to the same message and leave the form ready for
  // another try.
  for (const effect of ['fail', 'nothing'] as const) {
    await once('createFromAngular', effect);
    await tap('Create');
    await confirm('Failed to Create Bid');
  }

  await once('setActiveReport');
  // The bid is made, but opening it fails. The second click must not send another create request,
  // and the user is led to the list, where the bid can be picked.
  await button(phone, 'Create').dblclick();
  await confirm('The bid was created, but could not be opened');
  await expectScreen(phone, '/member/bids/select');
  await pick('Bid', /Yoga studio/)(phone);
  await expectBid(phone, 'Yoga studio');
  // The failed request, the one without effect and the good one. Neither the failed name check nor
  // the double click added to them.
  expect(await sentTo('createFromAngular')).toHaveLength(3);
  expect(await onServer(phone, 'janitorial', '/Janitorial/Report')).toMatchObject({
    linkType: 'prospect',
    linkId: '133',
    buildingtypeid: '1',
    frequencyid: '1',
  });
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a bid whose reply was lost is found by the second tap, not made again', async ({
  phone,
  page,
  site,
}) => {
  const { tap, tapHeader, confirm, sentTo } = measuring(phone);
  await phone.signIn();
  await inTurn(startNewBid('Janitorial'), forCustomer('Hilltop Fitness'), weeklyOffice)(phone);
  // Here the server makes the bid and only its reply is lost, so the phone reports a failure for a
  // bid that exists.
  await site.server.add({ address: 'createFromAngular', effect: 'cut', times: 1 });
  await tap('Create');
  await confirm('Failed to Create Bid');
  await tap('Create');
  await expectBid(phone, 'Hilltop Fitness');
  await tapHeader('Back');
  await tap(/^Bid:/);
  await expect(page.getByRole('option', { name: /Hilltop Fitness/ })).toHaveCount(1);
  // The second tap opened the bid under its name without sending another create request.
  expect(await sentTo('createFromAngular')).toHaveLength(1);
});

test('a bid needs a signal, and a lost session ends after its message', async ({ phone, page }) => {
  const { tap, confirm } = measuring(phone);
  await phone.signIn();
  await inTurn(startNewBid('Janitorial'), forCustomer('Hilltop Fitness'), weeklyOffice)(phone);
  await phone.loseSignal();
  await tap('Create');
  // Creation is refused without a signal, not kept for later as changes to a bid are.
  await confirm('Need internet connection');
  await phone.findSignal();
  await phone.untilIdle();

  await page.route('**/createFromAngular.php', (route) =>
    route.fulfill({ status: 401, body: 'session lost' }),
  );
  await tap('Create');
  // The message is awaited before it is confirmed, so that the next line can show that the form is
  // still there. Only the confirmation leads to the login.
  await expect(page.getByText('Failed to Create Bid')).toBeVisible();
  await expectScreen(phone, '/member/bids/create/create');
  await confirm('Failed to Create Bid');
  await expectScreen(phone, '/login');
});

test("a bid begun on a customer's tab is for them, and leads back there", async ({ phone, page }) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  await inTurn(tap('Bids'), tap('Add'), tap('Janitorial'))(phone);
  await expect(page.getByLabel('Bid', { exact: true })).toHaveValue('Harbor Dental');
  await tap(/^Customer:/)(phone);
  // A list of texts demands the same number and order: a new customer, this customer and their two
  // buildings, but nobody else's.
  await expect(page.getByRole('option')).toHaveText([
    /New Customer/,
    /Harbor Dental$/,
    /Laboratory/,
    /North Clinic/,
  ]);
  await inTurn(tap(/Laboratory/, 'option'), weeklyOffice, tap('Create'))(phone);
  // Choosing the building replaced the suggested name Harbor Dental with the building followed by
  // the customer in brackets.
  await expectBid(phone, 'Laboratory (Harbor Dental)');
  await expect.poll(() => inSession(phone, 'fromCustomer')).toBe(true);

  await measuring(phone).tapHeader('Back');
  await expect(page.locator('.bid').first()).toContainText('Laboratory (Harbor Dental)');
});

test('a prospect made on the way is chosen, and names the bid', async ({ phone, page }) => {
  const { fill, tapHeader } = measuring(phone);
  await phone.signIn();
  await inTurn(startNewBid('Janitorial'), pick('Prospect', '+ New Prospect'))(phone);
  await expectScreen(phone, '/member/prospects/create');
  // The angle brackets must come through as text in the button, the bid's name and its customer
  // line, not be read as markup.
  await fill({ Prospect: 'Corner <Bakery>' });
  await tapHeader('Add');
  await expect(button(phone, 'Prospect: Corner <Bakery>')).toBeVisible();
  await inTurn(weeklyOffice, tap('Create'))(phone);
  // The test never fills in a name, so it can only come from the new prospect.
  await expectBid(phone, 'Corner <Bakery>');
  await expect(page.locator('sv-bid .customer')).toContainText('Corner <Bakery>');
  await tapHeader('Back');
  await expectScreen(phone, '/member/bids/select');
});

for (const [menu, name] of [
  ['Janitorial', 'Main Street nightly'],
  ['Disinfecting', 'Treatment rooms'],
]) {
  test(`a ${menu} bid is copied from the list, and the copy from its menu`, async ({ phone, page }) => {
    const { tap, confirm, tapHeader, total } = measuring(phone);
    await phone.signIn();
    await openList(menu)(phone);
    await tap('Create Copy');
    await tap('Create');
    await confirm('Select an Existing BidEnter a Bid Name');
    await pick('Existing', name)(phone);
    await tap('Create');
    // No name was typed: picking the existing bid supplied it, with the next number added.
    await expectBid(phone, `${name} - 2`);

    await tap('Menu');
    await tap(/create copy/i);
    // The copy of a copy counts on, from "- 2" to "- 3", and doesn't become "- 2 - 3".
    await expect(page.getByLabel('New')).toHaveValue(`${name} - 3`);
    await tap('Create');
    await expectBid(phone, `${name} - 3`);
    await bidTab(phone, 'Areas').click();
    // The pattern wants at least two digits and no leading zero, so a copy that lost its rooms
    // fails with a total of 0.
    await expect(total).toHaveText(/Total [1-9]\d+ sq ft/);
    await tapHeader('Back');
    await expectScreen(phone, '/member/bids/select');
  });
}

test('an import takes over the rooms, once however often it is tapped', async ({ phone, page, site }) => {
  const { confirm, total, sentTo } = measuring(phone);
  await phone.signIn();
  await site.server.add({ address: 'getExportableBids', effect: 'fail', times: 1 });
  await inTurn(
    startNewBid('Carpet'),
    tap('Import'),
    pick('Import From', 'Construction'),
    tap('Try again'),
  )(phone);
  // A construction bid is chosen before the source changes to Janitorial. The change must drop
  // that choice, which is why the dialog below asks for a bid again.
  await inTurn(
    pick('Existing', 'Paint shop rebuild'),
    pick('Import From', 'Janitorial'),
    tap('Import'),
  )(phone);
  await confirm('Select an Existing BidSelect Work');
  await inTurn(pick('Existing', 'Main Street nightly'), tick('Bonnet Cleaning', 'Monthly'))(phone);

  // Two taps before the name check can answer.
  await button(phone, 'Import').evaluate((element: HTMLElement) => [element.click(), element.click()]);
  await expectBid(phone, 'Main Street nightly');
  await expect(page.locator('sv-bid-facts .work')).toHaveText(['Bonnet Cleaning Monthly']);
  await bidTab(phone, 'Areas').click();
  await expect(total).toHaveText('Total 2500 sq ft');
  // One name check for two taps shows that the second tap was stopped before the first check had
  // its answer.
  expect(await sentTo('getReportByName')).toHaveLength(1);
  expect(await sentTo('createFromAngular')).toHaveLength(1);
});
