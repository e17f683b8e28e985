import { expect, type Phone } from '../../support/app.ts';

/** Until then "Add Task" opens a picker without tasks. */
export async function tasksLoaded({ page }: Phone): Promise<void> {
  await expect(page.locator('sv-options-multi-total section').first()).toBeVisible();
  await expect(page.locator('sv-options-multi-total [aria-busy=true]')).toHaveCount(0);
}
