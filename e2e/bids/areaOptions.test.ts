/*
 * Edits the areas of bids, with their tasks, items and other settings, and checks the lists on the
 * screen against what was sent to the server. Most steps go through the helpers that
 * `options(phone)` returns. Faults are added right before the step they should hit and mostly
 * strike once, so the same tap can be repeated as the retry. Where saving matters, a test reloads
 * the page or leaves the area and returns, so that the values have to come from what was stored.
 */
import { expect, test } from '../support/app.ts';
import { open } from '../tour/steps.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { startIn } from './support/newBids.ts';
import { options } from './support/options.ts';

test('a janitorial bid goes from "New" to measured areas with changed tasks', async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader, total, rows, row, saved } = options(phone);
  await phone.signIn();
  await startIn('Janitorial')(phone);
  await open('member.bids.select')(phone);
  await tap('New Bid');
  await tap(/^(Prospect|Customer):/);
  await page.getByRole('option').nth(1).click();
  await fill({ Bid: 'Harbor office nightly' });
  await pick('Type', 'Office Building');
  await pick('Frequency', '3 days/wk.');
  await tap('Create');

  await bidTab(phone, 'Areas').click();
  await tap('Express');
  // The shares add up to 100 and leave nothing for the other areas, which is why Hallways has no
  // measurements at the end of this test.
  await fill({ 'General Offices, percent': '80', 'Restrooms, percent': '20' });
  await page.getByLabel('Total').fill('3000');
  await tapHeader('Enter');
  await expect(total).toHaveText('Total 3000 sq ft');
  await tap('Go to');
  await tap(/^options$/i);

  await tap('Restrooms');
  await tap(/^Empty waste baskets/);
  await fill({ Task: 'Empty all bins' });
  await tapHeader('Save');
  // A changed wording raises the question which areas it is for. This first answer keeps it in the
  // restrooms.
  await tap('This Area Only');
  // Unchanged, it is brought to the other areas.
  await tap(/^Empty all bins/);
  await tapHeader('Save');
  await tap('All Areas');
  // Nothing is asked about a wording that nobody has touched.
  await tap(/^Empty all bins/);
  // Only the frequency changes here, and only for this area: General Offices must still show 3
  // days at the end.
  await pick('Frequency', '2 days/wk.');
  await tapHeader('Save');
  await tap(/^Spot clean walls/);
  await fill({ Task: 'Wipe the stalls' });
  await tapHeader('Save');
  await tap('This Area Only');
  await tap(/^Refill soap/);
  await tap('Delete');
  await confirm('Delete task?');
  await expect(row('Refill soap')).toHaveCount(0);

  await tap('Add');
  await pick('Task', 'Flush floor drains');
  await pick('Frequency', 'Monthly');
  await tapHeader('Add');
  await expect(row('Flush floor drains')).toContainText('Monthly');
  await tap('Add');
  await page.getByRole('radio', { name: 'Custom' }).click();
  await expect(page.getByLabel('mins')).toBeVisible();
  await tapHeader('Add');
  // The dialog lists three missing entries, and their texts run together because they are compared
  // without line breaks.
  await confirm('Select/Enter TaskEnter TimeSelect Frequency');
  await pick('Task', '+ New Task');
  // 90 minutes can be typed and are refused only on adding. The same time is then entered as 1
  // hour and 30 minutes.
  await fill({ 'New Task': 'Polish the brass', mins: '90' });
  await tapHeader('Back');
  // Leaving with a new task half entered raises a question, and this answer stays in the editor
  // with the entries kept.
  await tap('Go Back');
  await pick('Frequency', 'Quarterly');
  await tapHeader('Add');
  await confirm('An hour has only 60 minutes');
  await fill({ hrs: '1', mins: '30' });
  // This makes the task available to other areas: General Offices picks it by name further down.
  await page.getByLabel('Save to Custom Tasks').check();
  await tapHeader('Add');
  await expect(row('Polish the brass')).toBeVisible();
  await expect(row('Wipe the stalls')).toBeVisible();
  // Reading the texts does not wait for anything, so the two checks above first make sure that the
  // last changes have arrived. The texts are compared again after the reload.
  const tasks = await rows.allTextContents();
  expect(tasks[0]).toMatch(/Empty all bins\s+2 days\/wk/);

  await tap('Items');
  await tap(/^Toilets \(10\) Clean/);
  await pick('Quantity', '4');
  await fill({ 'Task 2': 'Descale with the mild product' });
  await pick('Frequency 2', 'Quarterly');
  await tapHeader('Save');
  // The asterisk appears once the user has set the quantity, here from 10 to 4.
  await expect(row('Toilets (4) *')).toContainText(/mild product\s+Quarterly/);
  await tap(/^Urinals/);
  await tap('Delete');
  await confirm('Delete item?');
  await tap('Add');
  await pick('Item', 'Showers');
  await pick('Quantity', '2');
  await tapHeader('Add');
  await expect(row('Showers (2) *')).toContainText('Scrub shower grout');
  const items = await rows.allTextContents();
  expect(items.join()).not.toContain('Urinals');
  await tap('Other');
  await pick('Difficulty', 'Heavy');
  // The difficulty has no Save button of its own here, so the test waits until it is stored before
  // it leaves.
  await saved();
  await tapHeader('Back');
  await expect(page).toHaveURL(/areasOptionsJan/);

  // The reload drops what the page had in memory, so the rows compared below have to come from the
  // server.
  await page.reload();
  await tap('Restrooms');
  await expect(rows).toHaveText(tasks);
  await tap(/^Polish the brass/);
  await expect(page.getByLabel('hrs')).toHaveValue('1');
  await expect(page.getByLabel('min')).toHaveValue('30');
  await tapHeader('Cancel');
  await tap('Items');
  await expect(rows).toHaveText(items);
  await tap('Other');
  await expect(page.getByRole('button', { name: 'Difficulty: Heavy' })).toBeVisible();
  await tapHeader('Back');

  await tap('General Offices');
  await expect(row('Empty all bins')).toContainText('3 days/wk.');
  await tap('Add');
  await page.getByRole('radio', { name: 'Custom' }).click();
  // The form for a custom task must be there before a task is picked in it.
  await expect(page.getByLabel('mins')).toBeVisible();
  await pick('Task', 'Polish the brass');
  await tapHeader('Back');
  await expect(row('Empty all bins')).toBeVisible();
  await tapHeader('Back');
  await tap('Hallways');
  await expect(page.getByText('No measurements entered')).toBeVisible();
  await tapHeader('Back');
  await expect(page.getByRole('button', { name: 'Hallways' })).toBeVisible();
  await tapHeader('Back');
  await expect(total).toHaveText('Total 3000 sq ft');
});

