/*
 * Ticks and unticks employees in the assignment dialog of a ticket and of an inspection, and reads
 * the result from the list of names. The first test makes requests fail on the way and then looks
 * at the server's log for what was sent; the second checks that a change of one person leaves the
 * others assigned.
 */
import { Client } from '../../server/testing/client.ts';
import { demoInspection, openInspection } from '../inspections/support/demoInspections.ts';
import { expect, test } from '../support/app.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';
import { button } from '../tickets/support/ticketList.ts';

test('employees are assigned once, whatever fails on the way', async ({ phone }) => {
  const { page, site } = phone;
  const names = page.locator('sv-assigned-staff li');
  await phone.signIn();
  await openTicket(demoTicket.stain)(phone);
  await expect(names).toHaveText(['Luis Romero']);

  // Each rule works once. The failed list brings up the alert and keeps Save disabled until Try
  // again has loaded the employees.
  await site.server.add({ address: '/getAssignedEmployees', times: 1, effect: 'fail' });
  await site.server.add({ address: '/assignEmployees', times: 1, effect: 'cut' });
  await button(phone, '+ Assign').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(button(phone, 'Save')).toBeDisabled();
  await button(phone, 'Try again').click();
  await expect(page.getByRole('checkbox', { name: 'Luis Romero' })).toBeChecked();

  await page.getByRole('checkbox', { name: 'Ben Fischer' }).check();
  // Leaving with an unsaved tick raises a question, and Go Back has to keep the tick, because the
  // next Save sends it.
  await page.getByRole('navigation', { name: 'Shortcuts' }).getByText('Alerts').click();
  await button(phone, 'Go Back').click();
  await button(phone, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('could not be assigned');
  await button(phone, 'OK').click();

  await page.getByRole('searchbox').fill('ana');
  await page.getByRole('searchbox').press('Enter');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await page.getByText('Ana Castillo').click();
  await button(phone, 'Save').click();
  await expect(names).toHaveText(['Ana Castillo', 'Ben Fischer', 'Luis Romero']);
  const saves = (await site.server.arrivals()).filter(({ url }) => url.endsWith('/assignEmployees'));
  // The first save carried 92, Ben Fischer, and was answered by an error, yet he is in the list of
  // names. The second carries only 91, Ana Castillo, so nobody is inserted twice.
  expect(saves.map(({ body }) => (body as { toInsert: string[] }).toInsert)).toEqual([['92'], ['91']]);
});

test('a cleaner on an inspection stays on it until they are unticked', async ({ phone }) => {
  const { page, site } = phone;
  const names = page.locator('sv-assigned-staff li');
  const office = new Client(site.url);
  await office.signIn('admin');
  const task = { assignedId: demoInspection.monthly, assignedType: 'Inspection' };
  const cleaner = { toDelete: [], toInsert: ['91'] };
  // Done before the phone signs in, so the app meets this assignment as one that already exists.
  await office.api('/Janitorial/EmployeeAssignments/assignEmployees', { ...cleaner, ...task });

  await phone.signIn();
  await openInspection(demoInspection.monthly)(phone);
  const change = async (name: string, isTicked: boolean) => {
    await button(phone, '+ Assign').click();
    await page.getByRole('checkbox', { name }).setChecked(isTicked);
    await button(phone, 'Save').click();
  };
  await change('Maria Alvarez', true);
  await expect(names).toHaveText(['Ana Castillo', 'Emma Tremblay', 'Maria Alvarez']);
  await change('Ana Castillo', false);
  await expect(names).toHaveText(['Emma Tremblay', 'Maria Alvarez']);
});
