/*
 * Checks that the default user's sign-in leads to the company's name.
 */
import { expect, test } from './support/app.ts';

test('a user signs in and sees the company', async ({ phone }) => {
  await phone.signIn();
  await expect(phone.page.getByText('Brightside Cleaning')).toBeVisible();
});
