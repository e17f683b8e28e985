/*
 * Follows window panes from entry to the totals on the bid's tab, through the express form, single
 * lines and the plus-minus form. The totals are compared by type before and after each change, so
 * a line that is lost or saved twice shows as a wrong number. Requests are failed, cut or held
 * back to reach the moments in between, when the phone can't know what the server has. Two demo
 * bids serve as starting points, one with counts and one without.
 */
import type { Page } from '@playwright/test';
import { offlineTextConst } from '../../src/wiring/offlineTextConst.ts';
import { expect, test } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';

/**
 * A bid without any counts: its totals are just what a test enters, and the chooser for the way of
 * counting opens by itself.
 */
const uncounted = { trade: 'Window', id: '514' } as const;

/** Standard, sliding, French, screens, grids, HWD. */
const expectTotals = (page: Page, ...totals: number[]) =>
  expect(page.locator('sv-panes sv-pane-totals dd')).toHaveText(totals.map(String));

const counter = (page: Page, type: string) => page.getByRole('group', { name: type });

test('express panes double no line after a partial failure', async ({ phone, page, site }) => {
  const { tap, fill, confirm, tapHeader } = measuring(phone);
  await phone.signIn();
  await openBid(phone, uncounted, 'panes');
  await tap('Express');
  await fill({
    '1st Floor, Standard, Panes': '4',
    '1st Floor, French Pane, HWD': '2',
    '2nd Floor, Sliding Door, Panes': '5',
    '2nd Floor, Sliding Door, Screens': '3',
  });
  // Three lines are sent and two go wrong: the French one is refused, while the sliding one loses
  // its connection, so the phone can't tell whether it was saved.
  const failing = { address: 'savePaneCount', times: 1 };
  await site.server.add({ ...failing, bodyHas: 'French', effect: 'fail', status: 400 });
  await site.server.add({ ...failing, bodyHas: 'Sliding', effect: 'cut' });
  await tapHeader('Enter');
  await confirm('Not all counts could be saved');
  // The standard line was saved and is locked, so the second Enter can't send it again.
  await expect(page.getByLabel('1st Floor, Standard, Panes')).toBeDisabled();
  await tapHeader('Enter');

  await expect(page.getByText('Counts Loaded')).toBeVisible({ timeout: 15_000 });
  // With the sliding line doubled, this would read 10 sliding panes and 6 screens instead of 5 and
  // 3.
  await expectTotals(page, 4, 5, 0, 3, 0, 2);
  // A count that was never entered shows as dashes, not as 0.
  await expect(page.getByRole('button', { name: /^Standard/ })).toContainText('panes 4 screens --');
});

test('lines are added, moved and deleted, and all are removed to start anew', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, pick, confirm, tapHeader } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panes');
  await expectTotals(page, 40, 4, 12, 26, 6, 4);

  await tap('1st Floor Add');
  await tapHeader('Enter');
  await confirm('Enter pane or item count');
  // An item count alone is enough; the next refusal is about the type only.
  await fill({ HWD: '2', Description: 'Skylight' });
  await tapHeader('Enter');
  await confirm('Select Window Type');
  await pick('Type', 'French pane');
  await site.server.add({ address: 'savePaneCount', effect: 'cut', times: 1 });
  await tapHeader('Enter');
  await confirm('could not be saved');
  await expect(page.getByText('may have been saved')).toBeVisible();
  await tapHeader('Enter');
  // HWD rises from 4 to 6. Had the first Enter and the second both made a line, it would be 8.
  await expectTotals(page, 40, 4, 12, 26, 6, 6);

  await tap(/Skylight/);
  await pick('Floor', '2nd');
  await tapHeader('Save');
  await expect(page.getByRole('region', { name: '2nd Floor' })).toContainText('Skylight');
  await tap(/Patio/);
  await tap('Delete');
  await confirm('Delete Line?');
  // The patio line held 4 sliding panes and 2 screens, so these totals fall from 4 to 0 and from
  // 26 to 24. The others stay.
  await expectTotals(page, 40, 0, 12, 24, 6, 6);

  await tap('Go to');
  await tap(/re-enter/i);
  await confirm('Remove ALL pane counts?');
  await expect(page.getByText('Enter Pane Counts')).toBeVisible();
  await tap('Cancel');
  await expectTotals(page, 0, 0, 0, 0, 0, 0);
  await tapHeader('Back');
  await expect(page).toHaveURL(/member\/home/);
});

