/*
 * Tests the pricing of maid and moving bids, where several services or layouts are priced side by
 * side. The first test follows an edit from one rhythm to the others and through a failed save;
 * the second mixes price changes with a new name while there is no signal. In both, the prices on
 * show before the reload are compared with those after it, so the figures themselves need not be
 * known here.
 */
import { expect, test } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { openMetricPrice, pricing } from './support/pricing.ts';

test('all rhythms of a maid service follow the first, which keeps its area and counts', async ({
  phone,
  page,
  site,
}) => {
  const { confirm, pick, recalculate, save, tapHeader, sentTo, prices } = pricing(phone);
  const card = (name: string) => page.getByRole('group', { name, exact: true });
  const pets = page.getByRole('button', { name: 'Number of Pets' }).first();
  await phone.signIn();
  await openMetricPrice(phone, demoBids.maid, 'maid');
  const area = card('Maid - Weekly').getByLabel('M²');
  await expect(area).toHaveValue('121');
  await card('Maid - Weekly').getByLabel('Pets', { exact: true }).check();
  await pick('Number of Pets', '3');
  // Picked on the weekly card, the number has to appear on the bi-weekly one too.
  await expect(card('Maid - Bi-Weekly')).toContainText(/Pets\s*3/);
  await recalculate();
  const shown = await prices.allTextContents();

  await site.server.add({ address: 'updateWorktype', effect: 'fail', times: 1 });
  await tapHeader('Save');
  await confirm('could not be saved');
  await save();
  const [failed, saved] = await sentTo('updateWorktype');
  // The repeated save must send exactly what the failed one did, so the failure may not have
  // altered the values.
  expect(saved).toEqual(failed);
  await page.reload();
  await expect(prices).toHaveText(shown);
  await expect(area).toHaveValue('121');
  await expect(pets).toHaveText('3');
});

test('a price and a new name of a layout, saved without a signal, leave each other alone', async ({
  phone,
  page,
}) => {
  const { pick, save, prices, tap, tapHeader } = pricing(phone);
  const renamed = page.getByRole('group', { name: 'Garden flat' });
  await phone.signIn();
  await openBid(phone, demoBids.moving, 'areasOptionsJan');
  // Visits the layouts while there is a signal, as they are opened again offline to rename one.
  await expect(page.getByText('1 Bed / 1 Bath')).toBeVisible();
  await openBid(phone, demoBids.moving, 'price.moving');
  await pick('Difficulty', 'very hard');
  await phone.untilIdle();
  await phone.loseSignal();
  await save();
  const shown = await prices.allTextContents();

  await openBid(phone, demoBids.moving, 'areasOptionsJan');
  await tapHeader('Change');
  await tap('Rename 1 Bed / 1 Bath');
  await page.getByRole('dialog').getByRole('textbox').fill('Garden flat');
  await page.keyboard.press('Enter');
  await tapHeader('Done');
  await openBid(phone, demoBids.moving, 'price.moving');
  // The card already bears the new name and still has the price saved before it.
  await expect(renamed.locator(prices)).toHaveText(shown[0]);
  await pick('Difficulty', 'hard');
  await save();
  const last = await prices.allTextContents();
  // Guards the final check: had the second difficulty left the prices as they were, losing that
  // save would go unnoticed.
  expect(last).not.toEqual(shown);

  await phone.untilSynced(() => phone.findSignal());
  await page.reload();
  await expect(prices).toHaveText(last);
  await expect(renamed).toBeVisible();
});
