/*
 * Fills in and switches the supervisors whom the staff can contact, and checks on the Test tab
 * what the staff would see. The first test goes through the form's refusals one after another and
 * then a save that fails halfway; the second leaves edits unsaved and tries both answers to the
 * question that follows.
 */
import { expect, test } from '../support/app.ts';
import { button } from '../tickets/support/ticketList.ts';

test('a first supervisor is named, once, and the staff may call them', async ({ phone }) => {
  const { page, site } = phone;
  const first = page.locator('sv-supervisor-entry').first();
  // Each call is one rejected Save. The form keeps its entries, so the next line of the test
  // corrects just the field that was complained about.
  const refusal = async (text: string) => {
    await button(phone, 'Save').last().click();
    await expect(page.getByRole('dialog')).toContainText(text);
    await button(phone, 'OK').click();
  };
  await phone.signIn('other');
  await phone.openFromMenu('Supervisor');
  await first.getByLabel('Name').fill('Nina Holm');
  await refusal('Enter Mobile #');
  await first.getByLabel('Mobile').fill('503 555 0108');
  await refusal('Select Call and/or Text');
  await first.getByLabel('Text').check();
  // The number ending in 0108 is refused for texting and the one ending in 0101 is accepted, so
  // the check concerns the number itself and not merely whether the field is filled.
  await refusal('Mobile # required to text');
  await first.getByLabel('Mobile').fill('503 555 0101');

  // Saving a new supervisor takes a request that creates the record and this one. Only this one
  // fails, so the retry has to go on with the record that exists; a second creation would make the
  // count below 2.
  await site.server.add({ address: '/saveContactSupervisor', times: 1, effect: 'fail' });
  await refusal('could not be saved');
  await button(phone, 'Save').last().click();
  await expect(page.locator('.saveModal')).toBeVisible();
  const created = (await site.server.arrivals()).filter(({ url }) => url.endsWith('/EmployeeSupervisor'));
  expect(created).toHaveLength(1);

  await page.getByRole('navigation', { name: 'Tabs' }).getByText('Test').click();
  await expect(page.getByText('Nina Holm')).toBeVisible();
  await expect(page.getByText('(503) 555-0101')).toBeVisible();
  await expect(button(phone, 'Text')).toBeEnabled();
  // Only Text was ticked, so no Call button may be offered.
  await expect(button(phone, 'Call')).toHaveCount(0);
});

test('edits of one supervisor are kept or dropped before the other one is chosen', async ({ phone }) => {
  const { page } = phone;
  const name = page.locator('sv-supervisor-entry').first().getByLabel('Name');
  await phone.signIn();
  await phone.openFromMenu('Supervisor');
  await name.fill('Emma T.');

  await page.getByLabel('Supervisor 2').click();
  await button(phone, 'Go Back').click();
  await expect(page.getByLabel('Supervisor 1')).toBeChecked();
  await expect(name).toHaveValue('Emma T.');

  await page.getByLabel('Supervisor 2').click();
  await button(phone, "Don't Save").click();
  await expect(page.getByLabel('Supervisor 2')).toBeChecked();
  // The first entry shows its saved name again, so the edit was dropped and not carried along with
  // the switch.
  await expect(name).toHaveValue('Emma Tremblay');
  await button(phone, 'Save').last().click();

  await page.getByRole('navigation', { name: 'Tabs' }).getByText('Test').click();
  await expect(page.getByText('Tom Becker')).toBeVisible();
});
