/*
 * Checks the options of a proposal, where the app's own screens and web pages embedded in an
 * iframe lead into each other. Changes are made on the app's side, some of them against a planted
 * failure, and then looked up on the web page. Links inside the iframe must open the app's
 * screens, and their header buttons must lead back to where the user came from.
 */
import { expect, test } from '../support/app.ts';
import { openSitePage } from '../support/screens.ts';
import { demoBids, openBid } from './support/demoBids.ts';
import { options } from './support/options.ts';

test('the sections of a proposal are renamed, ordered and found so on the web site', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, tapHeader, tapInDialog, moveToTop } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.carpet, 'proposalOptions');
  await tapHeader('Change');

  await tap('Rename Terms');
  await fill({ Name: 'Our Terms' });
  await tapInDialog('Save');
  // Nothing may come before the letter.
  const handle = page.getByRole('button', { name: 'Move Our Terms' });
  await moveToTop('Our Terms');
  const names = page.getByRole('list', { name: 'Sections' }).getByRole('listitem');
  // A list given to `toContainText` has to match in this order, but further sections may follow.
  // Moved to the top, the section ends up third.
  await expect(names).toContainText(['Cover Page', 'Cover Letter', 'Our Terms', 'Who We Are']);

  await site.server.add({ address: 'saveSectionOrder', effect: 'fail', times: 1 });
  // The arrow key moves the section whose handle has the focus.
  await handle.focus();
  await page.keyboard.press('ArrowDown');
  await expect(page.getByText('failed')).toBeVisible();
  await tapInDialog('OK');

  await tapHeader('Done');
  const numbering = page.getByRole('switch', { name: 'Page Numbering' });
  await site.server.add({ address: '/proposalReports/?task=proposalOptions', effect: 'fail', times: 1 });
  await numbering.click();
  await tapInDialog('OK');
  // The switch returns to on because its change was refused. The next click, with the failure used
  // up, turns it off for good.
  await expect(numbering).toBeChecked();
  await numbering.click();
  await expect(numbering).not.toBeChecked();
  await tap('Our Terms');
  const sitePage = page.frameLocator('iframe[title="Web site"]');
  await expect(sitePage.getByText('Invoices are due within 30 days')).toBeVisible();
  // The section is still third here, so the move down that failed was not kept.
  await expect(sitePage.locator('summary')).toContainText(['Cover Page', 'Cover Letter', 'Our Terms']);

  await sitePage.getByRole('link', { name: 'Names and order' }).click();
  await expect(numbering).not.toBeChecked();
  await tapHeader('Back');
  await expect(page).toHaveURL(/bid\/proposal2$/);
});

test('the options that a combined bid led to lead back to it', async ({ phone, page }) => {
  const { tapHeader } = options(phone);
  await phone.signIn();
  await openBid(phone, { trade: 'Janitorial', id: '512' });
  await openSitePage(phone, '/modules/combinedBid/?task=combinedBidOptions&combinedBidId=71');
  const sitePage = page.frameLocator('iframe[title="Web site"]');
  await expect(sitePage.getByText('#2 Westgate carpets')).toBeVisible();
  await sitePage.getByRole('link', { name: 'Names and order' }).click();
  await tapHeader('Change');
  await expect(page.getByRole('button', { name: 'Rename Terms' })).toBeVisible();
  await tapHeader('Done');
  // "Done" leads to the combined bid's page, from which the names were opened, and not to the
  // proposal of the single bid opened first.
  await expect(sitePage.getByText('#2 Westgate carpets')).toBeVisible();
});
