/*
 * Takes pictures of the window and tile price worksheets, before and after "Show Work", and
 * compares them with nothing.
 */
import { test } from '../support/app.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { pricing } from './support/pricing.ts';
test('look', async ({ phone, page }) => {
  await phone.signIn();
  for (const trade of ['window', 'tile'] as const) {
    await openBid(phone, demoBids[trade], `price.${trade}`);
    // A screenshot covers just the viewport, so it is made tall enough for a long worksheet.
    await page.setViewportSize({ width: 390, height: 3600 });
    await page.getByText('Recalculate').first().waitFor();
    if (trade === 'window') await page.getByText('Gutter Cleaning').click();
    await page.waitForTimeout(400);
    await page.screenshot({ path: `/tmp/fl/${trade}.png` });
    await pricing(phone).tap('Show Work');
    await page.screenshot({ path: `/tmp/fl/${trade}-work.png` });
    // Back to a phone's height before the next bid opens.
    await page.setViewportSize({ width: 390, height: 844 });
  }
});
