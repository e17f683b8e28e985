/*
 * Tests how a bid's floor space is measured, by express entry for many areas at once and by the
 * form for single rooms. Express entry takes shares of a total, or the footage of each layout in a
 * moving bid, and sends rooms from which the areas screen then shows its sums. The tests break
 * this chain at several points, with refused requests, a lost reply or no signal, and check that
 * no room is counted twice, lost or brought back.
 */
import { offlineTextConst } from '../../src/wiring/offlineTextConst.ts';
import { expect, test } from '../support/app.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';

const northClinic = { trade: 'Janitorial', id: '502' } as const;

test('express entry doubles no room, however often Enter is needed', async ({ phone, page, site }) => {
  const { tap, fill, pick, confirm, tapHeader, total, sentTo } = measuring(phone);
  await phone.signIn();
  await openBid(phone, northClinic, 'areas');
  await tap('Express');
  // 60 and 30 make 90 percent, so Enter is refused. The 10 for Hallways further down completes the
  // hundred.
  await fill({ 'Waiting Room, percent': '60', 'Restrooms, percent': '30' });
  await tapHeader('Enter');
  await confirm('Must equal 100%');

  await pick('Area to add', 'Storage');
  await tap('Add');
  await tap('Change Storage');
  // The tag in the name must be shown as typed, on the button and in the question before deletion
  // alike.
  await fill({ 'New name': '<i>Attic</i>' });
  await tapHeader('Save');
  await expect(page.getByText('(originally Storage)')).toBeVisible();
  await tap('Change <i>Attic</i>');
  await tap('Delete');
  await confirm('Delete <i>Attic</i>?');

  await fill({ 'Hallways, percent': '10' });
  await pick('Hallways, floor type', 'all wood');
  await page.getByLabel('Total').fill('1000');
  // The four surfaces add up to the 1000 entered. Hallways takes 10 percent of it, 100 sq ft, all
  // in wood.
  await expect(page.locator('sv-surface-totals dd')).toHaveText(['450', '150', '300', '100']);

  // Three faults await the first two tries: one room is refused, the reply for another is cut off,
  // and the count of items fails once the rooms are through. The third Enter meets none of them.
  await site.server.add({
    address: 'addRoomToArea',
    bodyHas: '"hardwax"',
    effect: 'fail',
    status: 400,
    times: 1,
  });
  await site.server.add({ address: 'addRoomToArea', bodyHas: '"wood"', effect: 'cut', times: 1 });
  await site.server.add({ address: 'calculateItemCounts', effect: 'fail', times: 1 });
  await tapHeader('Enter');
  await confirm('Failed to Process Express, Please try again later');
  // The room may have reached the server although its reply was lost, so its entry is locked
  // against changes that would no longer match it.
  await expect(page.getByLabel('Hallways, percent')).toBeDisabled();
  // After a lost reply nothing more was sent.
  await expect(page.getByLabel('Restrooms, percent')).toBeEnabled();
  await tapHeader('Enter');
  await confirm('Failed to Process Express Items');
  await tapHeader('Enter');

  await expect(page.getByText('Measurements Loaded')).toBeVisible();
  // A room stored twice by the repeated Enter would push this beyond the 1000 that was entered.
  await expect(total).toHaveText('Total 1000 sq ft');
  await expect(page.locator('sv-surface-totals dd')).toHaveText(['450', '150', '300', '100']);
  expect(await sentTo('addRoomToArea')).toHaveLength(6);
  await tapHeader('Back');
  await expect(page).toHaveURL(/member\/home/);
});

