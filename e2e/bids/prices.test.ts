/*
 * Runs the price screen of a bid end to end and compares what stays on the page with what the
 * server was sent. The helpers of `pricing(phone)` work the screen, `sentTo` gives the request
 * bodies for an address in the order they were sent, and `site.server.add` plants a failure or a
 * delay. A planted effect or a lost signal has to come before the step that should meet it. Most
 * checks rest on the demo carpet bid with its 1236 square feet.
 */
import { expect, test } from '../support/app.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { openMetricPrice, pricing } from './support/pricing.ts';

/** The price of each trade, with an input that changes it. */
const worksheets = [
  { trade: 'carpet', screen: 'carpet', label: 'Condition', option: 'very bad' },
  { trade: 'construction', screen: 'construction', label: 'Difficulty', option: 'very hard' },
  { trade: 'disinfecting', screen: 'disinfect', label: 'Density/Detail', option: 'high' },
  { trade: 'moving', screen: 'moving', label: 'Units/mo', option: '50+' },
  { trade: 'tile', screen: 'tile', label: 'Old Wax', option: 'hard' },
  { trade: 'window', screen: 'window', label: 'Accessibility', option: 'poor' },
] as const;

// The screen is listed apart from the trade because the two can differ: disinfecting opens
// `price.disinfect`.
for (const { trade, screen, label, option } of worksheets) {
  test(`a ${trade} bid keeps the price that was worked out for it`, async ({ phone, page }) => {
    const { pick, recalculate, save, prices } = pricing(phone);
    await phone.signIn();
    await openBid(phone, demoBids[trade], `price.${screen}`);
    // Read before the option is picked, so that the later comparison proves the option moved the
    // price. Otherwise the check after the reload would also pass if nothing had been
    // recalculated.
    const first = await prices.first().textContent();
    await pick(label, option);
    await recalculate();
    const shown = await prices.allTextContents();
    expect(shown[0]).not.toBe(first);
    await save();
    // The second save has no change to store, and it must not shift the prices either.
    await save();
    await page.reload();
    await expect(prices).toHaveText(shown);
  });
}

test('a failed save leaves a metric area as it was, and an unsaved price is asked about', async ({
  phone,
  page,
  site,
}) => {
  const { confirm, save, tapHeader, sentTo } = pricing(phone);
  await phone.signIn();
  await openMetricPrice(phone, demoBids.carpet, 'carpet');
  const area = page.getByLabel('M²').first();
  // 1236 sq ft × 0.0929 is 114.8 m², and it is the 1236 that has to reach the server below.
  await expect(area).toHaveValue('114.8');
  await page.getByRole('button', { name: 'Show Work' }).first().click();
  await page.getByLabel('Your price ($)').first().fill('500');

  await tapHeader('Back');
  // "Go Back" closes the question and stays on the price, so the 500 is still there to be saved.
  await page.getByRole('dialog').getByRole('button', { name: 'Go Back' }).click();

  // With `times: 1` only the first save fails, and the retry below gets through.
  await site.server.add({ address: 'updateWorktype', effect: 'fail', times: 1 });
  await tapHeader('Save');
  await confirm('could not be saved');
  await expect(area).toHaveValue('114.8');
  await save();
  // Holds the failed attempt first and the retry second. If the failure had left the area
  // converted, the retry would send another `sqft` than the first.
  const lines = (await sentTo('updateWorktype')).map((body) => (body as { worktype: object[] }).worktype[0]);
  expect(lines[1]).toMatchObject({ userPriceVisit: '500', sqft: '1236' });
  expect(lines[1]).toEqual(lines[0]);
});

test('a price saved without a signal is there when the bid is opened again, and is sent later', async ({
  phone,
  page,
}) => {
  const { pick, tapHeader, prices, sentTo } = pricing(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'price.carpet');
  // The price must have loaded before the signal goes, as it cannot be fetched afterwards.
  await expect(prices.first()).toBeVisible();
  await phone.loseSignal();
  await pick('Wage', '20.00');
  await tapHeader('Save');
  await expect(page.getByText('will be sent later')).toBeVisible();
  const shown = await prices.allTextContents();

  await bidTab(phone, 'Info').click();
  // Waiting for the other tab's address makes sure that the price screen was really left before it
  // is opened again.
  await expect(page).toHaveURL(/bid\/info$/);
  await bidTab(phone, 'Price').click();
  await expect(prices).toHaveText(shown);
  await expect(page.getByRole('button', { name: 'Wage: 20.00' })).toBeVisible();
  await phone.findSignal();
  // Sending starts some time after the signal returns, hence the poll. Once the wage has arrived,
  // the check that no lines were sent means something.
  await expect.poll(() => sentTo('updateWage')).toMatchObject([{ wage: '20.00', report_id: '504' }]);
  // A colleague may have changed the lines meanwhile.
  expect(await sentTo('updateWorktype')).toEqual([]);
});

