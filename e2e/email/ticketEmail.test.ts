/*
 * E-mails tickets from their History tab in three situations: after a failed try, after a lost
 * signal, and for a ticket that came from an inspection. Outbox entries with a file are taken as
 * the mails sent, and the PDF sheet is parsed out of that file. Failures are set up on the server
 * or by taking the signal away, and the same composer then sends again, so the tests also show
 * that nothing typed was lost.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { expect, test, type Phone } from '../support/app.ts';
import { stored } from '../support/screens.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';

/**
 * Without exact, "Email" would also match the history entries that have "emailed" in their names.
 * Playwright ignores exact when the name is a regular expression.
 */
const button = ({ page }: Phone, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const send = ({ page }: Phone) => page.getByRole('main').getByRole('button', { name: 'Send' }).click();

test('a ticket is e-mailed after a failed try, found in its history, and its attachment opened', async ({
  phone,
}) => {
  const { page, site } = phone;
  // Angle brackets, a comma and quotation marks would change or vanish if the text were taken for
  // markup somewhere. The same string is expected in the outbox and in the history's view of the
  // mail.
  const message = 'Done in Lot <B>, "as agreed".';
  await phone.signIn();
  await openTicket(demoTicket.practice, 'History')(phone);
  await button(phone, 'Email').click();
  await expect(page.getByLabel('Subject')).toHaveValue('Brightside Cleaning Ticket (1004) Attached');
  await page.getByLabel('Message').fill(message);
  // Types key by key, so the comma arrives as a keystroke of its own after the first address, and
  // the second is still plain text when Send is clicked.
  await page.getByLabel('To', { exact: true }).pressSequentially('ann@harbor.example,bob@harbor.example');

  // Applies to one request only, so the second Send goes through with nothing typed again.
  await site.server.add({ address: '/Email/emailFromJS.php', times: 1, effect: 'fail' });
  // The header's button, with the second address not yet a chip.
  await button(phone, 'Send').first().click();
  await expect(page.getByRole('dialog')).not.toContainText('Successfully');
  await button(phone, 'OK').click();
  await send(phone);
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  await button(phone, 'OK').click();

  const mails = (await site.server.outbox()).filter(({ file }) => file);
  // Matching against an array also compares its length, so a mail left behind by the failed try
  // would show up here as a second entry.
  expect(mails).toMatchObject([{ to: 'ann@harbor.example, bob@harbor.example', text: message }]);
  const [sheet] = (await PostalMime.parse(readFileSync(mails[0].file!))).attachments;

  await button(phone, /emailed/).click();
  await expect(page.getByRole('dialog')).toContainText('bob@harbor.example');
  await button(phone, /Attached$/).click();
  await expect(page.locator('sv-email-body-view')).toHaveText(message);
  await button(phone, 'Back').click();

  await button(phone, /emailed/).click();
  await button(phone, '1004.pdf').click();
  const viewer = page.frameLocator('iframe[title="Web site"]');
  const url = await viewer
    .getByRole('link', { name: 'Download' })
    .evaluate((link: HTMLAnchorElement) => link.href);
  const file = await (await page.request.get(url)).body();
  // Latin-1 turns each byte into one character, so the PDF can be searched as text, and [^]* runs
  // across line breaks. This works as long as the sheet's text is stored uncompressed.
  expect(file.toString('latin1')).toMatch(/^%PDF[^]*Ticket 1004[^]*Treatment rooms/);
  // The history has to hand out the very bytes that were mailed, not a sheet that is made anew.
  expect(file.equals(Buffer.from(sheet.content as ArrayBuffer))).toBe(true);

  await expect(page.locator('iframe')).toHaveCSS('width', '390px');
  await viewer.getByRole('link', { name: 'Back' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(button(phone, /emailed/)).toBeVisible();
  await expect(page.locator('#mainMenuMobile')).toContainText('1004');
  expect(await stored(phone, 'ticketViewAttachId')).toBeNull();
});

test('a mail that is written when the signal goes is kept, and goes out when it is back', async ({
  phone,
}) => {
  const { page, site } = phone;
  await phone.signIn();
  await openTicket(demoTicket.windows, 'History')(phone);
  await button(phone, /emailed/).click();
  await expect(page.getByRole('dialog')).toContainText('Day sheet.pdf');
  await button(phone, 'Close').click();
  // stored reads the value once, so the poll does the waiting until closing the dialog has cleared
  // it.
  await expect.poll(() => stored(phone, 'ticketViewAttachId')).toBeNull();

  await button(phone, 'Email').click();
  // The closing comma finishes the address before the signal goes.
  await page.getByLabel('To', { exact: true }).fill('ann@harbor.example,');
  await phone.loseSignal();
  await send(phone);
  await expect(page.getByRole('dialog')).toContainText('There was a problem sending your email.');
  await button(phone, 'OK').click();

  await phone.findSignal();
  // Lets the work that the signal set off come to an end first. The check for no sync dialog could
  // pass too early by itself, before a sync has started.
  await phone.untilIdle();
  await expect(page.locator('.syncModal')).toHaveCount(0);
  // No field is filled in again, so the address in the outbox is the one that the composer kept.
  await send(phone);
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  expect((await site.server.outbox()).filter(({ file }) => file)).toMatchObject([
    { to: 'ann@harbor.example' },
  ]);
});

test('the mail of an inspection’s ticket has a sheet of what was found', async ({ phone }) => {
  const { page, site } = phone;
  await phone.signIn();
  await openTicket(demoTicket.inspection, 'History')(phone);
  await button(phone, 'Email').click();
  await page.getByLabel('To', { exact: true }).fill('ann@harbor.example,');
  await send(phone);
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  const [{ file }] = (await site.server.outbox()).filter((mail) => mail.file);
  const [sheet] = (await PostalMime.parse(readFileSync(file!))).attachments;
  expect(sheet.filename).toBe('1009.pdf');
  // The order counts as well: the finding has to follow the "Page 2 of 2" mark in the file.
  expect(Buffer.from(sheet.content as ArrayBuffer).toString('latin1')).toMatch(
    /^%PDF[^]*Quarterly walk-through[^]*Page 2 of 2[^]*Fingerprints on both sides/,
  );
});
