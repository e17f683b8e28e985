import { expect } from '../../support/app.ts';
import { store } from '../../support/screens.ts';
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
