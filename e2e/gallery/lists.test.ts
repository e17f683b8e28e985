/*
 * Tests long lists in a real browser: which rows are drawn, how they scroll and take the focus,
 * when pages and groups are fetched, and how a list recovers from a failure or returns to its
 * place. Helpers find a row by its id and scroll the list's own scroller, because rows outside the
 * view may not be in the document. The outputs record clicks or fetches in order, so several tests
 * compare that record to prove that something was fetched again, or was not. Scroll positions are
 * given in rows of 72 pixels.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './gallery.ts';
import { violations } from './violations.ts';

const scroller = (page: Page) => page.locator('.svLineScroller');
const scrollTo = (page: Page, top: number) =>
  scroller(page).evaluate((list, top) => list.scrollTo(0, top), top);
const scrollTop = (page: Page) => scroller(page).evaluate((list) => list.scrollTop);
/**
 * The space before the id and the non-digit after it keep ids apart: 1 finds "Maple Court 1" but
 * not "Maple Court 11".
 */
const row = (page: Page, id: number) =>
  page.getByRole('listitem').filter({ hasText: new RegExp(` ${id}(\\D|$)`) });
const press = (page: Page, name: string) => page.getByRole('button', { name }).click();

/** Scrolls on half a screen at a time, as a thumb does, until the row is there. */
async function scrollDownTo(page: Page, id: number): Promise<void> {
  // `toPass` repeats both steps, so each failed look is followed by another 400 pixels. The short
  // timeout and the zero interval keep the steps quick, while the repeats give rows time to load.
  await expect(async () => {
    await scroller(page).evaluate((list) => list.scrollBy(0, 400));
    await expect(row(page, id)).toBeInViewport({ timeout: 100 });
  }).toPass({ intervals: [0] });
}

async function search(page: Page, text: string): Promise<void> {
  await page.getByRole('searchbox').fill(text);
  await page.keyboard.press('Enter');
}

test('of 10,000 rows only those in view are drawn, and a search starts at the top', async ({
  page,
  gallery,
}) => {
  await gallery.open('rowList');
  // Far beyond the end; the browser stops at the lowest position, where row 10000 is.
  await scrollTo(page, 1e7);
  await row(page, 10000).click();
  await expect(page.locator('output')).toHaveText('Harbor Dental 10000');
  expect(await page.getByRole('listitem').count()).toBeLessThan(40);

  // Started from the bottom, in capitals, and matched by city: row 1 is in Salem and row 2 in
  // Eugene. Seeing row 1 shows that the list went back to the top.
  await search(page, 'SALEM');
  await expect(row(page, 1)).toBeInViewport();
  await expect(row(page, 2)).toHaveCount(0);
  await search(page, 'nowhere');
  await expect(page.getByText('No results found')).toBeVisible();
});

test('the Tab key visits every row, down and up, while the list scrolls', async ({ page, gallery }) => {
  await gallery.open('rowList');
  await row(page, 1).getByRole('button').focus();
  const step = async (key: string, id: number) => {
    await page.keyboard.press(key);
    // Waits two frames, because the first callback runs before its frame is painted. The next key
    // then meets the rows that this one brought in.
    await page.evaluate(
      () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
    );
    await expect(row(page, id).getByRole('button')).toBeFocused();
  };
  // Down to row 30 and back up to row 5, far enough for the list to scroll both ways. Enter then
  // has to open the row where the focus ended.
  for (let id = 2; id <= 30; id++) await step('Tab', id);
  for (let id = 29; id >= 5; id--) await step('Shift+Tab', id);
  await page.keyboard.press('Enter');
  await expect(page.locator('output')).toHaveText('Harbor Dental 5');
});

test('the page keys scroll on when the row with the focus has left the view', async ({ page, gallery }) => {
  await gallery.open('rowList');
  await row(page, 1).getByRole('button').focus();
  const top = () => page.locator('.svLineScroller').evaluate((list) => list.scrollTop);
  for (let screen = 1; screen <= 5; screen++) {
    const before = await top();
    await page.keyboard.press('PageDown');
    // Polls, as scrolling may take several frames, and asks for more than 300 pixels per key, so a
    // small nudge does not count.
    await expect.poll(top).toBeGreaterThan(before + 300);
  }
  await page.keyboard.press('End');
  await expect.poll(top).toBeGreaterThan(100_000);
  await page.keyboard.press('Home');
  await expect.poll(top).toBe(0);
});