test('a Day Porter is added once, stays pinned, and its hours reach the price', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, pick, confirm, tapHeader, tapInDialog, saved, sentTo, areas, moveToTop } =
    options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasOptionsJan');
  await tapHeader('Change');
  await tap('Add');
  await expect(page.getByText('Add Other Requirements')).toHaveCount(0);
  await tap('Add Day Porter');
  await tapInDialog('Add');
  // Both missing entries are reported at once, in one run of text.
  await confirm('Select FrequencyEnter Hours/day');
  await pick('Frequency', '3 days/wk.');
  // 2.25 is sent as 2.3. On three of five days that makes 2.3 × 3 / 5 = 1.38 hours, and with the
  // 2.5 from before 3.88, which is expected as 3.9.
  await fill({ 'Hrs/day': '2.25' });
  // The hours cannot be read at the first attempt, which must stop before anything is saved: the
  // list of sent Day Porter hours below has a single entry.
  await site.server.add({ address: 'getUserHours', effect: 'fail', times: 1 });
  await tapInDialog('Add');
  await confirm('Failed to add Day Porter');
  await tapInDialog('Add');
  await expect(areas.nth(7)).toHaveText('Day Porter');
  await expect(areas).toHaveCount(9);
  expect(await sentTo('saveDayPorterHours')).toEqual([{ dayPorterHrs: '2.3', reportId: '501' }]);

  await tap('Add');
  await expect(page.getByText('Add Day Porter')).toHaveCount(0);
  await pick('Area', 'Storage');
  // The cut loses the answer and not the request. The screen reports a failure, but the area
  // exists and can be moved to the top below.
  await site.server.add({ address: 'addAreaToReport', effect: 'cut', times: 1 });
  await tapInDialog('Add');
  await confirm('could not be added');
  await tap('Close');
  // The new area lies behind the pinned ones on the server.
  await moveToTop('Storage');
  await expect(areas.first()).toHaveText('Storage');
  await tapHeader('Done');

  await tap('Day Porter');
  await tap('Other');
  await expect(page.getByRole('button', { name: 'Items' })).toHaveCount(0);
  // 5 hours on three of five days count as 3, so the sum becomes 2.5 + 3 = 5.5.
  await fill({ 'Hrs./day': '5' });
  // The server has the new sum, so a retry that reads it again would add the difference twice.
  await site.server.add({ address: 'setUserHours', effect: 'cut', times: 1 });
  await tap('Save');
  await confirm('Failed to save Day Porter');
  // The expected list of sums at the end holds 5.5 only once, although Save is tapped twice.
  await tap('Save');
  await saved();
  await fill({ 'Hrs./day': '99999999' });
  await tap('Save');
  await confirm('A day has only 24 hours');
  // The frequency is saved by itself while the refused hours are still in the field, so it is
  // reckoned with the 5 hours saved last: 2.5 + 5 = 7.5.
  await pick('Frequency', '5 days/wk.');
  await saved();
  await tapHeader('Back');
  // The refused hours count as an unsaved change, hence the question on the way out.
  await tap("Don't Save");
  await expect(areas.first()).toHaveText('Storage');
  await tapHeader('Change');
  await tap('Delete Day Porter');
  await confirm('Delete Day Porter?');
  // 2.5 hours at first, then 2.3 and 5 hours a day on three of the building's five days, on all of them, and on none.
  await expect
    .poll(() => sentTo('setUserHours'))
    .toMatchObject([3.9, 5.5, 7.5, 2.5].map((hours) => ({ userhours: expect.closeTo(hours) })));
  // There were nine areas with the Day Porter. Storage made it ten, and the deletion brings it
  // back to nine.
  await expect(areas).toHaveCount(9);
});