test('the plus-minus form makes its lines once, and keeps floor and counts over the notes', async ({
  phone,
  page,
  site,
}) => {
  const { tap, pick, tapHeader } = measuring(phone);
  await phone.signIn();
  await openBid(phone, uncounted, 'panes');
  // Lets the first line through and fails the second, so that the form is left with only part of
  // its lines.
  await site.server.add({ address: 'savePaneCount', from: 2, times: 1, effect: 'fail', status: 400 });
  await tap('Manual');
  await tap('Try again');
  await pick('Floor', '2nd Floor');
  const sliding = counter(page, 'Sliding Door');
  // Fewer on a count of 0 must leave it at 0, as the outputs below confirm.
  for (const name of ['More: Panes', 'More: Panes', 'More: Screens', 'Fewer: Grids']) {
    await sliding.getByRole('button', { name }).click();
  }

  await tap('Notes');
  await page.getByRole('textbox', { name: 'Notes' }).fill('Bring the long ladder');
  await tapHeader('Save');
  // The form was left for the notes and must come back with the second floor's counts: 2 panes and
  // 1 screen.
  await expect(sliding.locator('output')).toHaveText(['2', '1', '0', '0']);
  await tap('Notes');
  await expect(page.getByText('Bring the long ladder')).toBeVisible();
  await tapHeader('Cancel');
  await expect(sliding).toBeVisible();
  await tapHeader('Back');
  await expectTotals(page, 0, 2, 0, 1, 0, 0);
  // Trying again made only the lines that were lacking. Lines made twice would raise the number
  // above six.
  await expect(page.locator('sv-panes .line')).toHaveCount(6);
});

test('panes counted without a signal show at once, and reach the server later', async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panes');
  await expectTotals(page, 40, 4, 12, 26, 6, 4);
  await phone.loseSignal();

  await tap('Go to');
  await tap(/^form/i);
  await counter(page, 'Standard').getByRole('button', { name: 'More: Panes' }).click();
  await counter(page, 'Standard').getByRole('button', { name: 'More: Panes' }).click();
  await tapHeader('Back');
  await tap('2nd Floor Add');
  await pick('Type', 'Sliding door');
  await fill({ Panes: '3', Description: 'Balcony' });
  await tapHeader('Enter');
  // Two taps bring standard from 40 to 42, and the balcony line brings sliding from 4 to 7, all
  // before the server knows of them.
  await expectTotals(page, 42, 7, 12, 26, 6, 4);
  const added = page.getByRole('button', { name: /Balcony/ });
  // A line made offline can't be opened until the server has it; it becomes enabled once the
  // signal is back.
  await expect(added).toBeDisabled();
  // Sent later, the removal could take this line too.
  await tap('Go to');
  await tap(/re-enter/i);
  await confirm('Remove ALL pane counts?');
  // The removal is refused even after it was confirmed. The text is imported from the app, so the
  // test follows its wording.
  await confirm(offlineTextConst);

  await phone.findSignal();
  await expect(added).toBeEnabled();
  await page.reload();
  await expectTotals(page, 42, 7, 12, 26, 6, 4);
});

test('a tap that is ignored or fails says so, and leaves the stored count', async ({ phone, page, site }) => {
  const { confirm } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panesForm');
  const standard = counter(page, 'Standard');
  const more = standard.getByRole('button', { name: 'More: Panes' });
  const count = standard.locator('output').first();
  let release!: () => void;
  // The promise runs its function at once, so release is set before anything can call it.
  const released = new Promise<void>((resolve) => (release = resolve));
  // Holds each count request until release, which keeps the first tap pending while the second is
  // made.
  await page.context().route('**/saveCount*', (route) => released.then(() => route.continue()));
  await site.server.add({ address: 'saveCount', effect: 'fail', status: 400, times: 1 });

  await more.click();
  // A plain click would wait until the button can be used. The bare event reaches it at any time,
  // as a hasty tap might.
  await more.dispatchEvent('click');
  await expect(standard).toContainText('Not counted');
  // The first tap shows at once, 24 + 1, and the second is not added. When the save fails, the
  // count goes back to 24.
  await expect(count).toHaveText('25');
  release();
  await confirm('The count could not be saved');
  await expect(count).toHaveText('24');
  await more.click();
  await expect(count).toHaveText('25');
  await expect(standard).not.toContainText('Not counted');
});

test('the chooser opens once, though a sync reloads the tab beneath it', async ({ phone, page }) => {
  const { tap, tapHeader } = measuring(phone);
  const chooser = page.getByText('Enter Pane Counts');
  await phone.signIn();
  await openBid(phone, uncounted, 'panes');
  await expect(chooser).toBeVisible();
  await phone.loseSignal();
  await tap('Manual');
  await expect(counter(page, 'Standard')).toBeVisible();
  await tapHeader('Back');
  await expect(chooser).toBeVisible();

  await phone.findSignal();
  // Lines made offline are disabled until they are synced, so six enabled ones mean that the sync
  // has reached the tab.
  await expect(page.locator('sv-panes .line:enabled')).toHaveCount(6);
  await phone.untilIdle();
  // Checked only when the phone is idle, since a second chooser could otherwise still open after
  // the check.
  await expect(chooser).toHaveCount(1);
});
