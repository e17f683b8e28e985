import { Phone } from './app.ts';
import { enterAddress, stored } from './screens.ts';

export const storedToken = async (phone: Phone) =>
  (JSON.parse((await stored(phone, 'user')) ?? '{}') as { token?: string }).token;

/** The line in which the sign-in screens say what happened. */
export const message = ({ page }: Phone) => page.getByRole('alert');

export const tap = ({ page }: Phone, name: string) => page.getByRole('button', { name, exact: true }).click();

/** How often a password has been checked at the server. */
export async function signInsAt({ site }: Phone): Promise<number> {
  const arrivals = await site.server.arrivals();
  return arrivals.filter(({ body }) => JSON.stringify(body ?? '').includes('saveCredentials')).length;
}

/** As if the kept token had that many seconds left. The server no longer takes it. */
export function ageToken({ page }: Phone, seconds: number): Promise<void> {
  return page.evaluate((seconds) => {
    const user = JSON.parse(localStorage.getItem('user')!) as object;
    const claims = btoa(JSON.stringify({ exp: Date.now() / 1000 + seconds }));
    localStorage.setItem('user', JSON.stringify({ ...user, token: `head.${claims}.signature` }));
  }, seconds);
}

/** Every change of screen asks the server something. */
export const changeScreen = (phone: Phone) => enterAddress(phone, '/member/employees');

/** A kill makes local storage forget its last seconds. The function that this gives takes it back to now. */
export async function rememberStorage({ page }: Phone): Promise<() => Promise<void>> {
  const values = await page.evaluate(() => ({ ...localStorage }));
  return () => page.evaluate((values) => void Object.assign(localStorage, values), values);
}

/**
 * Closes the page and opens a new one. It opens a signed-in screen, since a browser keeps no password with which
 * the login screen could sign in again, as it does on a phone.
 */
export async function reopen({ page, site }: Phone): Promise<Phone> {
  const next = await page.context().newPage();
  await page.close();
  await next.goto(`${site.url}/Mobile/#/member/home`);
  await next.getByRole('button', { name: 'Main menu', includeHidden: true }).waitFor();
  return new Phone(next, site);
}
