/*
 * Checks that a field scrolled behind the tabs moves below them once it has the focus.
 */
import { expect, test } from '../customers/support/customerForm.ts';

test.use({ viewport: { width: 360, height: 640 } });

test('a field under the tab bar comes into view when it gets the focus', async ({ phone, form, page }) => {
  await phone.signIn();
  await form.open('Harbor Dental');
  const field = form.field('Customer');
  const tabs = (await page.getByRole('navigation', { name: 'Tabs' }).boundingBox())!;
  const top = async () => (await field.boundingBox())!.y;
  // With the field at 300 and the tabs at 100, this scrolls by 204 and leaves the field at 96.
  await page.locator('main').evaluate((main, by) => main.scrollBy(0, by), (await top()) - tabs.y + 4);
  expect(await top()).toBeLessThan(tabs.y);

  await field.focus();
  await expect.poll(top).toBeGreaterThanOrEqual(tabs.y + tabs.height - 1);
});
