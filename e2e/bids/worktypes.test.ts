/*
 * Follows work and its tasks through the options of a bid: added, edited, deleted, refused by the
 * server, and changed without a signal. One test runs per trade from a table, and two more use the
 * carpet bid for failures and for an area's own work. Each opens the totals screen through
 * `openBid`, and reaches tasks through the card of their work. Steps build on what earlier ones
 * left on the screen, so their order matters.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { measuring } from './support/measuring.ts';
import { tasksLoaded } from './support/worktypes.ts';

/**
 * The name must match exactly, so that a work whose name merely contains this one isn't taken for
 * it.
 */
const workCard = ({ page }: Phone, name: string) => page.getByRole('region', { name, exact: true });

/**
 * Waits for the tasks first, because the picker would otherwise open empty. The tap is limited to
 * one card, as other cards can have an "Add Task" too.
 */
async function openTaskPicker(phone: Phone, work: string) {
  await tasksLoaded(phone);
  await workCard(phone, work).getByRole('button', { name: 'Add Task' }).click();
}

/**
 * `area` and `frequency` are left out where a trade goes without them. The test looks for the key
 * itself, which also lets TypeScript narrow the type.
 */
const trades = [
  { trade: 'maid', work: 'Deep Cleaning', area: /^Kitchen/ },
  { trade: 'tile', work: 'Machine Scrub', area: /^Restrooms/, frequency: 'Monthly' },
  { trade: 'disinfecting', work: 'Fogger', area: /^Restrooms/ },
  { trade: 'construction', work: 'Touch-up Clean', area: /^Restrooms/ },
  { trade: 'window', work: 'Gutter Cleaning' },
] as const;

for (const { trade, work, ...more } of trades) {
  test(`a ${trade} bid gets work and tasks, and keeps a written task for later`, async ({ phone, page }) => {
    const { tap, fill, pick, confirm, tapHeader } = measuring(phone);
    const tasks = workCard(phone, work).locator('.task');
    // Used on the building, and once more inside an area for the trades that name one.
    const addWork = async () => {
      await tap('Add Work');
      await pick('Work', work);
      if ('frequency' in more) await pick('Frequency', more.frequency);
      await tapHeader('Add');
    };
    await phone.signIn();
    await openBid(phone, demoBids[trade], 'areasOptionsMulti.total');
    await addWork();
    await openTaskPicker(phone, work);
    // Takes whichever task comes first, so the test needs no task name for each trade.
    const offered = (await page.locator('mat-checkbox').first().innerText()).trim();
    await page.getByRole('checkbox', { name: offered }).check();
    await tapHeader('Add');
    await expect(tasks.last()).toHaveText(offered);

    await openTaskPicker(phone, work);
    await tap('+ New Task');
    await fill({ 'New Task': 'Lock the side door' });
    await page.getByLabel('Save in Settings').check();
    await tapHeader('Add');
    // Deletes the written task from the bid again. As it was also saved in the settings, the
    // picker must still offer it further down.
    await tap('Lock the side door');
    await tap('Delete');
    await confirm('Delete Task?');
    await expect(tasks.last()).toHaveText(offered);

    // The saved task has to turn up in a second place: in an area's own work, or, for the window
    // bid, after a reload.
    if ('area' in more) {
      await tap('Area');
      await tap(more.area);
      await addWork();
    } else {
      await page.reload();
    }
    await openTaskPicker(phone, work);
    await page.getByRole('checkbox', { name: 'Lock the side door' }).check();
    await tapHeader('Add');
    await tap('Lock the side door');
    // From here the task's text is edited in the bid, so the card shows the new wording.
    await fill({ Task: 'Lock both doors' });
    await tapHeader('Save');
    await expect(tasks.last()).toHaveText('Lock both doors');

    await tap(new RegExp(`^${work}`));
    await tap('Delete');
    await confirm('Delete Work?');
    // The list has to be back before the missing card proves that the work was deleted.
    await expect(page.getByRole('button', { name: 'Add Work' })).toBeVisible();
    await expect(workCard(phone, work)).toHaveCount(0);
  });
}

