import { addressOf } from '../../src/wiring/states/testing/addressOf.ts';
import type { Phone } from '../support/app.ts';

/** One thing that a user does on the way to a screen. */
export type Step = (phone: Phone) => Promise<unknown>;

export const inTurn =
  (...steps: Step[]): Step =>
  async (phone) => {
    for (const step of steps) await step(phone);
  };

/** A state's URL, less its origin. */
export const pathOf = (state: string) =>
  `/${state.startsWith('registration.') ? 'SignUp' : 'Mobile'}/#${addressOf(state)}`;

/** Opens a state by its URL, as a bookmark does. */
export const open =
  (state: string, parameters = ''): Step =>
  async (phone) => {
    const { page, site, address } = phone;
    await phone.untilSaved();
    await page.goto((site.url + pathOf(state)).replace(`${site.url}/Mobile/`, address) + parameters);
  };

/** A control with this very name. */
export const tap =
  (name: string | RegExp, role: 'button' | 'checkbox' | 'link' | 'option' = 'button'): Step =>
  ({ page }) =>
    page.getByRole(role, { name, exact: true }).first().click();

export const tapText =
  (text: string): Step =>
  ({ page }) =>
    page.getByText(text, { exact: true }).filter({ visible: true }).first().click();

/** Types into fields by their labels. */
export const fill =
  (texts: Record<string, string>): Step =>
  async ({ page }) => {
    for (const [label, text] of Object.entries(texts)) {
      await page.getByLabel(label, { exact: true }).and(page.locator(':not([type=radio])')).fill(text);
    }
  };

/** Picks an option of a native `<select>`. */
export const select =
  (label: string, option: string): Step =>
  ({ page }) =>
    page.getByLabel(label, { exact: true }).selectOption(option);

/** For a step that needs the screen before it to be complete. */
export const see =
  (text: string): Step =>
  ({ page }) =>
    page.getByText(text).filter({ visible: true }).first().waitFor();

/** Types into the search field of the open drop-down. */
export const search =
  (text: string): Step =>
  ({ page }) =>
    page.getByRole('combobox').fill(text);
