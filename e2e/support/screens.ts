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

/** As the app does, which keeps a copy for each browser tab. Null removes a value. */
export const store = ({ page }: Pick<Phone, 'page'>, values: Record<string, string | null>) =>
  page.evaluate((values) => {
    for (const [key, value] of Object.entries(values)) {
      for (const [storage, name] of [[localStorage, key] as const, [sessionStorage, `tab ${key}`] as const]) {
        if (value === null) storage.removeItem(name);
        else storage.setItem(name, value);
      }
    }
  }, values);
