/*
 * Binds locators and steps for the bid list and the Info tab to one phone, and adds two looks
 * behind the screen. Steps that change something wait for its visible end, such as a dialog that
 * closes or a save mark that goes, while `ask` and `sentTo` show what the server holds and what
 * reached it.
 */
import { Client } from '../../../server/testing/client.ts';
import { expect, type Phone } from '../../support/app.ts';

/** What people do on the list of bids and on a bid's Info tab. */
export function infoTab({ page, site }: Phone) {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  // The button's name goes on after the colon, so only its start is matched. If several match, the
  // last one in the document counts.
  const dropDown = (label: string) => page.getByRole('button', { name: new RegExp(`^${label}:`) }).last();
  return {
    button,
    dropDown,
    name: page.getByRole('textbox', { name: /^(Bid|Name)$/ }),
    header: page.locator('#mainMenuMobile'),
    async pick(label: string, option: string | RegExp) {
      await dropDown(label).click();
      await page.getByRole('option', { name: option, exact: true }).click();
    },
    async answer(question: string | RegExp, answer = 'OK') {
      const dialog = page.getByRole('dialog').filter({ hasText: question });
      await dialog.getByRole('button', { name: answer, exact: true }).click();
      await expect(dialog).toHaveCount(0);
    },
    /** Waits until the save mark has come and gone. */
    async saved() {
      await page.locator('.saveModal').waitFor();
      await page.locator('.saveModal').waitFor({ state: 'detached' });
    },
    /** What the server answers now. */
    async ask(path: string, body?: object): Promise<unknown> {
      const client = new Client(site.url);
      await client.signIn('master');
      // A path that ends in a slash and digits is read with GET, and other paths are posted.
      return (await client.api(path, body, /\/\d+$/.test(path) ? 'GET' : 'POST')).data;
    },
    async sentTo(action: string) {
      const arrivals = await site.server.arrivals();
      return arrivals.filter(({ url }) => url.includes(`/${action}`)).map(({ body }) => body);
    },
  };
}
