/*
 * Opens the list of alerts as a signed-in user and checks what happens on the way into an alert
 * and back. The locators are evaluated anew at each use, so after a change the "first" matching
 * row may be another alert. The tests therefore tell rows apart by their time, and follow the
 * unread count on the badge.
 */
import { middleOf, touch } from '../gallery/touch.ts';
import { expect, test, type Phone } from '../support/app.ts';

const row = ({ page }: Phone, text: RegExp) => page.getByRole('listitem').filter({ hasText: text });
const badge = ({ page }: Phone) => page.getByRole('navigation', { name: 'Shortcuts' }).getByText(/\d/);

/**
 * Returns only when a late alert is visible, so the tests start with a loaded list.
 */
async function openList(phone: Phone, username = 'master') {
  await phone.signIn(username);
  await phone.page.getByRole('button', { name: /Alerts/ }).click();
  await expect(row(phone, /Late/).first()).toBeVisible();
}

test('shows where somebody was, and leads back to the same place of the list', async ({ phone }) => {
  const { page } = phone;
  await openList(phone);
  const list = page.locator('#multiHeaderList');
  const scrolled = () => list.evaluate((element) => element.scrollTop);

  // The eleventh day is on the second page.
  const old = row(phone, /6:54a/).first();
  // The round is repeated as a whole: scroll to the end, which brings the next page, then look for
  // the row. The short timeouts let a failed round give way to another scroll. The list must also
  // be idle, because rows still loading could shift the place noted below.
  await expect(async () => {
    await list.evaluate((element) => (element.scrollTop = element.scrollHeight));
    await expect(old).toBeVisible({ timeout: 500 });
    await expect(list.locator('.svLines')).toHaveAttribute('aria-busy', 'false', { timeout: 500 });
  }).toPass();
  await old.scrollIntoViewIfNeeded();
  // Noted after the row was scrolled into view and before it is opened, since this is the offset
  // that must be restored.
  const place = await scrolled();
  await old.getByText('Denied GPS').click();
  await expect(page.getByRole('heading', { name: 'Denied GPS' })).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(old).toBeVisible();
  // The row can be visible before the offset is back, so this is polled until it matches to the
  // pixel.
  await expect.poll(scrolled).toBe(place);
});

test('shows on the map where somebody was, also after the phone is turned', async ({ phone }) => {
  const { page } = phone;
  await openList(phone);
  await row(phone, /Offsite/)
    .first()
    .getByText('Offsite')
    .click();
  const map = page.locator('sv-map');
  const label = map.locator('.leaflet-popup', { hasText: 'Check' });
  const isWhole = async () => {
    // Both boxes are measured from the same viewport and can be compared directly. With a map from
    // 100 to 600, a label at 560 that is 50 high ends at 610 and is cut off. Only the height is
    // checked.
    const [frame, box] = [(await map.boundingBox())!, (await label.boundingBox())!];
    return box.y >= frame.y && box.y + box.height <= frame.y + frame.height;
  };
  for (const [width, height] of [
    [390, 844],
    [844, 390],
    [360, 640],
  ]) {
    // The page is not loaded again between the sizes, so the label has to come back into view by
    // itself after the turn.
    await page.setViewportSize({ width, height });
    await expect.poll(isWhole).toBe(true);
  }
});

test('marks alerts as read, and archives one with a swipe', async ({ phone }) => {
  const { page, site } = phone;
  await openList(phone);
  await expect(badge(phone)).toHaveText('3');
  const late = row(phone, /Late/).first();
  await late.click({ position: { x: 150, y: 20 } });
  await expect(page.getByText('15 min. late')).toBeVisible();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(badge(phone)).toHaveText('2');

  const denied = row(phone, /Denied GPS/).first();
  const archive = denied.getByRole('button', { name: 'Archive' });
  // The first attempt to archive fails, and the row must then still be there with its time.
  await site.server.add({ address: 'markArchived', times: 1, effect: 'fail' });
  await denied.getByRole('button', { name: 'Options' }).click();
  await archive.click();
  await page.getByText('"Archive" failed').waitFor();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(denied).toContainText('5:54p');

  const { x, y } = await middleOf(denied);
  // The finger goes 120 pixels to the left across the middle of the row: with a middle at 195,
  // from 255 to 135.
  await touch(page, [
    { x: x + 60, y },
    { x: x - 60, y },
  ]);
  // The swipe only uncovers the button. Archiving still takes this tap.
  await archive.click();
  await expect(badge(phone)).toHaveText('1');
  // Another alert of the same kind may have moved up to be the first, so the test looks for the
  // missing time and not for a missing row.
  await expect(denied).not.toContainText('5:54p');
});
