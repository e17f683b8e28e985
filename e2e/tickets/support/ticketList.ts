import { expect, type Phone } from '../../support/app.ts';

export const button = ({ page }: Phone, name: string) =>
  page.locator('main, header, .svDialog').getByRole('button', { name, exact: true });

/** The names in the rows that are drawn. */
export const listedNames = ({ page }: Phone) => page.locator('sv-task-line .name');

export const listedRow = ({ page }: Phone, text: string) => page.locator('sv-task-line', { hasText: text });

/** Picks an entry of a filter menu. The rows from before stay until the others are there. */
export async function choose({ page }: Phone, menu: string, entry: string): Promise<void> {
  await page
    .locator('sv-filter-menus')
    .getByRole('button', { name: `${menu}:` })
    .click();
  await page.getByRole('menuitem', { name: entry, exact: true }).click();
  await expect(page.getByRole('menu')).toHaveCount(0);
  await expect(page.locator('sv-paged-list[aria-busy=true]')).toHaveCount(0);
}

export async function searchTickets({ page }: Phone, text: string): Promise<void> {
  await page.getByPlaceholder('Search').fill(text);
  await page.keyboard.press('Enter');
}

/** From the list of all tickets to the filled-in form of a new one for Harbor Dental's North Clinic. */
export async function fillNewTicket(phone: Phone, name: string): Promise<void> {
  const { page } = phone;
  await button(phone, 'Add').click();
  await page.getByText('Select...').click();
  await page.getByRole('combobox').fill('North Clinic');
  await page.getByRole('option', { name: 'North Clinic' }).click();
  await page.getByPlaceholder('Enter a ticket name').fill(name);
  await button(phone, 'Continue').click();
  await page.getByPlaceholder('Instructions').fill('Use the quiet machine.');
}

/** From the list of all tickets to the Info tab of a new one, with or without a signal. */
export async function makeTicket(phone: Phone, name: string): Promise<void> {
  await fillNewTicket(phone, name);
  await button(phone, 'Create').first().click();
  await expect(phone.page).toHaveURL(/ticketInfo/);
}
