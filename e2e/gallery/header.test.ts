/*
 * Drives the header's calendar, title and tabs on a screen of 360 by 640 pixels. The output shows
 * the day that the header hands over, so an empty output means that no day was handed over.
 */
import { expect, test } from './gallery.ts';

test.use({ viewport: { width: 360, height: 640 } });

test('the calendar hands the day to the screen and keeps the time of day', async ({ gallery, page }) => {
  await gallery.open('header');
  await page.getByRole('button', { name: 'date picker' }).click();
  await page.getByRole('button', { name: 'September' }).click();
  await page.getByRole('button', { name: 'Next month' }).click();
  await page.getByRole('button', { name: 'October 31, 2024' }).click();
  // The day changes from September to October while the time stays at 9:30.
  await expect(page.locator('output')).toHaveText('Thu Oct 31 2024 9:30');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  // The header now names the new month. Picking the day that is already chosen must close the
  // calendar as well.
  await page.getByRole('button', { name: 'October' }).click();
  await page.getByRole('button', { name: 'October 31, 2024' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('the phone app refuses another day while it is offline', async ({ gallery, page }) => {
  // Nothing in the gallery reports a connection.
  await page.addInitScript(() => localStorage.setItem('mobileApp', 'Y'));
  // Opened after the init script is registered, since such a script takes effect from the next
  // navigation on and runs before the page's own code.
  await gallery.open('header');
  await page.getByRole('button', { name: 'date picker' }).click();
  await page.getByRole('button', { name: 'September' }).click();
  await page.getByRole('button', { name: 'September 20, 2024' }).click();
  await expect(page.getByText('Need internet connection')).toBeVisible();
  // The output is still empty, so the refused day did not reach the screen.
  await expect(page.locator('output')).toBeEmpty();
});

test('on a small phone a long title leaves the buttons whole, and the current tab is in view', async ({
  gallery,
  page,
}) => {
  await gallery.open('header');
  for (const name of ['Cancel', 'Save']) {
    await expect(page.getByRole('button', { name, exact: true })).toBeInViewport({ ratio: 1 });
  }
  // More than one element may be marked as current; the last one in document order is checked.
  await expect(page.locator('[aria-current]').last()).toBeInViewport({ ratio: 1 });
});