test('failed adds say so, and a second try doubles nothing', async ({ phone, page, site }) => {
  const { tap, fill, pick, confirm, tapHeader, sentTo } = measuring(phone);
  // Refuses one matching request with status 400. `bodyHas` narrows that to requests whose body
  // holds the text, so one of several can fail.
  const failOnce = (address: string, bodyHas?: string) =>
    site.server.add({ address, bodyHas, effect: 'fail', status: 400, times: 1 });
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'areasOptionsMulti.total');
  await tap('Add Work');
  await tapHeader('Add');
  // Nothing is picked yet, so both messages come at once, and their texts run together without a
  // space.
  await confirm('Select WorkSelect Frequency');
  await pick('Work', 'Encapsulation');
  await pick('Frequency', 'Weekly');
  await failOnce('addWorktypesToBuilding');
  await tapHeader('Add');
  await confirm('Failed to Add Work');
  await tapHeader('Add');
  await expect(workCard(phone, 'Encapsulation')).toContainText('Weekly');

  await openTaskPicker(phone, 'Encapsulation');
  await tapHeader('Add');
  await confirm('Select Task');
  for (const name of ['Move light furniture', 'Vacuum again'])
    await page.getByRole('checkbox', { name }).check();
  // Two tasks are ticked, but only the request with 1203 in its body is refused.
  await failOnce('insertTask', '1203');
  await tapHeader('Add');
  await confirm('Failed to Add Task');
  // The task that got through has left the picker. The refused one stays for the second try, so
  // that nothing is added twice.
  await expect(page.locator('mat-checkbox')).toHaveText(['Vacuum again when dry']);
  await tapHeader('Add');

  await openTaskPicker(phone, 'Encapsulation');
  await tap('+ New Task');
  await fill({ 'New Task': 'Open the windows' });
  await page.getByLabel('Save in Settings').check();
  await failOnce('insertCustomTask');
  await tapHeader('Add');
  await confirm('Failed to Add New Task');
  await tapHeader('Add');
  // Two tasks from the picker and one written task make three of the five, so two were there
  // before.
  await expect(workCard(phone, 'Encapsulation').locator('.task')).toHaveCount(5);
  // Two requests from the first try and one from the second make three.
  expect(await sentTo('insertTask')).toHaveLength(3);
  // The written task goes into the settings once, although adding it to the bid took two tries.
  expect(await sentTo('addPreferenceWorktypeTask')).toHaveLength(1);
});

test("an area's work is edited on a copy, also without a signal", async ({ phone, page }) => {
  const { tap, fill, pick, confirm, tapHeader } = measuring(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'areasOptionsMulti.total');
  await tasksLoaded(phone);
  await tap('Area');
  await tap(/^Waiting Room/);
  await tap(/^Hot Water/);
  await fill({ Work: 'Steam' });
  // A cancelled edit must leave the card under its old name.
  await tapHeader('Cancel');
  await expect(workCard(phone, 'Hot Water Extraction')).toBeVisible();
  await tasksLoaded(phone);

  // The same edit again, now offline: the new name, the frequency and the deleted task have to
  // show without an answer from the server.
  await phone.loseSignal();
  await tap(/^Hot Water/);
  await fill({ Work: 'Steam' });
  await pick('Frequency', 'Yearly');
  await tapHeader('Save');
  await tap('Vacuum thoroughly');
  await tap('Delete');
  await confirm('Delete Task?');
  const steam = workCard(phone, 'Steam');
  await expect(steam).toContainText('Yearly');
  await expect(steam.locator('.task')).toHaveCount(2);
  // A failed load would show its message only after the requests have ended, so its absence is
  // checked when the phone is idle.
  await phone.untilIdle();
  await expect(steam).not.toContainText("couldn't be loaded");
  await tap('Add Work');
  await pick('Work', 'Bonnet Cleaning');
  await pick('Frequency', 'Weekly');
  await tapHeader('Add');
  // Unlike an edit, work added offline shows this notice at first. Its card is expected once the
  // signal is back.
  await expect(page.getByText('once it has been sent')).toBeVisible();

  await phone.findSignal();
  await expect(workCard(phone, 'Bonnet Cleaning')).toBeVisible();
  await expect(steam.locator('.task')).toHaveCount(2);
  await tapHeader('Back');
  await tap('Building');
  // The building shows "Twice a Year" for this work, so the area's "Yearly" stayed with the area.
  await expect(steam).toContainText('Twice a Year');
});
