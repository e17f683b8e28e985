/*
 * Edits a planned inspection on a desktop screen and reads the outcome from the server through a
 * second sign-in, not from the form. It saves one inspection first, then a change for those that
 * follow as well.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { fill, inTurn, tap } from '../tour/steps.ts';
import { openInspection } from './support/demoInspections.ts';

test.use({ viewport: { width: 1280, height: 800 } });

/** The generated inspections of that name which are still to come, by their dates. */
async function upcoming({ site }: Phone) {
  const office = new Client(site.url);
  await office.signIn('admin');
  const rows = (
    await office.api('/Janitorial/Inspections/viewList', {
      name: 'Gym and lockers',
      inspectionStatus: 'Open',
    })
  ).data as { id: string; scheduledDate: string; budgetHours: string; notes: string | null }[];
  // The Z makes the date count as UTC, whatever the time zone of the machine.
  return rows
    .filter(({ scheduledDate }) => Date.parse(`${scheduledDate}Z`) > Date.now())
    .sort((a, b) => a.scheduledDate.localeCompare(b.scheduledDate));
}

test('the web site at a desk edits an inspection in place, and those that follow it', async ({ phone }) => {
  const { page, site } = phone;
  await page.goto(`${site.url}/Mobile/#/login`);
  await phone.typeSignIn('master', 'clean123');
  await page.waitForURL(/#\/member\//);
  const [first, second] = await upcoming(phone);
  await openInspection(first.id)(phone);

  // The next save leaves a colleague's budget alone.
  const office = new Client(site.url);
  await office.signIn('admin');
  // The form was opened before this change and has not seen it, so saving the notes must not write
  // the older budget back.
  await office.api(`/Janitorial/Inspections/${first.id}`, { budgetHours: '4.5' });
  await page.getByRole('textbox', { name: 'Notes' }).fill('Ring twice');
  await tap('Save')(phone);
  await expect
    .poll(async () => (await upcoming(phone))[0])
    .toMatchObject({ id: first.id, budgetHours: '4.5', notes: 'Ring twice' });

  await fill({ 'Budget hours': '2', 'Budget minutes': '75' })(phone);
  await page.getByRole('textbox', { name: 'Notes' }).fill('Use the <side> door');
  await tap('Save')(phone);
  // 75 minutes are refused and the form stays open, so just the minutes are corrected next.
  await page.getByRole('dialog', { name: 'Minutes must be less than 60' }).getByRole('button').click();

  await fill({ 'Budget minutes': '15' })(phone);
  await tap('More ways to save')(phone);
  await page.getByRole('menuitem', { name: 'Update Future Inspections' }).click();
  await inTurn(tap('Update'), tap('OK'))(phone);
  // 2 hours and 15 minutes are stored as 2.25, and the angle brackets as entities.
  const changed = { budgetHours: '2.25', notes: 'Use the &lt;side&gt; door' };
  // Exactly two inspections may be left to come, since the lengths must match as well.
  expect(await upcoming(phone)).toMatchObject([
    { ...changed, id: first.id },
    { ...changed, id: second.id },
  ]);
});
