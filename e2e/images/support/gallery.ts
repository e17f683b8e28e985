import { readFileSync } from 'node:fs';
import { expect, type Phone } from '../../support/app.ts';
import { store } from '../../support/screens.ts';
import { tap } from '../../support/session.ts';
import { open, type Step } from '../../tour/steps.ts';

/** Drawings of the demo data, each with other bytes. */
export const drawings = ['floorBefore', 'wetFloor', 'floorAfter', 'crackedTiles', 'cleanTiles'].map(
  (name) => `server/demo/images/${name}.jpg`,
);

export const base64Of = (file: string) => readFileSync(file, 'base64');

export const thumbnails = ({ page }: Phone) => page.getByRole('button', { name: /^Photo \d/ });

/** From a ticket's tab with the camera button into the gallery, where it imports these files. */
export async function takePhotos(phone: Phone, files: string[]): Promise<void> {
  await tap(phone, 'Add Photo');
  await importPhotos(phone, files);
}

/** In a gallery that shows its photos already. */
export async function importPhotos(phone: Phone, files: string[]): Promise<void> {
  const { page } = phone;
  const before = await thumbnails(phone).count();
  for (const [at, file] of files.entries()) {
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    const chooser = page.waitForEvent('filechooser');
    await tap(phone, 'Import Photo');
    await (await chooser).setFiles(file);
    await expect(thumbnails(phone)).toHaveCount(before + at + 1);
  }
}

/** The same, then saves them and is back on the tab. Gives the base64 text of each photo as the app made it. */
export async function addPhotos(phone: Phone, files: string[]): Promise<string[]> {
  await takePhotos(phone, files);
  const photos = await thumbnails(phone)
    .locator('img')
    .evaluateAll((images: HTMLImageElement[]) => images.map(({ src }) => src.split(',')[1]));
  await tap(phone, 'Back');
  await expect(phone.page).toHaveURL(/tickets/);
  return photos;
}

/** No screen opens the slideshow yet, so it is put into the back history, where a viewer without a photo leads. */
export const openSlideshow =
  (imageList: object[]): Step =>
  async (phone) => {
    await phone.page.goto(`${phone.site.url}/Mobile/icon.svg`);
    const history = JSON.stringify([{ name: 'member.imageViewFromSrc', params: { imageList } }]);
    await store(phone, { history });
    await open('member.imageView')(phone);
  };
