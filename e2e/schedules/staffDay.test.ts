/*
 * Plays working days on the packaged app, with the phone's native side simulated by the system
 * fixture, as an Android phone unless told otherwise. Staff go through their schedule, clock and
 * notes, also without a signal; a keyboard user tabs to the first job; a manager picks an
 * employee. Several steps leave a page and return, since what was chosen or written must still be
 * there.
 */
import { expect } from '../support/app.ts';
import { test } from '../support/phoneSystem.ts';
import { button } from '../tickets/support/ticketList.ts';

test("a cleaner's day: the schedule, a ticket, the clock, a note", async ({ phone, system }) => {
  const { page } = phone;
  const stretch = page.locator('sv-timesheet-row');
  // Set before the clock is used, as the simulated phone otherwise answers a request for its
  // position with an error code.
  system.position = { latitude: 45.52, longitude: -122.68, accuracy: 15 };
  await phone.signIn('staff');

  await page.getByRole('button', { name: 'Scrub the pool deck' }).click();
  await expect(page.locator('header')).toContainText('1021');
  await button(phone, 'Back').click();
  // Theirs to see, but not to rate.
  await expect(page.getByRole('button', { name: 'Walk-through of the practice' })).toBeDisabled();

  await page.getByRole('button', { name: 'Timesheet' }).click();
  await button(phone, 'Check In').click();
  await button(phone, 'Check In: GENERAL').click();
  await expect(page.getByText('Checked IN General')).toBeVisible();
  await expect(stretch).toContainText('0 min...');

  await button(phone, 'Check Out').click();
  await button(phone, 'Turn Clock OFF').click();
  await expect(button(phone, 'Check In')).toBeEnabled();
  await expect(page.getByRole('timer')).toHaveCount(0);

  await stretch.getByRole('button').click();
  await page.getByLabel('Notes').fill('Loaded the van.');
  await button(phone, 'Save').click();
  // Opened anew, so that the note is read from what was saved and not from the field just filled.
  await stretch.getByRole('button').click();
  await expect(page.getByLabel('Notes')).toHaveValue('Loaded the van.');
});

test('without a signal the schedule is there, with what was completed since', async ({ phone, system }) => {
  const { page } = phone;
  const task = page.locator('sv-schedule-row', { hasText: 'Coffee stain in room 2' });
  await phone.signIn('staff');
  await task.getByRole('button').click();
  await button(phone, 'Back').click();
  await expect(task).toBeVisible();
  // What the schedule has loaded must be in the database before the restart, which has nothing
  // else to show it from.
  await phone.untilIdle();

  // Cut off before the start, so that the app also has to start and sign in without the server.
  // The databases and keychain of the simulated phone outlive the restart.
  await system.setConnected(false);
  await system.startApp();
  // Not signIn, which would wait for a full sync.
  await phone.typeSignIn('staff', 'clean123');
  await phone.openFromMenu('Schedules');
  await task.getByRole('button').click();
  await button(phone, 'Status: Open').click();
  await page.getByRole('option', { name: 'Completed', exact: true }).click();
  await button(phone, 'OK').click();
  await expect(button(phone, 'Status: Completed')).toBeVisible();
  await button(phone, 'Back').click();
  await expect(task).toContainText('Completed');
});

test('with the Tab key alone one gets past the days to the first job', async ({ phone }) => {
  const { page } = phone;
  await phone.signIn('staff');
  const job = page.locator('sv-schedule-row button').first();
  await expect(job).toBeVisible();
  // Compares with the element that has the focus at that moment, so the loop stops as soon as the
  // job is reached. After 40 presses it gives up, and the expectation below fails.
  const hasFocus = () => job.evaluate((button) => button === document.activeElement);
  // At a person's speed: the strip adds a week only after a moment.
  for (let presses = 0; presses < 40 && !(await hasFocus()); presses++) {
    await page.keyboard.press('Tab', { delay: 50 });
  }
  await expect(job).toBeFocused();
});

test('a manager comes back from a task to the employee whom they had chosen', async ({ phone }) => {
  const { page } = phone;
  const name = page.getByRole('heading', { name: 'Luis Romero' });
  await phone.signIn();
  await phone.openFromMenu('Schedules');
  await button(phone, 'Select').click();
  await page.getByText('Select...').click();
  // Waits until the list is filled before it is narrowed down.
  await expect(page.getByRole('option', { name: 'unassigned today' })).toBeVisible();
  await page.getByRole('combobox').fill('luis');
  // Given a list, this demands exactly one option, so the click that follows can't hit another
  // employee.
  await expect(page.getByRole('option')).toHaveText(['Luis Romero']);
  await page.getByRole('option').click();
  await expect(name).toBeVisible();
  await page.getByRole('button', { name: 'Scrub the pool deck' }).click();
  await expect(page.locator('header')).toContainText('1021');
  await button(phone, 'Back').click();
  // The way back must lead to the chosen employee's schedule, not to the manager's own.
  await expect(name).toBeVisible();
  await expect(page.getByRole('button', { name: 'Employee' })).toBeVisible();
});