test('a price follows the rooms that were measured without a signal', async ({ phone, page }) => {
  const { tap, fill, pick, tapHeader, save } = pricing(phone);
  const area = page.getByLabel('Sq Ft').first();
  const notice = page.getByText('count here after the next sync');
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'price.carpet');
  await expect(area).toHaveValue('1236.0');
  await bidTab(phone, 'Areas').click();
  await tap(/ 300 sq ft$/);
  await tap('Add');
  await fill({ Description: 'Annex', 'Sq Ft': '1000' });
  // The room is filled in with a signal but saved without one, so it has to wait on the phone.
  await phone.loseSignal();
  await tapHeader('Save');
  await expect(page.getByText('Annex')).toBeVisible();
  await tapHeader('Back');

  await bidTab(phone, 'Price').click();
  await expect(notice).toBeVisible();
  await pick('Condition', 'very bad');
  await save();
  await phone.untilSynced(() => phone.findSignal());
  // 1236 + 1000 sq ft of the annex. The price was saved while the annex was still waiting, and
  // that must not pin the area to 1236.
  await expect(area).toHaveValue('2236.0');
  await expect(notice).toBeHidden();
  await save();
  await page.reload();
  await expect(area).toHaveValue('2236.0');
});

test('a price of the user’s own is saved as typed, and the price that follows from it changes nothing', async ({
  phone,
  page,
}) => {
  const { save, sentTo } = pricing(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'price.carpet');
  await page.getByRole('button', { name: 'Show Work' }).first().click();
  const perFoot = page.getByLabel('Your price/Sq Ft').first();
  const perVisit = page.getByLabel('Your price ($)').first();
  await perVisit.fill('500');
  await save();
  // In cents: 500 / 1236 is 0.4045 a square foot.
  await expect(perFoot).toHaveValue('40.45');
  // Passing through both inputs without typing must not recalculate: 40.45 cents × 1236 is 499.96,
  // which would replace the 500 that was typed.
  await perFoot.focus();
  await perVisit.focus();
  await expect(perVisit).toHaveValue('500');

  // The decimal comma counts as a point. The price is rounded to 50.1, and 0.501 × 1236 = 619.24
  // gives the 619 per visit.
  await perFoot.fill('50,12');
  // iPhones leave the focus in the input, which rounds its price only when it loses it.
  await page.locator('#mainMenuMobile').getByRole('button', { name: 'Save' }).dispatchEvent('click');
  await page.goBack();
  await expect(page.locator('.saveModal')).toBeVisible();
  await expect(perVisit).toHaveValue('619');
  const lines = (await sentTo('updateWorktype')).map((body) => (body as { worktype: object[] }).worktype[0]);
  expect(lines).toMatchObject([
    { userPriceSqft: '40.45', userPriceVisit: '500' },
    { userPriceSqft: '50.1', userPriceVisit: '619' },
  ]);
});

test('a long wording is shown whole, even if "Decision" opens before the price is there', async ({
  phone,
  page,
  site,
}) => {
  const { save, tap } = pricing(phone);
  const wording = page.getByLabel('Description');
  // The part of the text that can only be reached by scrolling; 0 means that the box is as high as
  // its wording.
  const hiddenHeight = () => wording.evaluate((area) => area.scrollHeight - area.clientHeight);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'price.carpet');
  await tap('Decision');
  await wording.fill('Halls\nStairs\nOffices\nKitchen\nLobby');
  await save();

  // Planted before the reload, so that "Decision" can be opened while the currency is still on its
  // way.
  await site.server.add({ address: 'getCurrencyForUser', delay: 2000 });
  await page.reload();
  await tap('Decision');
  await expect(wording).toHaveValue(/Lobby$/);
  await expect.poll(hiddenHeight).toBe(0);

  // One line of 240 characters without a break: the height has to follow the wrapping at the
  // narrower width, not the number of line breaks.
  await wording.fill('Complete cleaning of all carpets with hot water '.repeat(5));
  await page.setViewportSize({ width: 320, height: 844 });
  await expect.poll(hiddenHeight).toBe(0);
});
