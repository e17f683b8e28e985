/*
 * Measures bids in two ways, through the list of areas with their rooms and through the form that
 * takes entries area by area. The `measuring` helpers type and save, and the tests follow the
 * numbers from the input to the room, the area's total and the bid's total. Several tests cut the
 * signal after the needed data is on the screen, then check that the phone's own figures are right
 * and that they agree with the server's after the sync. A second client plays a colleague who
 * changes the same rooms meanwhile.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';

test('rooms and stairwells are added, changed and deleted', async ({ phone, page, site }) => {
  const { tap, fill, pick, confirm, tapHeader, total, rooms, sentTo } = measuring(phone);
  await phone.signIn();
  // Planted before the bid is opened, so that the first load of the areas fails and "Try again"
  // has something to do.
  await site.server.add({ address: 'getFootage_forArea', effect: 'fail', times: 1 });
  await openBid(phone, demoBids.janitorial, 'areas');
  await tap('Try again');
  await expect(total).toHaveText('Total 2500 sq ft');

  await tap('Hallways 300 sq ft');
  await tap('Add');
  await tapHeader('Save');
  // Saving the empty form is refused with a message, and the form stays open to be filled in.
  await confirm('Enter Measurements');
  // 3 × 10 × 12.5 = 375 sq ft, shown before anything is saved.
  await fill({ Description: 'Side hall', Qty: '3', Length: '10', Width: '12.5' });
  await pick('Floor', 'non-wax');
  await expect(page.locator('output')).toHaveText('375.0');
  await site.server.add({ address: 'saveRoom', effect: 'cut', times: 1 });
  await tapHeader('Save');
  await confirm('could not be saved');
  await tapHeader('Save');
  // The side hall was saved twice, once with a broken answer, but may be listed only once. A list
  // given to `toHaveText` must also match in length.
  await expect(rooms).toHaveText([
    /Main hall/,
    /Side hall.*non-waxable.*average.*Qty 3.*10\.0 x 12\.5.*375\.0/,
  ]);
  // 300 of the main hall + 375 of the side hall.
  await expect(total).toHaveText('Total 675.0 sq ft');
  await expect
    .poll(() => sentTo('invalidateCacheFromAngular'))
    .toMatchObject([{ tables: ['user_roomstoarea', 'user_stairwells'] }]);

  await tap(/^Main hall/);
  await tap('Delete');
  await confirm('Delete Room?');
  // 675 − 300: the total follows the deletion.
  await expect(total).toHaveText('Total 375.0 sq ft');
  await tapHeader('Back');

  await tap('Stairwells 4 flights');
  await tap(/^Back stairs/);
  await fill({ Stories: '5' });
  await tapHeader('Save');
  // 8 flights are 2 for each of the 4 steps between 5 stories.
  await expect(rooms).toHaveText([/Stories 5.*Flights 8/]);
  await tapHeader('Back');
  await expect(page.getByRole('button', { name: 'Stairwells 8 flights' })).toBeVisible();
  // 2500 − 300 + 375. The flights are counted on their own and add no square feet.
  await expect(total).toHaveText('Total 2575 sq ft');
});

test('the form takes rooms, stairwells and notes, area by area', async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader, rooms, sentTo } = measuring(phone);
  // Two figures: first the whole bid, then the area that is picked.
  const totals = page.locator('sv-form-totals b');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasForm');
  await tap('Enter');
  await confirm('Select Area');

  await pick('Area', 'Hallways');
  await fill({ Qty: '2', Length: '10', Width: '12' });
  await expect(page.getByText('Total Sq Ft 240')).toBeVisible();
  await tap('Enter');
  await confirm('Select Floor Type');
  // Functions, so that each way out is tried only when its turn comes. All of them must ask first,
  // and "Go Back" must keep the half-filled room, which is entered after the loop.
  for (const leave of [
    () => tapHeader('Back'),
    () => tapHeader('Add'),
    () => tapHeader('List'),
    () => pick('Area', 'Restrooms'),
  ]) {
    await leave();
    await tap('Go Back');
  }
  await page.getByRole('radio', { name: 'wax', exact: true }).check();
  await tap('Enter');
  // 2 × 10 × 12 = 240 is added to both: 2500 to 2740 and 300 to 540.
  await expect(totals).toHaveText(['2,740', '540']);
  await expect(page.getByLabel('Length')).toHaveValue('');
  // The floor is cleared with the measurements, so the next room cannot take over the floor of the
  // last one unnoticed.
  await expect(page.getByRole('radio', { name: 'wax', exact: true })).not.toBeChecked();

  await tapHeader('List');
  await rooms.last().click();
  // An empty quantity counts as 1. 12.3 × 4.1 = 50.43, which the input shows as 50.4.
  await fill({ Qty: '', Length: '12.3', Width: '4.1' });
  await expect(page.getByLabel('Sq Ft')).toHaveValue('50.4');
  // Merely entering the input must not swap the exact 50.43 for the rounded figure it shows; the
  // request below carries 50.43.
  await page.getByLabel('Sq Ft').focus();
  await tapHeader('Save');
  // The room shrinks from 240 to 50.43: 2740 becomes 2550 and 540 becomes 350, both rounded for
  // display.
  await expect(totals).toHaveText(['2,550', '350']);
  expect(await sentTo('saveRoom')).toMatchObject([{ roomInfo: { qty: 1, length: '12.3', sqft: 50.43 } }]);

  await tapHeader('Add');
  await pick('Area', 'Stairwells');
  await fill({ Stairwells: '1', Stories: '4' });
  await page.getByRole('radio', { name: 'wood' }).check();
  await tap('Enter');
  // For stairwells the second figure counts flights: the 4 there were, plus 3 between the 4
  // stories of the new one. The square feet stay as they are.
  await expect(totals).toHaveText(['2,550', '7']);
  expect(await sentTo('saveStairs')).toMatchObject([{ stairInfo: { areaid: '13', frequencyid: 5 } }]);

  await tap('Notes');
  await page.getByLabel('Notes').fill('Dogs in the yard');
  await tapHeader('Save');
  // Both totals are back once the notes have closed, so the reload does not cut off the save.
  await expect(totals).toHaveCount(2);
  await page.reload();
  await tap('Notes');
  await expect(page.getByLabel('Notes')).toHaveText('Dogs in the yard');
});

test('items are counted on the form, and those counted to 0 go', async ({ phone, page }) => {
  const { tap, pick, tapHeader, sentTo } = measuring(phone);
  const items = page.locator('sv-form-items li');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasForm');
  await pick('Area', 'Restrooms');
  await expect(page.getByText('Total Count RESTROOMS')).toBeVisible();
  // `count()` does not wait, so the first item must be there before the items are counted.
  await expect(items.first()).toBeVisible();
  const count = await items.count();
  await tap(/^Optional item/);
  await page.getByRole('option').first().click();
  await page.locator('sv-form-items').getByRole('button', { name: 'Add', exact: true }).click();
  await expect(items).toHaveCount(count + 1);

  const before = Number(await items.first().locator('output').textContent());
  // Three quick clicks must all count, which is checked at the end as `before + 3`.
  await items.first().getByRole('button', { name: /^More/ }).click({ clickCount: 3 });
  await items
    .last()
    .getByRole('button', { name: /^Fewer/ })
    .click({ clickCount: 2 });
  await expect(items.last().locator('output')).toHaveText('0');
  await tapHeader('Back');
  // The item at 0 is still in the list; its deletion is looked for after the form is left.
  await expect.poll(() => sentTo('deleteItemFromArea')).toHaveLength(1);
  // The bid may only be opened again when the counts have been sent, or the old ones could be
  // loaded.
  await phone.untilIdle();

  await openBid(phone, demoBids.janitorial, 'areasForm');
  await pick('Area', 'Restrooms');
  await expect(items).toHaveCount(count);
  await expect(items.first().locator('output')).toHaveText(String(before + 3));
});

test('rooms measured without a signal show at once, and reach the server later', async ({ phone, site }) => {
  // Talks to the server directly, so the colleague can go on working while the phone has no
  // signal.
  const colleague = new Client(site.url);
  await colleague.signIn('admin');
  const { tap, fill, confirm, tapHeader, total, rooms } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'areas');
  await tap(/ 300 sq ft$/);
  // The room must have loaded before the signal goes, or there would be nothing to change.
  await expect(rooms).toHaveCount(1);
  await phone.loseSignal();

  await tap(/^Main hall/);
  await fill({ Qty: '2' });
  await tapHeader('Save');
  await tap('Add');
  await fill({ Description: 'Landing', 'Sq Ft': '50' });
  await tapHeader('Save');
  // 2 × 300 + 50 = 650, worked out on the phone alone.
  await expect(total).toHaveText('Total 650.0 sq ft');
  await tapHeader('Back');
  // The list of areas still names 300 here; it shows 650 after the sync.
  await tap(/ 300 sq ft$/);
  await expect(rooms).toHaveText([/Qty 2/, /Landing/]);
  await tap(/^Landing/);
  // A room that waits to be sent cannot be opened for changes yet, and the message says when it
  // can.
  await confirm('once it has been sent');
  await tapHeader('Back');

  const area = { db: 'Carpet', table: 'Report_Area_Room' };
  const { data } = await colleague.api('/Carpet/Report_Area_Room/getRooms_byArea', { ...area, area_id: '3' });
  // The colleague changes only the description, on a row that does not know of the phone's new
  // quantity.
  const roomInfo = { ...data[0], description: 'Long hall' };
  await colleague.api('/Carpet/Report_Area_Room/saveRoom', { ...area, roomInfo });
  await phone.findSignal();
  await tap(/ 650 sq ft$/);
  // Both changes survive: the colleague's description and the phone's quantity.
  await expect(rooms).toHaveText([/Long hall.*Qty 2/, /Landing/]);

  // The open list follows each sync, or the next change of a width would bring the old length back.
  await phone.loseSignal();
  // `roomInfo` was read before the phone's change arrived, so the quantity is set to 2 here, or
  // this save would take it back. `sqft` is for one room: 70 × 5 = 350.
  const longer = { ...roomInfo, qty: '2', length: '70', sqft: '350' };
  await colleague.api('/Carpet/Report_Area_Room/saveRoom', { ...area, roomInfo: longer });
  await phone.findSignal();
  await expect(rooms.first()).toHaveText(/Qty 2 · 70\.0 x 5\.0/);
  // 2 × 350 + 50 of the landing.
  await expect(total).toHaveText('Total 750.0 sq ft');
});

test('without a signal, the form adds to the totals that the tab showed', async ({ phone, page }) => {
  const { tap, fill, pick } = measuring(phone);
  const areaTotal = page.locator('sv-form-totals .area b');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areas');
  // The areas must be on the screen before the signal goes, since the form later takes its totals
  // from them.
  await expect(page.getByText('Hallways')).toBeVisible();
  await phone.loseSignal();
  await tap('Go to');
  await tap(/^form$/i);
  await pick('Area', 'Hallways');
  await expect(areaTotal).toHaveText('300');
  await fill({ Length: '10', Width: '12' });
  await page.getByRole('radio', { name: 'wood' }).check();
  await tap('Enter');
  // 300 + 10 × 12, without an answer from the server.
  await expect(areaTotal).toHaveText('420');
});

test('an optional item that waits in the queue is not offered again', async ({ phone, page }) => {
  const { tap, pick } = measuring(phone);
  const items = page.locator('sv-form-items li');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasForm');
  await pick('Area', 'Restrooms');
  await tap(/^Optional item/);
  const name = (await page.getByRole('option').first().innerText()).trim();
  await page.getByRole('option').first().click();
  await phone.loseSignal();
  await page.locator('sv-form-items').getByRole('button', { name: 'Add', exact: true }).click();

  // Changing to another area and back makes the form offer its items anew, now that one of them is
  // waiting.
  await pick('Area', 'Hallways');
  await pick('Area', 'Restrooms');
  await tap(/^Optional item/);
  await expect(page.getByRole('option').first()).not.toHaveText(name);
  await page.keyboard.press('Escape');
  await phone.findSignal();
  // Once it is sent, the item stands in the list a single time, not once from the queue and once
  // from the server.
  await expect(items.filter({ hasText: name })).toHaveCount(1);
});

test('a metric user types and sees metres, and the server gets feet', async ({ phone, page }) => {
  const { tap, fill, pick, tapHeader, total, rooms, sentTo } = measuring(phone);
  await phone.signIn();
  // Must come after the sign-in, which stores the user, and before the bid is opened, so that its
  // screens find the metric unit.
  await page.evaluate(() => {
    const user = JSON.parse(localStorage.getItem('user')!) as object;
    localStorage.setItem('user', JSON.stringify({ ...user, unitType: 'metric' }));
  });
  await openBid(phone, demoBids.janitorial, 'areas');
  // 2500 sq ft × 0.0929 = 232 m², and the 300 of the hallways are 28.
  await expect(total).toHaveText('Total 232 m²');
  await tap('Hallways 28 m²');
  await tap('Add');
  await fill({ Length: '3', Width: '4' });
  await tapHeader('Save');
  await expect(rooms.last()).toHaveText(/3\.0 x 4\.0.*12\.0/);
  // 3 × 4 = 12 m², and 12 / 0.092903 = 129.167 sq ft. The conversion leaves a long fraction, hence
  // the comparison to three places.
  expect(await sentTo('saveRoom')).toMatchObject([{ roomInfo: { sqft: expect.closeTo(129.167, 3) } }]);

  await openBid(phone, demoBids.janitorial, 'areasForm');
  await pick('Area', 'Hallways');
  await fill({ Length: '2.4', Width: '3.4' });
  await page.getByRole('radio', { name: 'wood' }).check();
  await tap('Enter');
  await tapHeader('List');
  // 2.4 × 3.4 = 8.16, shown as 8.2. The lengths must come back as typed after their way through
  // feet.
  await expect(rooms.last()).toHaveText(/2\.4 x 3\.4.*8\.2/);
});
