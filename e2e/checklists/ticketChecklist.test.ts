/*
 * Takes one checklist through its whole life on a cleaner's phone: check-in, the first save that
 * copies the blueprint, a note and a photo, ticks without a signal, check-out and the mailed
 * result. Each step starts on the screen where the one before ended, and the number of ticked
 * tasks carries over. An office client compares the blueprint with its copy at the end.
 */
import { Client } from '../../server/testing/client.ts';
import { drawings, thumbnails } from '../images/support/gallery.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { tap } from '../support/session.ts';
import { choose } from '../tickets/support/ticketList.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';

/** The cleaner reads the texts in Spanish, so they are named by their place. */
const area = ({ page }: Phone) => page.getByRole('listitem').getByRole('button').first();
/**
 * Places count from 1, while `nth` counts from 0.
 */
const task = ({ page }: Phone, place: number) => page.getByRole('checkbox').nth(place - 1);

/**
 * Opens the first area, taps the tasks at these places and saves. A tap toggles, so naming a
 * ticked task takes its tick away.
 */
async function tickTasks(phone: Phone, ...places: number[]): Promise<void> {
  await area(phone).click();
  for (const place of places) await task(phone, place).click();
  await tap(phone, 'Save');
}

test("a blueprint becomes the ticket's checklist, is worked through with and without a signal, and is mailed", async ({
  phone,
  site,
}) => {
  // Four minutes for the test, as all its steps run in one go.
  test.setTimeout(240_000);
  const { page } = phone;
  const office = new Client(site.url);
  await office.signIn('admin');
  const checklists = async () =>
    (await office.api('/Janitorial/Checklist/getChecklistsByUser')).data as Record<string, string>[];
  // A locator is looked up anew at each use, so it also finds the row after the blueprint has
  // given way to the copy.
  const listed = page.locator('sv-checklist-line', { hasText: 'Restroom check' });

  await phone.signIn('staff');
  await openTicket(demoTicket.practice)(phone);
  await tap(phone, 'Checklists');
  await page.locator('.svDialog').getByRole('button', { name: 'Check In' }).click();
  await choose(phone, 'Status', 'Checklists');
  await listed.click();
  await tickTasks(phone, 3);
  await expect(area(phone)).toContainText('1 de 6');

  await test.step('the way back leads to the copy', async () => {
    // The first save made the copy, and the list must now lead there: one task of 12 is done, the
    // same one as in the area of 6.
    await tap(phone, 'Back');
    await expect(listed).toContainText('1 of 12');
    await listed.click();
  });
  await test.step('it gets a note and a photo, and keeps the ticks that were not saved yet', async () => {
    await area(phone).click();
    // Ticked but not saved. The note and photo screens lie between this tick and the save below.
    await task(phone, 1).click();
    await tap(phone, 'Add a note');
    await page.getByRole('textbox', { name: 'Note' }).fill('The palm is dry');
    await tap(phone, 'Save');
    // Saved unchanged, it closes too.
    await tap(phone, 'Read the note');
    await tap(phone, 'Save');
    await task(phone, 2).click();
    await tap(phone, '0 photos');
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    // The wait has to begin before the tap, or the event could pass unnoticed.
    const chooser = page.waitForEvent('filechooser');
    await tap(phone, 'Import Photo');
    await (await chooser).setFiles(drawings[0]);
    await expect(thumbnails(phone)).toHaveCount(1);
    await tap(phone, 'Back');
    // The tick from before the photo screen is still there. With tasks 1 and 2 added to task 3,
    // the area shows 3 of 6.
    await expect(task(phone, 2)).toBeChecked();
    await tap(phone, 'Save');
    await expect(area(phone)).toContainText('3 de 6');
  });
  // The saves have to reach the server before the signal goes.
  await phone.untilIdle();

  await test.step('without a signal ticks show everywhere at once', async () => {
    await phone.loseSignal();
    // Task 4 gets a tick and task 3 loses its own, so the count stays at 3; ticking task 3 again
    // makes it 4.
    await tickTasks(phone, 4, 3);
    await expect(area(phone)).toContainText('3 de 6');
    await tickTasks(phone, 3);
    await expect(area(phone)).toContainText('4 de 6');
    await tap(phone, 'Back');
    await expect(listed).toContainText('4 of 12');
    // The signal returns inside the wait, so that what was ticked offline is sent before the
    // check-out.
    await phone.untilSynced(() => phone.findSignal());
  });

  await test.step('the completed ticket turns it into a result, which is mailed', async () => {
    await tap(phone, 'Back');
    await tap(phone, 'Check Out');
    await page.getByRole('dialog', { name: 'Checklists' }).getByRole('button', { name: 'Yes' }).click();
    await page
      .getByRole('dialog')
      .filter({ hasText: 'Completed?' })
      .getByRole('button', { name: 'Yes' })
      .click();
    await tap(phone, 'Turn Clock OFF');
    // The address of the schedule goes on after this part, so a pattern covers the rest.
    await expectScreen(phone, '/member/schedules/.*');
    await openTicket(demoTicket.practice)(phone);
    await tap(phone, 'Checklists');
    await listed.click();
    await tap(phone, 'Email');
    await tap(phone, 'Continue');
    await page.getByRole('textbox', { name: 'To' }).fill('front@x.example');
    await page.getByRole('button', { name: 'Send' }).first().click();
    await tap(phone, 'OK');
    await expect(page.getByRole('button', { name: /Email Verification/ })).toBeVisible();
  });

  const all = await checklists();
  const { id } = all.find((row) => row['checklistName'] === 'Restroom check' && row['customerId'] === '12')!;
  // A copy names its blueprint, so a second copy would turn up in `others`.
  const [copy, ...others] = all.filter(({ originalChecklistId }) => originalChecklistId === id);
  expect(others).toEqual([]);
  // The four ticks belong to the copy, which is now a result. The blueprint must still have none.
  expect(copy).toMatchObject({ isResults: '1', completedTasks: '4' });
  expect(all.find((row) => row['id'] === id)).toMatchObject({ completedTasks: '0' });
});