// Makes one test for each trade, so a failure names the trade and doesn't stop the others.
for (const trade of ['carpet', 'disinfecting', 'maid', 'moving', 'construction', 'tile'] as const) {
  test(`a ${trade} bid is measured anew, by express and on the form`, async ({ phone, page }) => {
    const { tap, fill, confirm, tapHeader, rooms } = measuring(phone);
    const hasLayouts = trade === 'moving';
    await phone.signIn();
    await openBid(phone, demoBids[trade], 'areas');
    await tap('Go to');
    await tap(/re-enter/i);
    await confirm('Remove ALL measurements');
    await tap('Express');

    const entries = page.locator('sv-express-row input');
    await expect(entries.first()).toBeVisible();
    // The number of entries differs between trades, so it is read first and serves as the measure
    // for adding and deleting one.
    const count = await entries.count();
    await tap(/^Area to add/);
    await page.getByRole('option').first().click();
    await tap('Add');
    await expect(entries).toHaveCount(count + 1);
    await page
      .getByRole('button', { name: /^Change / })
      .last()
      .click();
    await tap('Delete');
    await confirm('Delete');
    await expect(entries).toHaveCount(count);

    // Layouts take their own footage, with no total to share, so each gets 1200. Elsewhere the
    // first area receives 100 percent of 1200. Either way the first area shows 1200 sq ft.
    if (hasLayouts) for (const entry of await entries.all()) await entry.fill('1200');
    else {
      await page.getByLabel('Total').fill('1200');
      await entries.first().fill('100');
    }
    await tapHeader('Enter');
    const firstArea = page.locator('sv-areas li').first();
    await expect(firstArea).toContainText('1200 sq ft');

    await tap('Go to');
    await tap(/^form$/i);
    await tap(hasLayouts ? /^Layout:/ : /^Area:/);
    // The first choice on the form is the area that stands first in the list, which is where the
    // new room is looked for below.
    await page.getByRole('option').first().click();
    await fill({ Description: 'Closet', Length: '5', Width: '4' });
    await page.getByRole('radio', { name: 'wood' }).check();
    await tap('Enter');
    // 5 by 4 adds 20 sq ft to the 1200 from express entry. Widening the room to 6 later makes it
    // 30, hence 1230.
    await expect(page.locator('sv-form-totals .area')).toContainText('1,220');
    await tapHeader('Back');

    await firstArea.click();
    await rooms.filter({ hasText: 'Closet' }).click();
    await fill({ Width: '6' });
    await tapHeader('Save');
    await expect(page.locator('sv-rooms sv-big-figure')).toHaveText('Total 1230.0 sq ft');
  });
}

test('express entry without a signal is sent once, and not offered again', async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader, total, sentTo } = measuring(phone);
  const notice = page.getByText('Your latest changes count here');
  await phone.signIn();
  await openBid(phone, northClinic, 'areas');
  await tap('Express');
  await fill({ 'Waiting Room, percent': '100' });
  await page.getByLabel('Total').fill('800');
  await phone.loseSignal();
  await pick('Area to add', 'Storage');
  await tap('Add');
  // A new area can't be added offline. The attempt must not be queued either, as the last check
  // finds no such request after the sync.
  await confirm(offlineTextConst);
  await tapHeader('Enter');
  await expect(notice).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The rooms are sent while another tab is on show, so the cached footage stays 0.
  await bidTab(phone, 'Info').click();
  await expect(page.locator('sv-areas')).toHaveCount(0);
  await phone.findSignal();
  // The count comes after the rooms, so waiting for it, and then for the cache to be dropped,
  // shows that the sending is complete.
  await expect.poll(() => sentTo('calculateItemCounts')).toHaveLength(1);
  await expect.poll(() => sentTo('invalidateCacheFromAngular')).toMatchObject([{ bidId: northClinic.id }]);
  await phone.untilIdle();
  // The signal goes again before the areas are opened, so the tab can't fetch the new footage. It
  // must show the notice and not ask for measurements again because of the cached 0.
  await phone.loseSignal();
  await bidTab(phone, 'Areas').click();
  await expect(notice).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await phone.findSignal();
  await expect(total).toHaveText('Total 800 sq ft');
  expect(await sentTo('addArea_toExpress')).toEqual([]);
});

test('rooms that were removed stay away without a signal', async ({ phone, page }) => {
  const { tap, confirm, tapHeader, rooms } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'areas');
  await tap(/^Hallways/);
  // The room is seen once with a signal, so the phone could have kept it. After the removal that
  // earlier answer must not reappear offline.
  await expect(rooms).toHaveCount(1);
  await tapHeader('Back');
  await tap('Go to');
  await tap(/re-enter/i);
  await confirm('Remove ALL measurements');
  await tap('Cancel');
  await phone.untilIdle();

  await phone.loseSignal();
  await tap(/^Hallways/);
  await expect(page.getByText('No rooms measured yet')).toBeVisible();
});
