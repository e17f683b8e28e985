/*
 * Types, picks and clears dates and times, and compares each field with the text that the page
 * prints for its value. That text also shows what the field alone does not, such as a date outside
 * the limits or half a time.
 */
import { expect, test } from './gallery.ts';

test('"Unschedule" clears a date, and unreadable text too', async ({ page, gallery }) => {
  await gallery.open('schedule');
  const field = page.getByRole('textbox', { name: 'Schedule' });
  // One text is a date and the other is none, and both must end as a plain "no date". The text is
  // compared as a whole, so a leftover "unreadable" would fail.
  for (const [text, said] of [
    ['05/20/2024', 'Mon May 20 2024 outsideLimits'],
    ['tomorrow', 'no date unreadable'],
  ]) {
    await field.fill(text);
    await expect(page.locator('#date')).toHaveText(said);
    await page.getByRole('button', { name: 'Open calendar' }).first().tap();
    await page.getByRole('button', { name: 'Unschedule' }).tap();
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(page.locator('#date')).toHaveText('no date');
    await expect(field).toHaveValue('');
  }
});

test('a date that is only picked opens its calendar from the text', async ({ page, gallery }) => {
  await gallery.open('schedule');
  const field = page.getByRole('textbox', { name: 'Reminder' });
  await expect(field).not.toBeEditable();
  await field.tap();
  await expect(page.getByRole('button', { name: 'May 10, 2024' })).toBeDisabled();
  await expect(page.getByRole('button', { name: 'Unschedule' })).toBeHidden();
  await page.getByRole('button', { name: 'May 21, 2024' }).tap();
  await expect(field).toHaveValue('05/21/2024');
});

test('a time field tells a time, half a time and none apart', async ({ page, gallery }) => {
  await gallery.open('schedule');
  const [start, end] = ['Start', 'End'].map((name) => page.getByRole('textbox', { name }));
  const said = page.locator('#time');
  await expect(start).toHaveValue('00:05');
  // The keys replace the 00:05 in the field, and the P makes 09:37 an evening time, 21h37.
  await start.pressSequentially('0937P');
  await expect(said).toHaveText('21h37 to none');

  await end.pressSequentially('11');
  await expect(said).toHaveText('21h37 to invalid');
  // The value is invalid at once, but the message waits until the field is left.
  await expect(page.getByRole('alert')).toBeHidden();
  await end.blur();
  await expect(page.getByRole('alert')).toHaveText('Enter a valid time');

  await page.getByLabel('Any time').check();
  await expect(said).toHaveText('none to none');
  await expect(start).toHaveValue('');
  await expect(page.getByRole('button', { name: 'Open clock: End' })).toBeDisabled();
});