test('a list shows only what was saved, and the editor keeps what was typed', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, pick, confirm, tapHeader, tapInDialog, row, sentTo, saved } = options(phone);
  // The fault strikes one request, so the next attempt at the same address succeeds. It has to be
  // added before the step that sends the request.
  const failOnce = (address: string) => site.server.add({ address, effect: 'fail', status: 400, times: 1 });
  await phone.signIn();
  await failOnce('getAreas_byReport');
  await openBid(phone, demoBids.janitorial, 'areasOptionsJan');
  await tap('Try again');
  await failOnce('getTaskDesc');
  await tap('Restrooms');
  await tap('Try again');

  await tap(/^Spot clean walls/);
  // A single space counts as no task at all.
  await fill({ Task: ' ' });
  await tapHeader('Save');
  await confirm('Enter Task');
  await fill({ Task: 'Never saved' });
  await pick('Frequency', 'Yearly');
  await tapHeader('Save');
  // Cancelling the question drops only the wording. The row keeps its old text but shows the new
  // frequency.
  await tapInDialog('Cancel');
  await expect(row('Spot clean walls')).toContainText('Yearly');

  await tap('Items');
  await tap(/^Sinks/);
  await fill({ Task: 'Scour the sinks' });
  await failOnce('setTaskDesc');
  await tapHeader('Save');
  await confirm('could not be saved');
  // After the failure the editor still holds the typed text, while the list, seen after Cancel,
  // shows the stored one.
  await expect(page.getByLabel('Task')).toHaveValue('Scour the sinks');
  await tapHeader('Cancel');
  // Nobody has changed the count, which would make it the user's own.
  await expect(row('Sinks (1)')).toContainText('Clean sinks and polish faucets');
  await tapHeader('Back');

  await tap('Stairwells');
  await tap('Other');
  await failOnce('Users_areaBuilding/updateFrequency');
  await pick('Frequency', '2 days/wk.');
  await confirm('Failed to update Frequency');
  // The choice was not saved, so the button has to fall back to the former frequency.
  await expect(page.getByRole('button', { name: 'Frequency: 5 days/wk.' })).toBeVisible();
  await pick('Frequency', '2 days/wk.');
  await saved();
  // One request for the failed choice and one for the repeated one.
  expect(await sentTo('saveStairFrequency')).toHaveLength(2);
  await tap('Tasks');
  await expect(row('steps and landings')).toContainText('2 days/wk.');
  await tap('Add');
  // The form must be visible first. The check for no radio buttons would otherwise pass before
  // anything is drawn.
  await expect(page.getByLabel('mins')).toBeVisible();
  await expect(page.getByRole('radio')).toHaveCount(0);
  // Leaving the form and opening the tab again shows whether the frequency outlasts the visit to
  // the tasks.
  await tapHeader('Back');
  await tap('Other');
  await expect(page.getByRole('button', { name: 'Frequency: 2 days/wk.' })).toBeVisible();
});

