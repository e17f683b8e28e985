/*
 * Moves rows of two lists by dragging, by menu and by arrow keys, and reads the new order from the
 * text that the page prints. Dragging starts at a row's handle, while a finger on the rest of the
 * row scrolls.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery.ts';
import { middleOf, touch, touchAndHold } from './touch.ts';

/**
 * The name is exact, since "Move Office 1" would otherwise find "Move Office 14" too.
 */
const handle = (page: Page, name: string) => page.getByRole('button', { name: `Move ${name}`, exact: true });

test.beforeEach(({ gallery }) => gallery.open('sortableList'));

test('a dragged row stops before the refused places', async ({ page }) => {
  const from = await middleOf(handle(page, 'Terms'));
  const { y } = await middleOf(page.getByText('Cover', { exact: true }));
  // Terms is dragged to the height of Cover but comes to rest below Letter, as the first two
  // places are refused.
  await touch(page, [from, { ...from, y }]);
  await expect(page.locator('#sections')).toHaveText('Cover, Letter, Terms, Scope, Prices');
  await expect(handle(page, 'Cover')).toBeHidden();
  await expect(page.getByRole('menu')).toBeHidden();
});

test('a finger on a row scrolls the page, and so does a row held at the edge', async ({ page }) => {
  const lobby = await middleOf(page.getByText('Lobby', { exact: true }));
  await touch(page, [lobby, { ...lobby, y: lobby.y - 60 }]);
  await expect.poll(() => page.locator('.scroller').evaluate((box) => box.scrollTop)).toBeGreaterThan(0);
  await expect(page.locator('#areas')).toHaveText(/^Lobby, Day Porter, Office 1,/);

  await page.reload();
  const from = await middleOf(handle(page, 'Lobby'));
  // The finger stays down near the lower edge until the list has scrolled to its end, and is
  // lifted only then.
  const finger = await touchAndHold(page, [from, { ...from, y: 780 }]);
  await expect(page.locator('#areas')).toBeInViewport();
  await finger.lift();
  await expect(page.locator('#areas')).toHaveText(/^Office 1, Day Porter, .*Office 14, Lobby$/);
  await expect(page.getByRole('list', { name: 'Areas' }).getByRole('listitem').last()).toHaveText(
    'Day Porter',
  );
});

test('a row moves without dragging, by its menu and by the arrow keys', async ({ page }) => {
  const order = page.locator('#sections');
  await handle(page, 'Scope').tap();
  await expect(page.getByRole('menuitem', { name: 'Move up' })).toBeDisabled();
  await page.getByRole('menuitem', { name: 'Move to bottom' }).tap();
  await expect(order).toHaveText('Cover, Letter, Prices, Terms, Scope');

  // The third ArrowUp changes nothing, because Scope is already directly below Letter.
  for (const [key, rest] of [
    ['ArrowUp', 'Prices, Scope, Terms'],
    ['ArrowUp', 'Scope, Prices, Terms'],
    ['ArrowUp', 'Scope, Prices, Terms'],
    ['ArrowDown', 'Prices, Scope, Terms'],
  ]) {
    // The key goes to whatever has the focus, so the handle must keep it through each move.
    await expect(handle(page, 'Scope')).toBeFocused();
    await page.keyboard.press(key);
    await expect(order).toHaveText(`Cover, Letter, ${rest}`);
  }
  await expect(page.locator('[aria-live]')).toHaveText('Scope: 4 of 5');
});
