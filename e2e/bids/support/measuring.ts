import { expect, type Phone } from '../../support/app.ts';
import { fill, tap } from '../../tour/steps.ts';

/** What people do on the measuring screens. */
export function measuring(phone: Phone) {
  const { page } = phone;
  const header = page.locator('#mainMenuMobile');
  return {
    tap: (name: string | RegExp) => tap(name)(phone),
    fill: (texts: Record<string, string>) => fill(texts)(phone),
    tapHeader: (name: string) => header.getByRole('button', { name, exact: true }).click(),
    async pick(label: string, option: string) {
      await page
        .getByRole('button', { name: `${label}:` })
        .first()
        .click();
      await page.getByRole('option', { name: option, exact: true }).click();
    },
    /** Expects a message, and answers it with "OK". */
    async confirm(message: string) {
      const dialog = page.getByRole('dialog').filter({ hasText: message });
      await dialog.getByRole('button', { name: 'OK' }).click();
      await expect(dialog).toHaveCount(0);
    },
    /** The first total on the screen. */
    total: page.locator('sv-big-figure').first(),
    rooms: page.locator('sv-room-list li'),
    /** The bodies of the requests that reached an action. */
    async sentTo(action: string) {
      const arrivals = await phone.site.server.arrivals();
      return arrivals.filter(({ url }) => url.includes(`/${action}`)).map(({ body }) => body);
    },
  };
}
