import { expect, type Phone } from '../../support/app.ts';
import { demoBids, openBid, type DemoBid } from './demoBids.ts';
import { measuring } from './measuring.ts';

/** What people do on the price worksheets. */
export function pricing(phone: Phone) {
  const { page } = phone;
  const actions = measuring(phone);
  return {
    ...actions,
    /** The price for a visit on each card. */
    prices: page.locator('sv-price-range.large output'),
    async recalculate() {
      await actions.tap('Recalculate');
      await expect(page.getByText('Calculating...')).toBeVisible();
      await expect(page.getByText('Calculating...')).toBeHidden();
    },
    /** The header's "Save", until its mark has gone. */
    async save() {
      await actions.tapHeader('Save');
      await expect(page.locator('.saveModal')).toBeVisible();
      await expect(page.locator('.saveModal')).toBeHidden();
    },
  };
}

/** Opens the bid's worksheet as a user who thinks in square metres. */
export async function openMetricPrice(phone: Phone, bid: DemoBid, trade: keyof typeof demoBids) {
  await phone.page.evaluate(() => {
    const user = JSON.parse(localStorage.getItem('user')!) as object;
    localStorage.setItem('user', JSON.stringify({ ...user, unitType: 'metric' }));
  });
  await openBid(phone, bid, `price.${trade}`);
}
