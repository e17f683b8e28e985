/*
 * Checks that checkboxes, radio buttons and toggles react across their whole row, and that locking
 * the form stops them. The output text is compared before and after the lock.
 */
import { expect, test } from './gallery.ts';
import { middleOf } from './touch.ts';

test('a choice takes a tap anywhere in its row, and none in a locked form', async ({ page, gallery }) => {
  await gallery.open('choices');
  const row = (text: string) =>
    page.locator('mat-checkbox, mat-radio-button, mat-slide-toggle').filter({ hasText: text });
  for (const text of ['Call', 'Supervisor 2', 'Late alert'])
    await row(text).tap({ position: { x: 240, y: 46 } });
  await expect(page.locator('output')).toHaveText('call false, primary 2, late alert false');

  await row('Locked').tap();
  await expect(page.getByLabel('Call')).toBeDisabled();
  // Real mouse clicks at coordinates, because a locator's click would wait for a disabled control
  // to become enabled.
  for (const text of ['Call', 'Supervisor 1', 'Late alert']) {
    // At the edge of Material's touch target, which is larger than the native control.
    const { x, y } = await middleOf(page.getByLabel(text));
    await page.mouse.click(x - 22, y);
  }
  await row('Locked').tap();
  await expect(page.getByLabel('Call')).toBeEnabled();
  // Unchanged from before the lock, so none of the clicks was kept and applied later.
  await expect(page.locator('output')).toHaveText('call false, primary 2, late alert false');
});
