/*
 * Zooms a photo and a column of pages with two fingers, and reads the zoom from the width at which
 * the element is drawn. Both fit a width of 390 px at first, so 780 means twofold. Widths after a
 * gesture are polled, because the zoom may still be settling when the touches have ended.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './gallery.ts';
import { middleOf, touch, type Point } from './touch.ts';

const widthOf = async (element: Locator) => Math.round((await element.boundingBox())!.width);

/**
 * The fingers lie above and below the middle, and the two numbers are their distance: around y
 * 200, 40 to 360 moves them from 180 and 220 to 20 and 380.
 */
function pinch(page: Page, { x, y }: Point, from: number, to: number): Promise<void> {
  const finger = (side: number): [Point, Point] => [
    { x, y: y + (side * from) / 2 },
    { x, y: y + (side * to) / 2 },
  ];
  return touch(page, finger(-1), finger(1));
}

const swipe = (page: Page, fromX: number, toX: number) =>
  touch(page, [
    { x: fromX, y: 200 },
    { x: toX, y: 205 },
  ]);

test.beforeEach(async ({ page, gallery }) => {
  await gallery.open('pinchZoom');
  // Set by the library, once it is fetched.
  await expect(page.locator('sv-pinch-zoom .content').last()).toHaveCSS('user-select', 'none');
});

test('a photo zooms within its limits, and a swipe turns it only while it is not zoomed in', async ({
  page,
}) => {
  const photo = page.getByRole('img');
  await swipe(page, 300, 100);
  await expect(page.locator('output')).toHaveText('Photo 2');

  // The fingers ask for 360 / 40 = 9 times the width, but the zoom stops at 5.
  await pinch(page, { x: 195, y: 200 }, 40, 360);
  await expect.poll(() => widthOf(photo)).toBe(5 * 390);
  const { x } = await middleOf(photo);
  await swipe(page, 300, 100);
  await page.keyboard.press('ArrowRight');
  // Zoomed in, the swipe and the arrow key move the photo to the left instead of turning to
  // another one.
  await expect.poll(async () => (await middleOf(photo)).x).toBeLessThan(x - 100);
  await expect(page.locator('output')).toHaveText('Photo 2');

  await page.mouse.dblclick(195, 200);
  await expect.poll(() => widthOf(photo)).toBe(390);
  await swipe(page, 100, 300);
  await expect(page.locator('output')).toHaveText('Photo 1');
});

test('pages fit the width, zoom around the fingers, and fit again when the phone is turned', async ({
  page,
}) => {
  const pages = page.getByRole('region', { name: 'Proposal' }).locator('.content');
  const heading = page.getByRole('heading', { name: 'Page 3' });
  expect(await widthOf(pages)).toBe(390);
  await heading.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  const before = await middleOf(heading);
  await pinch(page, before, 100, 200);
  await expect.poll(() => widthOf(pages)).toBe(780);
  const after = await middleOf(heading);
  expect(Math.hypot(after.x - before.x, after.y - before.y)).toBeLessThan(10);

  await page.getByLabel('Break after page 3').tap();
  await expect(page.getByLabel('Break after page 3')).toBeChecked();

  // A second pinch goes on from the zoom reached.
  const at = (y: number) => ({ x: 195, y });
  // One finger rests at 500 and the other goes from 600 to 700, so their distance doubles and 780
  // px become 1560.
  await touch(page, [at(500), at(500)], [at(600), at(700)]);
  await expect.poll(() => widthOf(pages)).toBe(1560);

  await page.setViewportSize({ width: 900, height: 390 });
  await expect.poll(() => widthOf(pages)).toBe(840);
  await expect(page.getByRole('heading', { name: 'Page 1' })).toBeInViewport();
});
