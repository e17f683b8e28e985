/*
 * Tries the small widgets of two gallery pages: a strip of weeks that is swiped, and form fields
 * that are filled by typing, pasting and tapping. The checks look at the resulting value, and
 * where it matters at the size or position of what is drawn.
 */
import { expect, test } from './gallery.ts';
import { middleOf, touch } from './touch.ts';

test('the week strip goes on in both directions and gives the tapped day', async ({ page, gallery }) => {
  await gallery.open('displays');
  const day = (name: string) => page.getByRole('button', { name });
  const strip = page.locator('.strip');
  const swipe = async (way: 1 | -1) => {
    const { x, y } = await middleOf(strip);
    // With way 1 the finger goes from 120 px right of the middle to 120 px left of it, which
    // brings later days; -1 brings earlier ones.
    const [from, to] = [x + way * 120, x - way * 120];
    // The listener is requested before the touch and awaited after it, since the end of the
    // scrolling could otherwise pass unheard.
    const hasSettled = strip.evaluate(
      (strip) => new Promise<void>((end) => strip.addEventListener('scrollend', () => end(), { once: true })),
    );
    await touch(page, [
      { x: from, y },
      { x: to, y },
    ]);
    await hasSettled;
  };
  await expect(day('May 15')).toBeInViewport();

  // Each swipe shows one week and must also add the week beyond it, or the next swipe would have
  // nowhere to go: from May 15 back to May 08, with May 01 added.
  for (const [way, shown, added] of [
    [-1, 'May 08', 'May 01'],
    [-1, 'May 01', 'Apr 24'],
    [1, 'May 08', 'May 15'],
    [1, 'May 15', 'May 22'],
    [1, 'May 22', 'May 29'],
  ] as const) {
    await swipe(way);
    await expect(day(added)).toBeAttached();
    await expect(day(shown)).toBeInViewport();
  }
  await day('May 23').tap();
  await expect(page.locator('output')).toHaveText('Thu May 23 2024');
  // After five swipes there are still three weeks, so those left behind are removed.
  await expect(page.locator('.week')).toHaveCount(3);
  await expect(day('May 23')).toBeInViewport();
});

test('fields take what is typed, and grow with it', async ({ page, gallery }) => {
  await gallery.open('fields');
  const remarks = page.getByLabel('Remarks');
  await remarks.fill('line\n'.repeat(9));
  // No height is left to scroll, so the area has grown to hold all its lines.
  expect(await remarks.evaluate((area) => area.scrollHeight - area.clientHeight)).toBe(0);

  await page.getByLabel('Notes').fill('One');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Two');
  await expect(page.locator('output')).toContainText('"One<br>Two"');

  await page.getByLabel('Email').fill([...'abcdefghijkl'].map((name) => `${name}@x.com`).join(', '));
  await expect(page.locator('.chip')).toHaveCount(10);

  await page.getByLabel('Mobile').press('ControlOrMeta+a');
  await page.keyboard.insertText('+49 (0)151 2345 6789');
  await page.keyboard.press('Tab');
  // Only the digits remain, including the 0 in brackets.
  await expect(page.getByLabel('Mobile')).toHaveValue('49015123456789');

  await page.getByLabel('Scheduled').fill('01/01/2031');
  await page.keyboard.press('Tab');
  await expect(page.getByText('Enter a date up to 12/31/2030')).toBeVisible();
});

test('typing replaces the figure of a number field, until another tap places the cursor', async ({
  page,
  gallery,
}) => {
  await gallery.open('fields');
  const price = page.getByLabel('Price');
  const enters = {
    tap: () => price.tap({ position: { x: 20, y: 20 } }),
    click: () => price.click(),
    label: () => page.getByText('Price', { exact: true }).tap(),
    keyboard: () => page.keyboard.press('Tab'),
  };
  // Focus goes to another field first, so that each way enters the price anew. The name of the way
  // is the message if its check fails.
  for (const [by, enter] of Object.entries(enters)) {
    await page.getByLabel('Square feet').focus();
    await enter();
    await page.keyboard.type('1250');
    await expect(price, by).toHaveValue('1250');
  }
  await page.getByLabel('Square feet').focus();
  await price.tap({ position: { x: 200, y: 20 } });
  // The field has the focus already, so this tap places the cursor and the 9 is inserted near the
  // start instead of replacing the figure.
  await price.tap({ position: { x: 20, y: 20 } });
  await page.keyboard.type('9');
  await expect(price).toHaveValue(/^1?9.*50\.00$/);
});

test('the input and the buttons of e-mail chips are touch targets of 48 px', async ({ page, gallery }) => {
  await gallery.open('fields');
  await page.getByLabel('Email').fill('a.rather.long.address@example.com,');
  const targets = page.locator('sv-email-chips').locator('input, button');
  // The count comes first because all() does not wait, and the loop would pass with no targets.
  await expect(targets).toHaveCount(3);
  for (const target of await targets.all()) {
    const { width, height } = (await target.boundingBox())!;
    expect(Math.min(width, height)).toBeGreaterThanOrEqual(48);
  }
});
