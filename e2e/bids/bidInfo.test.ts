/*
 * Exercises the info tab of a bid: saving, moving it to another customer, handing it to another
 * user, and leaving with unsaved edits. The tests act through the tab's controls, answer the
 * questions in the order in which the app asks them, and then ask the server for the record,
 * because the screen alone would not prove a save. Failures are planted on single addresses just
 * before the step that should meet them, mostly for one request, so that the next try can succeed.
 * The hook signs in before each test, and a test then opens the bid it needs.
 */
import { expect, test } from '../support/app.ts';
import { store, stored } from '../support/screens.ts';
import { pathOf } from '../tour/steps.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { infoTab } from './support/infoTab.ts';

const followUpWarning = 'Will Remove Scheduled Follow-Ups';
const janitorial = '/Janitorial/Report/501';
/**
 * The base bid of the combined one, to which the carpet bid 513 and the window bid 514 also
 * belong.
 */
const westgate = { trade: 'Janitorial', id: '512' } as const;

test.beforeEach(({ phone }) => phone.signIn());

test('a refused save keeps the edits, and touches tasks and follow-ups only once it succeeds', async ({
  phone,
  page,
  site,
}) => {
  const tab = infoTab(phone);
  // Asks the server anew at each call, so the same helper can show one follow-up after the refused
  // save and none after the successful one.
  const followUps = () => tab.ask('/Janitorial/FollowUps/getScheduledFollowUps', { reportId: '501' });
  await openBid(phone, demoBids.janitorial);
  // With the name empty, the save that follows the change of building is refused, although both of
  // its questions were answered. The building must stay chosen through this and the later
  // refusals.
  await tab.name.fill('');
  // Building 12 of customer 12.
  await tab.pick('Building', '- North Clinic');
  await tab.answer(followUpWarning);
  await tab.answer('Will re-assign', 'Save');
  await tab.answer('Enter Bid Name');
  await tab.name.fill('Old annex');
  await tab.pick('Frequency', 'Monthly');
  await tab.answer('Changing frequency');
  await tab.answer('Name already in use');
  await tab.name.fill('Clinic monthly');
  // Matches just the request that carries the new name. Since this save fails, the follow-up must
  // still exist and no task may have been given the new frequency.
  await site.server.add({ address: janitorial, bodyHas: 'Clinic monthly', effect: 'fail', times: 1 });
  await tab.button('Save').click();
  await tab.answer('Failed to Save Bid');
  expect(await followUps()).toHaveLength(1);
  expect(await tab.sentTo('updateFrequencyForBid')).toEqual([]);

  // Now the bid itself is saved, but the step that moves its tasks to the new frequency fails. The
  // tab has to report that and keep the step open for the next save.
  await site.server.add({ address: 'updateFrequencyForBid', effect: 'fail', times: 1 });
  await site.server.add({ address: 'getReportDataForMobile', effect: 'fail', times: 1 });
  await tab.button('Save').click();
  await tab.answer('its tasks still have the old frequency');
  await tab.saved();
  await tab.button('Save').click();
  await tab.saved();
  const move = { reportId: '501', frequencyId: '10', oldFrequencyId: '5' };
  // Both requests name 5 as the old frequency and 10 as the new one. The second must still start
  // from 5: the bid already holds 10, but its tasks have not been moved yet.
  expect(await tab.sentTo('updateFrequencyForBid')).toMatchObject([move, move]);
  expect(await followUps()).toEqual([]);

  await page.reload();
  await expect(tab.name).toHaveValue('Clinic monthly');
  await expect(tab.dropDown('Building')).toHaveText('North Clinic');
  await expect(tab.dropDown('Frequency')).toHaveText('Monthly');
  await tab.pick('Building', 'Harbor Dental');
  await tab.answer('Will re-assign', 'Save');
  await tab.saved();
  await expect(tab.button('Customer Info')).toHaveCount(0);
  // The building of the former customer has to be cleared, or the bid would still point to North
  // Clinic after moving to Harbor Dental.
  expect(await tab.ask(janitorial)).toMatchObject({ customerBuildingId: null });
});