test('a paged list fetches each page once, survives a failure and finds its place again', async ({
  page,
  gallery,
}) => {
  await gallery.open('pagedList');
  await expect(row(page, 1)).toBeVisible();
  await expect(page.locator('output')).toHaveText('1-25');

  // Switched on after the first page has arrived, so the failure hits the second one.
  await page.getByLabel('Server fails').check();
  await scrollTo(page, 1e7);
  await expect(page.getByText('The list could not be loaded')).toBeVisible();
  await page.getByLabel('Server fails').uncheck();
  await press(page, 'Try again');
  await scrollDownTo(page, 110);
  // 26-50 appears twice, once for the failed request and once for the retry. Row 110 is in the
  // fifth page, 101-125, and no other page is asked for twice.
  await expect(page.locator('output')).toHaveText('1-25 26-50 26-50 51-75 76-100 101-125');

  // 59 rows of 72 pixels are 4248 pixels, which puts row 60 at the top.
  await scrollTo(page, 72 * 59);
  await expect(row(page, 60)).toBeInViewport();
  await press(page, 'Leave');
  // The leading space requires an earlier range, so the first page's original entry cannot satisfy
  // this. It waits until that page has been read again.
  await expect(page.locator('output')).toHaveText(/ 1-25$/);
  await press(page, 'Come back');
  await expect.poll(() => scrollTop(page)).toBe(72 * 59);

  // Back before the rows have been read anew.
  await page.getByRole('button', { name: 'Leave' }).evaluate(async (button: HTMLElement) => {
    // Both clicks run inside the page with one frame between them, which is faster than two
    // separate presses from the test.
    button.click();
    await new Promise(requestAnimationFrame);
    button.click();
  });
  // Row 60 is in 51-75, so the pages up to there are needed; the one after it may or may not have
  // been fetched ahead.
  await expect(page.locator('output')).toHaveText(/ 1-25 26-50 51-75( 76-100)?$/);
  await expect.poll(() => scrollTop(page)).toBe(72 * 59);
});

test('a refreshed list goes to the top, also when its pages come from memory', async ({ page, gallery }) => {
  await gallery.open('pagedList');
  await page.getByLabel('From memory').check();
  await scrollDownTo(page, 60);
  await press(page, 'Refresh');
  await expect(row(page, 1)).toBeInViewport();
  // The digit before the space belongs to an earlier range, so this is a new request for the first
  // page and not the one from opening the list.
  await expect(page.locator('output')).toHaveText(/\d 1-25$/);
});

test('a list has valid roles when it is empty, grouped, failed or holds controls', async ({
  page,
  gallery,
}) => {
  // Soft, so a violation in one state is recorded and the remaining states are still checked. Each
  // call waits first for a row or message that proves the state has been reached.
  const expectValid = async () => expect.soft(await violations(page, 'sv-line-list')).toEqual([]);
  await gallery.open('rowList');
  await search(page, 'nowhere');
  await expect(page.getByText('No results found')).toBeVisible();
  await expectValid();

  await gallery.open('groupedList');
  await expect(row(page, 101)).toBeVisible();
  await expectValid();
  await page.getByLabel('Server fails').check();
  await search(page, '201');
  await expect(page.getByText('The list could not be loaded')).toBeVisible();
  await expectValid();

  await gallery.open('rowControls');
  await expect(row(page, 1)).toBeVisible();
  await expectValid();
});

