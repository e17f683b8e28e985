/*
 * Drives the options screen of a janitorial bid through a loss of signal and back, once for edits
 * and once for what is still waiting. Both tests load their screens and choices online, wait until
 * the phone is idle and then cut the signal, so that the later steps work from what was fetched
 * before. The closing checks run after the signal has returned and compare the list with what the
 * server received.
 */
import { expect, test } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { options } from './support/options.ts';

test('changes made without a signal stay on show, and reach the server later', async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader, tapInDialog, sentTo, areas, row } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasOptionsJan');
  await tap('Restrooms');
  await tap(/^Spot clean walls/);
  await tapHeader('Cancel');
  await tapHeader('Back');
  await tapHeader('Change');
  await tap('Add');
  await pick('Area', 'Storage');
  await phone.untilIdle();
  await phone.loseSignal();

  await tapInDialog('Add');
  await expect(page.getByText('listed once they have been sent')).toBeVisible();
  await tap('Delete Hallways');
  await confirm('Delete Hallways?');
  // The seven are the areas left without Hallways. Storage, added offline, is not among them until
  // it has been sent, which makes eight at the end.
  await expect(areas).toHaveCount(7);
  await tapHeader('Done');
  await tap('Restrooms');
  await tap(/^Spot clean walls/);
  await fill({ Task: 'Wipe the stalls' });
  await pick('Frequency', 'Monthly');
  await tapHeader('Save');
  await tap('This Area Only');
  await tapHeader('Back');
  await tap('Restrooms');
  await expect(row('Wipe the stalls')).toContainText('Monthly');
  await tapHeader('Back');
  await expect(areas).toHaveCount(7);

  await phone.findSignal();
  await expect(areas.last()).toHaveText('Storage');
  await expect(areas).toHaveCount(8);
  expect(await sentTo('setTaskDesc')).toMatchObject([{ taskDesc: 'Wipe the stalls' }]);
});

test('an area says what waits for the sync, and offers no added task again', async ({ phone, page }) => {
  const { tap, pick, tapHeader, row, saved } = options(phone);
  const notice = page.locator('sv-options-view-jan .waiting');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasOptionsJan');
  await tap('Restrooms');
  await tap('Add');
  await pick('Task', 'Flush floor drains');
  await pick('Frequency', 'Monthly');
  await phone.untilIdle();
  await phone.loseSignal();

  await tapHeader('Add');
  await expect(notice).toHaveText('1 added task is listed after the next sync.');
  await tap('Add');
  await tap(/^Task:/);
  // An option count of zero would also hold for a list that never opened, so the list itself is
  // checked first.
  await expect(page.getByRole('listbox')).toBeAttached();
  await expect(page.getByRole('option', { name: 'Flush floor drains' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  await tapHeader('Cancel');
  await tap('Other');
  // Saved offline before the frequency changes. The change must not throw this difficulty away,
  // which is checked after leaving the area and coming back.
  await pick('Difficulty', 'Heavy');
  await saved();
  await pick('Frequency', '2 days/wk.');
  await expect(notice).toContainText('follow the new frequency');
  await tapHeader('Back');
  await tap('Restrooms');
  await tap('Other');
  await expect(page.getByRole('button', { name: 'Difficulty: Heavy' })).toBeVisible();
  await tap('Tasks');

  await phone.findSignal();
  // Exactly one row shows that the sync neither lost the added task nor added it twice.
  await expect(row('Flush floor drains')).toHaveCount(1);
  await expect(row('Empty waste baskets')).toContainText('2 days/wk.');
  await expect(notice).toHaveCount(0);
});