test('a maid bid moves to a prospect, whose address is edited and who gets a new building', async ({
  phone,
  page,
  site,
}) => {
  const tab = infoTab(phone);
  // Put in place before the bid opens, so that the null further down proves that it was removed on
  // the way.
  await store(phone, { bidWage: '17' });
  await openBid(phone, demoBids.maid);
  await tab.pick('Bedrooms', '6');
  await tab.button('Expand notes').click();
  // Cancelling the notes must not make the tab forget that the bedrooms were changed. The question
  // on the way to the Price tab proves that it still knows.
  await tab.button('Cancel').click();
  await bidTab(phone, 'Price').click();
  await tab.answer('Changes NOT Saved', 'Go Back');
  await tab.pick('Bathrooms', '3 1/2');
  expect(await stored(phone, 'bidWage')).toBeNull();
  await tab.button('Change').click();
  await page.getByRole('radio', { name: 'Prospect' }).check();
  await tab.pick('Prospect', 'Tabor Yoga');
  await tab.answer('Will re-assign', 'Save');
  await tab.saved();
  await expect(tab.header).toContainText('Tabor Yoga');
  // The edits made before the move are saved along with it: the bathrooms picked as 3 1/2 are
  // stored as 3.5, and the link to a customer's building is empty.
  expect(await tab.ask('/Maid/Report/507')).toMatchObject({
    linkType: 'prospect',
    linkId: '133',
    customerBuildingId: null,
    bedrooms: '6',
    bathrooms: '3.5',
  });

  await tab.pick('Resident', '+ New Building');
  // The tag in the name has to come out as plain text. The question below is matched with its
  // angle brackets, which would be gone if it had been rendered as markup.
  await page.getByLabel('Building', { exact: true }).fill('<i>Loft');
  // Holds one reply back for a second, which keeps the tab loading long enough for the click on
  // Price to fall into that time.
  await site.server.add({ address: 'getUsersWithModuleAccess', delay: 1000, times: 1 });
  await tab.button('Add').click();
  // Before the tab has loaded, no other one opens, where the question would never come.
  await bidTab(phone, 'Price').click();
  await tab.answer(/this bid to\s*<i>Loft/, 'Cancel');
  await expect(tab.dropDown('Resident')).toHaveText('Tabor Yoga');

  await tab.button('Edit').click();
  await page.getByLabel('City', { exact: true }).fill('Salem');
  await tab.button('Save').click();
  await expect(page.locator('sv-place-address')).toContainText('Salem, OR');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a combined bid changes hands as a whole, from its base bid', async ({ phone, site }) => {
  const tab = infoTab(phone);
  await openBid(phone, { trade: 'Carpet', id: '513' });
  await tab.pick('Assigned', 'Tom Becker');
  // The carpet bid is a member, so the change is turned down here and the answer leads to the base
  // bid, where the attempts below are made.
  await tab.answer('Must change', 'Westgate full service');
  await expect(tab.name).toHaveValue('Westgate full service');

  await site.server.add({ address: 'getSecondaryReports', effect: 'fail', times: 1 });
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('could not be checked');
  // An empty list of users means that nobody has access to all the modules involved. The pick must
  // then fall back to the present owner, with no change sent for any of the bids.
  await phone.page.route(/getUsersWithAccessToModules/, (route) => route.fulfill({ json: { data: [] } }), {
    times: 1,
  });
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer("Tom Becker doesn't have access to all modules");
  await expect(tab.dropDown('Assigned')).toHaveText('Maria Alvarez');
  expect(await tab.sentTo('changeAssignedUser')).toEqual([]);

  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('Will change all bids');
  await tab.saved();
  // The whole record goes out, which must name the new owner.
  await tab.button('Save').click();
  await tab.saved();
  // Asked after the extra save, so a record that still carried the former owner would show up
  // here.
  for (const bid of ['Janitorial/Report/512', 'Carpet/Report/513', 'Window/Report/514'])
    expect(await tab.ask(`/${bid}`)).toMatchObject({ userAccess_id: '62' });

  // The base bid was reached from the carpet bid, so Back returns to that one. As a member of a
  // combined bid it can't be deleted, and the answer leads to the proposal instead.
  await tab.button('Back').click();
  await expect(tab.name).toHaveValue('Westgate carpets');
  await tab.button('Menu').click();
  await tab.button('delete').click();
  await tab.answer('Must first be removed from', 'Westgate full service');
  await expect(phone.page).toHaveURL(/combined\/proposal/);
});