test.describe('a row with controls', () => {
  test.beforeEach(({ gallery }) => gallery.open('rowControls'));

  test('opens on a tap beside its controls, not on them', async ({ page }) => {
    await row(page, 1).getByRole('checkbox').tap();
    // Two pixels below the upper edge of the touch target, which is larger than the visible box.
    await row(page, 2)
      .locator('.mat-mdc-checkbox-touch-target')
      .tap({ position: { x: 24, y: 2 } });
    await row(page, 3).getByText('Remove').tap();
    await expect(row(page, 3)).toHaveCount(0);
    // The three taps above are judged together: had one of them opened its row, the output would
    // hold text.
    await expect(page.locator('output')).toBeEmpty();
    // Exact, since "Maple Court 11" contains the same words.
    await page.getByText('Maple Court 1', { exact: true }).tap();
    await expect(page.locator('output')).toHaveText('opened 1');
  });

  test('takes its state along when it is removed, and the list keeps its place', async ({ page }) => {
    await row(page, 2).getByRole('checkbox').check();
    await row(page, 4).getByRole('checkbox').check();
    await row(page, 2).getByText('Remove').tap();
    await expect(row(page, 2)).toHaveCount(0);
    // If the tick stayed with the position instead of the row, row 3 would move up into row 2's
    // place and be the first one ticked.
    await expect.soft(page.getByRole('checkbox', { checked: true }).first()).toHaveAccessibleName('Tick 4');

    // 50 rows of 72 pixels put row 51 at the top and row 52 just below it. Removing a row in view
    // must leave the scroll position at exactly 3600.
    await scrollTo(page, 72 * 50);
    await row(page, 52).getByText('Remove').tap();
    await expect(row(page, 52)).toHaveCount(0);
    expect(await scrollTop(page)).toBe(72 * 50);
  });

  test('gets its new class and menu entries, changed in place or replaced by a copy', async ({ page }) => {
    await expect(row(page, 1)).toHaveClass(/unreadRow/);
    await press(page, 'Mark all read');
    await expect(row(page, 1)).not.toHaveClass(/unreadRow/);

    const menu = row(page, 1).getByRole('button', { name: 'Options', exact: true });
    await menu.click();
    await expect(page.getByRole('menuitem')).toHaveText(['Mark unread']);
    // Enter takes the focused entry, so this also needs the focus to have moved into the menu.
    // Afterwards it must be back on the button.
    await page.keyboard.press('Enter');
    await expect(row(page, 1)).toHaveClass(/unreadRow/);
    await expect(menu).toBeFocused();
  });
});

test.describe('a grouped list', () => {
  test.beforeEach(async ({ page, gallery }) => {
    await gallery.open('groupedList');
    // Waits for a row of a later group, so the tests begin after the first groups have loaded.
    await expect(row(page, 101)).toBeVisible();
  });

  test('loads the groups that come into view, one at a time, and hides empty ones', async ({ page }) => {
    await expect(page.locator('output')).toHaveText('Overdue . Unscheduled . Today .');
    // "Unscheduled" was loaded but has no heading, as it is empty. "Upcoming" has its heading
    // before its rows are asked for.
    await expect(page.getByRole('heading')).toHaveText(['Overdue', 'Today', 'Upcoming']);

    // The last row of a group of 45, then one of the second page of headers.
    await scrollDownTo(page, 145);
    await scrollDownTo(page, 403);
    // Each group stands here once and in order, so scrolling on did not load an earlier one again.
    await expect(page.locator('output')).toHaveText(
      'Overdue . Unscheduled . Today . Upcoming . Completed . Skipped .',
    );
  });

  test('searches on through groups that it has yet to load', async ({ page }) => {
    await search(page, '402');
    // The array asks for exactly one list item. Nothing was scrolled, so the search itself had to
    // load the groups up to "Skipped".
    await expect(page.getByRole('listitem')).toHaveText([/402/]);
    await expect(page.getByRole('heading')).toHaveText(['Skipped']);
    await search(page, 'nowhere');
    await expect(page.getByText('No results found')).toBeVisible();
  });

  test('starts over for another filter without asking the server again', async ({ page }) => {
    await scrollDownTo(page, 130);
    await press(page, 'Salem only');
    await expect(row(page, 1)).toBeInViewport();
    await expect(page.getByText('Eugene')).toHaveCount(0);
    // The record of loads still names "Today" once, so the filter worked on rows that were already
    // there.
    expect((await page.locator('output').innerText()).match(/Today/g)).toHaveLength(1);
  });

  test('offers to try a failed group again', async ({ page }) => {
    // Switched on before the search, so the load that the search needs to reach row 201 fails.
    // After the retry the row appears without the text being entered again.
    await page.getByLabel('Server fails').check();
    await search(page, '201');
    await expect(page.getByText('The list could not be loaded')).toBeVisible();
    await page.getByLabel('Server fails').uncheck();
    await press(page, 'Try again');
    await expect(row(page, 201)).toBeVisible();
  });

  test('comes back to where it was left', async ({ page }) => {
    await scrollDownTo(page, 210);
    const top = await scrollTop(page);
    await press(page, 'Leave');
    await press(page, 'Come back');
    await expect(row(page, 210)).toBeInViewport();
    // Compared without polling, because the line above has already waited for the row to be back
    // in view.
    expect(await scrollTop(page)).toBe(top);
  });
});