test('the tasks of a layout are added once, also after a partial failure', async ({ phone, page, site }) => {
  const { tap, fill, confirm, tapHeader, rows, sentTo } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.moving, 'areasOptionsJan');
  await tapHeader('Change');
  await tap('Add');
  await tap('Add Other Requirements');
  await expect(page.getByRole('button', { name: 'Rename Other Requirements' })).toBeVisible();
  await tapHeader('Done');
  await tap('Other Requirements');
  await tap('Add Task');
  await page.getByLabel('Haul away').check();
  await page.getByLabel('Photograph').check();
  // With `from: 2` the first task is added and the second one fails.
  await site.server.add({ address: 'insertTask', from: 2, times: 1, effect: 'fail', status: 400 });
  await tapHeader('Add');
  await confirm('failed');
  // The task that was added is no longer checked, so a second tap on Add sends only the one that
  // failed.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
  await tapHeader('Add');
  // The two new tasks join `Lock up`, which was there before and is deleted below.
  await expect(rows).toHaveCount(3);
  // Two requests in the first attempt and one in the second. A fourth would mean that the first
  // task had been sent twice.
  expect(await sentTo('insertTask')).toHaveLength(3);

  await tap('Add Task');
  await tap('+ New Task');
  await tapHeader('Add');
  await confirm('Enter Task');
  await fill({ 'New Task': 'Read the meters' });
  await tapHeader('Add');
  await tap('Read the meters');
  await fill({ Task: 'Read all meters' });
  await tapHeader('Save');
  await tap(/^Lock up/);
  await tap('Delete');
  await confirm('Delete task?');
  await tapHeader('Back');
  await tap('Other Requirements');
  // A list of patterns also fixes the number and the order of the rows.
  await expect(rows).toHaveText([/Haul away/, /Photograph/, /Read all meters/]);
});

for (const trade of ['maid', 'construction', 'disinfecting'] as const) {
  test(`the areas of a ${trade} bid are added, renamed, moved and deleted`, async ({ phone, page }) => {
    const { tap, confirm, tapHeader, tapInDialog, sentTo, areas, moveToTop } = options(phone);
    await phone.signIn();
    await openBid(phone, demoBids[trade], 'areasOptionsMulti.area');
    await expect(areas.first()).toBeVisible();
    // Reading the texts does not wait, hence the visible first area above. The bid needs at least
    // three areas, because `rest[0]` is moved later.
    const [first, second, ...rest] = await areas.allInnerTexts();
    await tapHeader('Change');
    await expect(page.getByRole('button', { name: 'Area', exact: true })).toHaveCount(0);
    await tap('Add');
    await tap('Add Other Requirements');
    await expect(areas.last()).toHaveText('Other Requirements');
    expect(await sentTo('addAreaToReport')).toMatchObject([{ areaId: trade === 'maid' ? '141' : '15' }]);

    await tap('Add');
    await tap(/^Area:/);
    // The name is read before the tap, since the options are gone once one is chosen.
    const added = await page.getByRole('option').last().innerText();
    await page.getByRole('option').last().click();
    await tapInDialog('Add');
    // The bid began with `rest.length + 2` areas, and two were added. The deletion below takes one
    // away again.
    await expect(areas).toHaveCount(rest.length + 4);
    await tap(`Rename ${first}`);
    // The tags must come out as plain text: the button and the question below are looked up with
    // them included.
    await page.getByRole('dialog').getByRole('textbox').fill('<i>Attic</i>');
    await page.keyboard.press('Enter');
    await tap('Delete <i>Attic</i>');
    await confirm('Delete <i>Attic</i>?');
    await expect(areas).toHaveCount(rest.length + 3);
    await moveToTop(rest[0]);
    await tapHeader('Done');

    await page.reload();
    // With areas A, B, C and D, A is renamed and deleted and C is moved to the top, which leaves
    // C, B, D and then the two new ones.
    await expect(areas).toHaveText([rest[0], second, ...rest.slice(1), 'Other Requirements', added]);
    await tap(second);
    await expect(page.locator('#mainMenuMobile')).toContainText(second);
    await tapHeader('Back');
    await expect(areas).toHaveCount(rest.length + 3);
  });
}

test('an area is dragged, or moved step by step with the arrow keys', async ({ phone, page }) => {
  const { tapHeader, sentTo, areas } = options(phone);
  const handle = page.getByRole('button', { name: 'Move Private Offices' });
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'areasOptionsJan');
  await tapHeader('Change');
  await handle.hover();
  const top = (await areas.first().boundingBox())!;
  await page.mouse.down();
  // The move is split into ten steps, so the page sees the pointer travel like a real drag. It
  // ends near the upper right corner of the first area, measured before the button went down.
  await page.mouse.move(top.x + top.width - 30, top.y + 10, { steps: 10 });
  await page.mouse.up();
  // One drag sends the new order once, however many areas it passed.
  await expect.poll(() => sentTo('updateAreaOrder')).toHaveLength(1);
  await expect(areas.first()).toHaveText('Private Offices');

  // A trial click does everything but click: it waits until the handle has stopped moving and can
  // be reached.
  await handle.click({ trial: true });
  await handle.focus();
  for (const at of [1, 2]) {
    await page.keyboard.press('ArrowDown');
    // The drag sent the first order, so the first key press makes two and the second one three.
    await expect.poll(() => sentTo('updateAreaOrder')).toHaveLength(at + 1);
    await handle.click({ trial: true });
    await expect(areas.nth(at)).toHaveText('Private Offices');
    // The next key press goes to the focused element, so the handle has to keep the focus when its
    // area moves.
    await expect(handle).toBeFocused();
  }
});
