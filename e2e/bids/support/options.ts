import type { Phone } from '../../support/app.ts';
import { measuring } from './measuring.ts';

/** What people do in the options of a bid's areas. */
export function options(phone: Phone) {
  const { page } = phone;
  const steps = measuring(phone);
  return {
    ...steps,
    areas: page.locator('sv-area-list-editor').getByRole('listitem'),
    rows: page.locator('sv-options-view-jan li'),
    row: (text: string) => page.locator('sv-options-view-jan li').filter({ hasText: text }),
    tapInDialog: (name: string) =>
      page.getByRole('dialog').getByRole('button', { name, exact: true }).click(),
    async moveToTop(name: string) {
      await steps.tap(`Move ${name}`);
      await page.getByRole('menuitem', { name: 'Move to top' }).click();
    },
    /** Waits for the save mark to come and go. */
    async saved() {
      await page.locator('.saveModal').waitFor();
      await page.locator('.saveModal').waitFor({ state: 'detached' });
    },
  };
}
