/*
 * Follows the link of a mailed review as someone who has no account, and then as the user who sent
 * it. The link is taken from the mail and opened in a separate browser context, where the test
 * checks the page, the download and the ways out of it. All requests of that visit are logged from
 * the start, so that a call to the API at any point up to the download would be noticed. The
 * signed-in page comes last and must get its usual frame back.
 */
import { expect, test } from '../support/app.ts';
import { button } from '../tickets/support/ticketList.ts';
import { accessibilityViolations, watchConsole } from '../tour/checks.ts';
import { inTurn, open, tap } from '../tour/steps.ts';
import { textFaults } from '../tour/textFaults.ts';

const options =
  '?fromView=1&performanceToGoal=1&bestItems=1&scoreHistory=1&historyCount=4&linkToInsp=1&notesAndImg=7';

test('a customer without an account opens the link of a review, and nothing else', async ({
  browser,
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  await inTurn(open('member.review.inspection', options), tap('Email'))(phone);
  await button(phone, 'Send').first().click();
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  const { text } = (await site.server.outbox()).at(-1)!;
  // Takes only the path from the end of the mail and puts it behind the address of the test's own
  // site.
  const link = site.url + /\/Mobile\/#\S+$/.exec(text)![0];

  // A new context shares no cookies or storage with the signed-in phone.
  const context = await browser.newContext();
  const customer = await context.newPage();
  const asked: string[] = [];
  // Listens before the first page is loaded, or the earliest requests would be missed.
  customer.on('request', (request) => asked.push(new URL(request.url()).pathname));
  // A page that moved when the logo came would take the report from under the customer's finger.
  await site.server.add({ address: '/getImage.php', delay: 1000, times: 1 });
  await customer.goto(link);
  await expect(customer.getByText('11 Items Checked')).toBeVisible();
  const report = customer.getByRole('button', { name: 'View Inspection' });
  const top = async () => Math.round((await report.boundingBox())!.y);
  // Measured while the logo is still held back by the delay, then compared once it is there.
  const place = await top();
  await expect(customer.locator('sv-company-logo img')).toBeVisible();
  expect(await top()).toBe(place);
  await expect(customer.getByRole('img', { name: /^Meets or Exceeds: \d+%/ })).toBeVisible();
  await expect(customer.getByRole('navigation')).toHaveCount(0);
  await expect(customer.getByRole('button')).toHaveText(['200', 'View Inspection']);

  const setTextSize = (size: string) =>
    customer.evaluate((size) => void (document.documentElement.style.fontSize = size), size);
  // Doubles the root size, which enlarges all text set in `rem`. The empty string below removes
  // the setting again.
  await setTextSize('200%');
  expect(await textFaults(customer)).toEqual([]);
  await setTextSize('');

  // Has no `times`, so it goes on failing until `reset` lifts it. Only then can the second attempt
  // give the file.
  await site.server.add({ address: '/images/getImageWithKey.php', effect: 'fail' });
  await report.click();
  await expect(customer.getByText('The report could not be made. Please try again.')).toBeVisible();
  await customer.getByRole('button', { name: 'OK' }).click();
  await site.server.reset();

  const saved = customer.waitForEvent('download');
  await report.click();
  expect((await saved).suggestedFilename()).toBe('Completed_Inspection_200.pdf');
  expect(asked.filter((path) => path.startsWith('/api/'))).toEqual([]);

  const enter = (hash: string) => customer.evaluate((hash) => void (location.hash = hash), hash);
  // Another review address leads back to the customer's own link, whereas the two screens below
  // end at the login.
  await enter('/member/review/inspection/7?fromHistory=0');
  await expect(customer).toHaveURL(link);
  await expect(customer.getByText('11 Items Checked')).toBeVisible();
  for (const screen of ['/member/customers', '/member/review/inspection/7?fromView=1']) {
    await enter(screen);
    await expect(customer).toHaveURL(/#\/login/);
  }

  // Puts an x in place of the first character after `inspection/`. The changed link must be
  // refused, and trying again must neither help nor leave the address.
  const changed = link.replace(/inspection\/./, 'inspection/x');
  await customer.goto(changed);
  await expect(customer.getByRole('heading', { name: 'Inspection not found' })).toBeVisible();
  // The tour can't show this screen: it takes the refusal for an error.
  expect(await accessibilityViolations(customer)).toEqual([]);
  await customer.getByRole('button', { name: 'Try again' }).click();
  await expect(customer.getByRole('heading', { name: 'Inspection not found' })).toBeVisible();
  await expect(customer).toHaveURL(changed);
  await context.close();

  // A user who follows it has the app's frame again on the next screen.
  await page.goto('about:blank');
  // Watches from the blank page on, so the errors belong to the user's visit alone.
  const errors = watchConsole(page);
  const followLink = async () => {
    await page.goto(link);
    await expect(page.getByText('11 Items Checked')).toBeVisible();
    await expect(page.locator('sv-member')).toHaveCount(0);
  };
  // Coming from the blank page, this loads the whole app with the link.
  await followLink();
  await page.evaluate(() => void (location.hash = '/member/home'));
  await expect(page.locator('sv-member sv-home')).toBeVisible();
  // Only the hash differs now, so the running app has to take its frame away by itself.
  await followLink();
  expect(errors).toEqual([]);
});
