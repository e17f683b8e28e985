/*
 * Mails the result of a finished checklist and follows it to three places: the list of sent mails,
 * the message in the server's outbox, and the PDF viewer inside the app. The mail is parsed from
 * its file, so its attachment is checked as it was really written.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { expect, test } from '../support/app.ts';
import { tap } from '../support/session.ts';
import { openChecklist } from './support/openChecklist.ts';

test("a checklist's result is mailed with its notes and photos, and listed with its PDF", async ({
  phone,
  site,
}) => {
  const { page } = phone;
  await phone.signIn();
  await openChecklist({ checklistId: '35', ticketId: '707', allowRead: true })(phone);
  const sent = page.getByRole('button', { name: /emailed by Maria Alvarez/ });
  await page.getByRole('button', { name: /Email Verification/ }).click();
  // The count before sending; one more is expected afterwards.
  await expect(sent).toHaveCount(2);

  await tap(phone, 'Email');
  await page.getByRole('radio', { name: 'Yes' }).check();
  await tap(phone, 'Continue');
  await page.getByLabel('To', { exact: true }).fill('front@x.example');
  await page.getByRole('button', { name: 'Send' }).first().click();
  await tap(phone, 'OK');
  await expect(page.getByText('Entrance')).toBeVisible();
  await page.getByRole('button', { name: /Email Verification/ }).click();
  await expect(sent).toHaveCount(3);
  // The new mail comes first in the list, as its recipient below shows.
  await sent.first().click();
  await expect(page.getByText('Checklist_1007.pdf')).toBeVisible();
  await expect(page.getByText('front@x.example')).toBeVisible();

  // The outbox is read in order, so its last entry is the mail just sent.
  const mail = await PostalMime.parse(readFileSync((await site.server.outbox()).at(-1)!.file!));
  // Latin-1 turns each byte into one character, so the PDF can be searched as text for the note
  // and for an embedded image.
  const pdf = Buffer.from(mail.attachments[0].content as ArrayBuffer).toString('latin1');
  expect(pdf).toContain('Note: Two tiles');
  expect(pdf).toContain('/Subtype /Image');

  await page.getByText('Checklist_1007.pdf').click();
  const viewer = page.frameLocator('iframe[title="Web site"]');
  await viewer.getByRole('link', { name: 'Back' }).click();
  // The viewer's own "Back" has to remove the frame, and the checklist beneath must still respond.
  await expect(page.locator('iframe')).toHaveCount(0);
  await page.getByRole('button', { name: /Restrooms/ }).click();
  await expect(page.getByRole('button', { name: 'Read the note' })).toBeEnabled();
});
