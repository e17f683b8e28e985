import { expect, type Phone } from '../../support/app.ts';
import { stored } from '../../support/screens.ts';

export const button = ({ page }: Phone, name: string) =>
  page.locator('main, header, .svDialog').getByRole('button', { name, exact: true });

export const title = ({ page }: Phone) => page.locator('sv-header-centre');

export const storedJson = async (phone: Phone, key: string): Promise<unknown> =>
  JSON.parse((await stored(phone, key)) ?? 'null');

/** What the web site's pages would find in their session. */
export async function inSession({ page, site }: Phone, key: string): Promise<unknown> {
  return (await page.request.post(`${site.url}/session.php`, { data: { key } })).json();
}

/** On the list screen: opens the drop-down and gives what it offers for a search. */
export async function searchList({ page }: Phone, text = '') {
  if (!(await page.getByRole('listbox').count())) await page.getByText('Select Existing').click();
  await page.getByRole('combobox').fill(text);
  return page.getByRole('option');
}

export async function openRecord(phone: Phone, name: string, list = 'Customers'): Promise<void> {
  await phone.openFromMenu(list);
  await (await searchList(phone, name)).filter({ hasText: name }).click();
  await expect(button(phone, 'Expand notes')).toBeVisible();
}
