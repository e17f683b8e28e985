import { Client } from '../../../server/testing/client.ts';
import { expect, type Phone } from '../../support/app.ts';
import { store, stored } from '../../support/screens.ts';
import { inTurn, open, tap, type Step } from '../../tour/steps.ts';

/** Leaves the bid screens, and stores the trade that they will show next. */
export const startIn =
  (selectedModule: string): Step =>
  async (phone) => {
    await open('member.home')(phone);
    await expect(phone.page.getByRole('button', { name: 'Main menu' })).toBeVisible();
    await expect(phone.page.locator('sv-bids')).toHaveCount(0);
    await store(phone, { bidSelectModule: JSON.stringify({ selectedModule }) });
  };

/** Picks from the drop-down with this label. */
export const pick = (label: string, option: string | RegExp): Step =>
  inTurn(tap(new RegExp(`^${label}:`)), tap(option, 'option'));

export const tick =
  (work: string, frequency?: string): Step =>
  async (phone) => {
    await phone.page.getByRole('checkbox', { name: work, exact: true }).check();
    if (frequency) await pick(`${work}, frequency`, frequency)(phone);
  };

/** From the main menu to a trade's list, past the reminders of the first visit to the disinfecting bids. */
export const openList =
  (menuEntry: string): Step =>
  async (phone) => {
    await phone.openFromMenu('Bids');
    await tap(menuEntry)(phone);
    if (menuEntry === 'Disinfecting') await tap('OK')(phone);
  };

export const startNewBid = (menuEntry: string): Step => inTurn(openList(menuEntry), tap('New Bid'));

export const forCustomer = (name: string | RegExp): Step =>
  inTurn(pick('Prospect or customer', 'Customer'), pick('Customer', name));

/** Waits for the Info tab of the bid with this name. */
export async function expectBid({ page }: Phone, name: string): Promise<void> {
  await expect(page).toHaveURL(/bid\/info$/);
  await expect(page.locator('sv-bid').getByRole('textbox', { name: /^(Bid|Name)$/ })).toHaveValue(name);
}

/** The active bid of a trade as the server holds it. `address` is its table, as in "/Maid/Report". */
export async function onServer(phone: Phone, slot: string, address: string): Promise<unknown> {
  const slots = JSON.parse((await stored(phone, 'bids'))!) as Record<string, { id: string }>;
  const client = new Client(phone.site.url);
  await client.signIn('master');
  return (await client.api(`${address}/getReportDataForMobile`, { reportId: slots[slot].id })).data;
}
