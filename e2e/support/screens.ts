import { expect, type Phone } from './app.ts';

/** As a typed address or a link does. */
export async function enterAddress({ page }: Phone, address: string): Promise<void> {
  await page.evaluate((address) => (location.hash = address), address);
}

export async function expectScreen({ page }: Phone, address: string): Promise<void> {
  await expect(page).toHaveURL(new RegExp(`#${address}(\\?.*)?$`));
}

/** Resolves when the screen is there, which must have another title than the one before. */
export async function openScreen(phone: Phone, address: string): Promise<void> {
  const header = phone.page.locator('#mainMenuMobile');
  const before = await header.innerText();
  await enterAddress(phone, address);
  await expect.poll(() => header.innerText()).not.toBe(before);
  await expectScreen(phone, address);
}

/** As any screen does that leads to a page of the web site. */
export async function openSitePage({ page, site }: Phone, path: string): Promise<void> {
  await page.evaluate(
    (detail) => window.dispatchEvent(new CustomEvent('loadremotecontent', { detail })),
    site.url + path,
  );
}

export const stored = ({ page }: Phone, key: string) =>
  page.evaluate((key) => localStorage.getItem(key), key);

export const store = ({ page }: Phone, values: Record<string, string>) =>
  page.evaluate((values) => void Object.assign(localStorage, values), values);
