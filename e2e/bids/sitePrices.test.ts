/*
 * Covers two prices that depend on where a bid is stored: the windows of a construction bid and
 * the wage of a disinfecting bid. The first test breaks the saving of the windows in several ways,
 * then asks the server directly how many rows there are. The second moves between two bids and
 * watches the wage on the screen together with the `bidWage` that the phone keeps.
 */
import { expect, test } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { infoTab } from './support/infoTab.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { openMetricPrice, pricing } from './support/pricing.ts';

test('the windows of a construction bid are stored once, whatever goes wrong at their first save', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, pick, tapHeader, confirm, save, sentTo } = pricing(phone);
  const windowPrices = page.locator('sv-window-section sv-price-range output');
  await phone.signIn();
  await openMetricPrice(phone, { trade: 'Construction', id: '518' }, 'construction');
  await fill({ 'M²': '100' });
  await tap('Window Cleaning');
  await pick('Glass Condition', 'average');
  await pick('Accessibility', 'average');
  await fill({ '1st': '10' });
  await tap('Next');
  await fill({ '5th': '20' });

  await phone.loseSignal();
  await tapHeader('Save');
  await confirm('windows can only be saved with a connection');
  await phone.untilSynced(() => phone.findSignal());
  // The windows were refused without a signal, but the bid's own line was kept and is sent once
  // after the sync.
  expect(await sentTo('updateWorktype')).toHaveLength(1);
  // Breaks the first save halfway, at the request for the panes, so the repeated save meets what
  // the first one may have left.
  await site.server.add({ address: 'updateCleaningFloorPanes', effect: 'cut', times: 1 });
  await tapHeader('Save');
  await confirm('could not be saved');
  await save();
  // A change after a successful save has to update the same windows instead of adding new ones.
  await fill({ '6th': '1' });
  await save();
  await expect(windowPrices.last()).toHaveText(/\$\d+ to \$\d+/);
  const shown = await windowPrices.allTextContents();

  await page.reload();
  await tap('Window Cleaning');
  await expect(windowPrices).toHaveText(shown);
  await expect(page.getByLabel('M²')).toHaveValue('100.00');
  const { ask } = infoTab(phone);
  const blocks = (await ask('/Construction/Window_Cleaning/getWindowCleaningData', {
    report_id: '518',
  })) as { id: string }[];
  // One block only, despite the repeated saves, with 10 + 20 + 1 = 31 panes.
  expect(blocks).toMatchObject([{ paneTotal: '31', firstFloorPanes: '10' }]);
  const floors = (await ask('/Construction/Window_Cleaning_Floor/getWindowCleaningFloorData', {
    window_cleaning_id: blocks[0].id,
  })) as { panes: string }[];
  // Floors without panes have rows as well and are filtered out here. The 20 rows expected next
  // would be more if a save had stored the floors again.
  expect(floors.map(({ panes }) => Number(panes)).filter(Boolean)).toEqual([10, 20, 1]);
  expect(floors).toHaveLength(20);
});

test('a disinfecting bid has its own wage, whichever bid was open before it', async ({ phone, page }) => {
  const { pick, save } = pricing(phone);
  const wage = page.getByRole('button', { name: /^Wage:/ });
  await phone.signIn();
  await openBid(phone, demoBids.disinfecting, 'price.disinfect');
  await expect(wage).toHaveText('21.50');
  await pick('Wage', '25.00');
  await save();
  expect(await stored(phone, 'bidWage')).toBe('25.00');

  await openBid(phone, { trade: 'Disinfecting', id: '519' }, 'price.disinfect');
  await expect(wage).toHaveText('18.00');
  // Opening another bid has to clear the kept wage, or the 25.00 of the first bid would show up in
  // this one.
  expect(await stored(phone, 'bidWage')).toBeNull();
  await openBid(phone, demoBids.disinfecting, 'price.disinfect');
  // The first bid's wage was stored with the bid, so it returns although the phone's copy was
  // cleared.
  await expect(wage).toHaveText('25.00');
});
