/*
 * Opens the dialog on a small screen, where a ratio of 1 demands that the reason and the button
 * are wholly in view.
 */
import { expect, test } from './gallery.ts';

test('a long list of completed tasks leaves its reason and its button in view', async ({ page, gallery }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await gallery.open('taskDialogs');
  await page.getByRole('button', { name: 'completedItems' }).tap();
  await expect(page.getByText("The schedule can't be changed")).toBeInViewport({ ratio: 1 });
  await expect(page.getByRole('button', { name: 'OK' })).toBeInViewport({ ratio: 1 });
});
