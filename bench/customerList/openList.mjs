// Signs in and opens the drop-down of all customers: the `--prepare` module of a scroll measurement, whose
// `--scroller` is `[role=listbox]`. OFFLINE=1 takes the signal away first.

export async function signIn(page) {
  await page.goto(new URL('#/login?app=Y', page.url()).href);
  await page.getByLabel('Username').fill('master');
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByLabel('Password', { exact: true }).fill('clean123');
  await page.keyboard.press('Enter');
  await page.waitForURL(/#\/member\/home/);
  await page.waitForLoadState('networkidle');
  await page.locator('.syncModal').waitFor({ state: 'detached' });
}

export async function openCustomers(page) {
  await page.evaluate(() => (location.hash = '/member/customers'));
  await page.getByText('Select Existing').click();
  await page.getByRole('option').first().waitFor();
}

export async function goHome(page) {
  await page.keyboard.press('Escape');
  await page.evaluate(() => (location.hash = '/member/home'));
  await page.locator('sv-home').waitFor();
}

export default async function openList(page) {
  await signIn(page);
  await openCustomers(page);
  if (!process.env.OFFLINE) return;
  await goHome(page);
  await page.context().setOffline(true);
  await openCustomers(page);
}
