/*
 * Checks the price worksheet of the demo's window bid against a save that fails once and against a
 * lost signal. Both tests change prices or panes on the screen, and then ask the server for the
 * stored rows, so a value that only looks right on the phone isn't enough. They share the bid but
 * no variables.
 */
import { expect, test } from '../support/app.ts';
import { infoTab } from './support/infoTab.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { openMetricPrice, pricing } from './support/pricing.ts';

const { id } = demoBids.window;

test('a window bid keeps its own prices and metric lengths over a failed save, and doubles no row', async ({
  phone,
  page,
  site,
}) => {
  const { tap, tapHeader, confirm, save } = pricing(phone);
  const { ask } = infoTab(phone);
  const length = page.getByLabel('Length (m)').first();
  const [paneRate, price] = ['Your price/pane ($)', 'Your price ($)'].map((label) =>
    page.getByLabel(label).first(),
  );
  await phone.signIn();
  // The metric unit has to be stored before the bid opens, because the length field is looked up
  // by its label in metres.
  await openMetricPrice(phone, demoBids.window, 'window');
  await tap('Gutter Cleaning');
  await length.fill('30.48');
  await tap('Show Work');
  await price.fill('150');
  // With a total typed in, the price per pane is derived and locked: 150 for 24 panes gives the
  // 6.25 expected below.
  await expect(paneRate).toBeDisabled();

  // Fails one request only, so the first "Save" reports an error and the next one gets through.
  await site.server.add({ address: 'updateGutterInfo', effect: 'fail', times: 1 });
  await tapHeader('Save');
  await confirm('could not be saved');
  await expect(length).toHaveValue('30.48');
  await expect(paneRate).toHaveValue('6.25');
  await save();
  // Saving again without a change would show up as extra rows in the counts below.
  await save();
  const gutters = await ask('/Window/Report_Proposal_Gutter/getGutterInfo', { reportId: id });
  // The server holds feet: 30.48 m / 0.3048 = 100. Matching an array also fixes its length, so a
  // third gutter row would fail here.
  expect(gutters).toMatchObject([{ gutter: '100' }, { gutter: '0' }]);
  expect(await ask('/Window/Report_Proposal_Floor/getProposalFloors', { bidId: id })).toHaveLength(6);

  await page.reload();
  await tap('Show Work');
  await expect(paneRate).toHaveValue('6.25');
  await tap('Gutter Cleaning');
  await expect(length).toHaveValue('30.48');
});

test('without a signal, a window price is saved and follows the panes that are counted after it', async ({
  phone,
  page,
}) => {
  const { tap, tapHeader, save, sentTo } = pricing(phone);
  const { ask } = infoTab(phone);
  const [standard, deposits] = ['Standard', 'HWD'].map((kind) =>
    page.getByLabel(kind, { exact: true }).first(),
  );
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panes');
  await expect(page.getByText('Street side')).toBeVisible();
  await bidTab(phone, 'Price').click();
  await expect(standard).toHaveValue('24');
  await phone.loseSignal();
  await deposits.fill('7');
  // Two saves without a signal, of which the later one, 30, replaces 40.
  for (const panes of ['40', '30']) {
    await standard.fill(panes);
    await save();
  }

  await bidTab(phone, 'Panes').click();
  await tap(/Street side/);
  await page.getByRole('textbox', { name: 'Panes' }).fill('25');
  await tapHeader('Save');
  await bidTab(phone, 'Price').click();
  // The count from the Panes tab wins over the 30 typed on the worksheet, while the deposits,
  // which weren't counted again, keep their 7.
  await expect(standard).toHaveValue('25');
  await expect(deposits).toHaveValue('7');

  await phone.findSignal();
  // Both offline saves are expected to arrive as one request. The floors are read after the phone
  // is idle, when the pane count has been sent too.
  await expect.poll(() => sentTo('updateProposalFloors')).toHaveLength(1);
  await phone.untilIdle();
  const floors = await ask('/Window/Report_Floor/getFloors', { reportId: id });
  expect(floors).toMatchObject([{ standard: null, hwd: '7' }, { standard: '16' }]);
});