test('notes saved without a signal are not undone by the next save', async ({ phone, page }) => {
  const tab = infoTab(phone);
  const notes = page.getByRole('textbox', { name: 'Internal' });
  await openBid(phone, demoBids.disinfecting);
  await tab.button('Expand notes').click();
  await page.getByRole('textbox', { name: 'Notes' }).fill('Dropped');
  await tab.button('Cancel').click();
  await expect(notes).toBeEmpty();

  await phone.loseSignal();
  await tab.button('Expand notes').click();
  await page.getByRole('textbox', { name: 'Notes' }).fill('Side door');
  await tab.button('Save').click();
  await tab.saved();
  // Reloading without a signal makes the tab start from what the phone has kept, which has to
  // include the notes just saved.
  await page.reload();
  await expect(notes).toHaveText('Side door');
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('Assign to Tom Becker?');
  await tab.saved();
  await bidTab(phone, 'Price').click();
  await expect(tab.button('Worksheet')).toBeVisible();
  // Coming back from another tab builds the screen again, and it must show the new owner although
  // the server has not heard of the change yet.
  await bidTab(phone, 'Info').click();
  await expect(tab.dropDown('Assigned')).toHaveText('Tom Becker');
  await tab.button('Save').click();
  await tab.saved();
  // A changed name can't be saved offline, so this one must not be queued either: the record at
  // the end still has its former name.
  await tab.name.fill('Unchecked');
  await tab.button('Save').click();
  await tab.answer('Need internet connection');

  await phone.findSignal();
  // Polled because the queued changes go out some time after the signal returns. Notes and owner
  // have to arrive together, neither overwriting the other.
  await expect
    .poll(() => tab.ask('/Janitorial/DisinfectBid/506'))
    .toMatchObject({ bidName: 'Treatment rooms', notes: 'Side door', userAccessId: '62' });
});

test('a bid that was handed on stays so when it is saved without a signal', async ({ phone, page }) => {
  const tab = infoTab(phone);
  await openBid(phone, demoBids.window);
  // Saves the whole record while it still names the former owner. The offline save at the end must
  // not bring that owner back.
  await tab.button('Save').click();
  await tab.saved();
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('Assign to Tom Becker?');
  await tab.saved();

  await phone.loseSignal();
  await page.reload();
  await expect(tab.dropDown('Assigned')).toHaveText('Tom Becker');
  await page.getByRole('textbox', { name: 'Internal' }).fill('Ladder');
  await tab.button('Save').click();
  await tab.saved();
  await phone.findSignal();
  await expect
    .poll(() => tab.ask('/Window/Report/505'))
    .toMatchObject({ notes: 'Ladder', userAccess_id: '62' });
});

test('a combined bid that changed hands in part can be handed on again', async ({ phone, page, site }) => {
  const tab = infoTab(phone);
  await openBid(phone, westgate);
  // Fails for the carpet member alone, which leaves the combined bid divided between two owners.
  // After the reload the same pick has to go through for the whole group, even where part of it
  // was already handed over.
  await site.server.add({ address: 'Carpet/Report/changeAssignedUser', effect: 'fail', times: 1 });
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('Will change all bids');
  await tab.answer('could not be assigned');
  await page.reload();
  await tab.pick('Assigned', 'Tom Becker');
  await tab.answer('Will change all bids');
  await tab.saved();
  expect(await tab.ask('/Carpet/Report/513')).toMatchObject({ userAccess_id: '62' });
});

test('a way out through a dialog asks before it drops what was typed', async ({ phone, page }) => {
  const tab = infoTab(phone);
  await openBid(phone, demoBids.carpet);
  await tab.name.fill('Typed');
  await tab.button('Menu').click();
  await tab.button('create copy').click();
  await tab.answer('Changes NOT Saved', 'Go Back');
  await tab.button('Change').click();
  await tab.pick('Customer', '+ New Customer');
  await tab.answer('Changes NOT Saved', "Don't Save");
  await expect(page).toHaveURL(/customers\/create/);
});

test('a bid that is reached from its combined bid can be edited, but not moved or deleted', async ({
  phone,
  page,
}) => {
  const tab = infoTab(phone);
  await openBid(phone, westgate);
  await tab.name.fill('Typed');
  await tab.button('Change').click();
  await tab.button('Westgate full service').click();
  await tab.answer('Changes NOT Saved', "Don't Save");
  await expect(page).toHaveURL(/combined\/proposal/);

  // Makes the combined proposal the screen from which the bid seems to have been reached, which is
  // what takes the controls for moving and deleting away.
  await store(phone, { history: JSON.stringify([{ name: 'member.combined.proposal', params: {} }]) });
  // Going by way of an empty page forces a full load. If just the part after the # changed, the
  // browser would keep the running page and the app would not start anew with this history.
  await page.goto('about:blank');
  await page.goto(phone.site.url + pathOf('member.bids.bid.info'));
  await expect(tab.name).toBeEditable();
  await expect(tab.dropDown('Building')).toBeEnabled();
  await expect(tab.dropDown('Frequency')).toBeEnabled();
  // The three locators are joined, so a count of zero rules out each of them. It would also hold
  // on a blank screen, which is why the editable fields are checked first.
  await expect(tab.button('Menu').or(tab.button('Change')).or(tab.dropDown('Assigned'))).toHaveCount(0);
});
