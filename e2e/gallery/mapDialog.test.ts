/*
 * Opens the map dialog, waits for its address and a loaded map tile, then prints it and checks the
 * popup's picture and text.
 */
import { expect, test } from './gallery.ts';

test('finds a building by its address, and prints its name with a picture of the map', async ({
  gallery,
  page,
}) => {
  // The printed page stays open, to be looked at.
  await page.context().addInitScript(() => {
    window.print = () => undefined;
    window.close = () => undefined;
  });
  await gallery.open('dialogs');
  await page.getByRole('button', { name: 'buildingMap' }).click();
  const dialog = page.getByRole('dialog', { name: 'Harbor Dental' });
  await expect(dialog.getByText('100 Alder St')).toBeVisible();
  await expect(dialog.locator('.leaflet-tile-loaded').first()).toBeVisible();

  // The wait starts before the click, since a popup that opens ahead of it would be missed.
  const opened = page.waitForEvent('popup');
  await dialog.getByRole('button', { name: 'Print' }).click();
  const paper = await opened;
  await expect(paper.locator('img')).toHaveAttribute('src', /center=45\.5231,-122\.6765&zoom=15/);
  await expect(paper.locator('p')).toHaveText('Harbor Dental\n100 Alder St\nPortland OR');
});
