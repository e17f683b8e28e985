/*
 * Mails a completed inspection from its history tab, then looks for the result in the server's
 * outbox and in the history. The first test checks the text and the link on a phone; the second
 * sends from a dialog on a wide screen. Both wait for two "emailed" entries after a single send.
 */
import { expect, test } from '../support/app.ts';
import { button } from '../tickets/support/ticketList.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

test('an inspection is mailed as a link, and its time line shows the e-mail', async ({
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  await openInspection(demoInspection.quarterly, 'history')(phone);
  await button(phone, 'Email').click();
  await button(phone, 'Continue').click();
  await expect(page.getByLabel('Message')).toHaveValue(/^Hello Ana,\n\nWe have inspected Harbor Dental\./);
  await button(phone, 'Send').first().click();
  await expect(page.getByText('Successfully Sent!')).toBeVisible();

  // Takes the newest mail, however many were sent before it.
  const [mail] = (await site.server.outbox()).slice(-1);
  expect(mail).toMatchObject({ to: 'office@harbordental.example' });
  // The `$` lets nothing follow the link. Its last part must be two runs of letters, digits,
  // hyphens or underscores with one dot between them.
  expect(mail.text).toMatch(
    /Brightside Cleaning\n\nhttp:\S+\/Mobile\/#\/member\/review\/inspection\/[\w-]+\.[\w-]+$/,
  );

  await button(phone, 'OK').click();
  const sent = page.getByRole('button', { name: /emailed/ });
  await expect(sent).toHaveCount(2);
  await sent.first().click();
  await expect(page.getByRole('dialog')).toContainText('Quarterly walk-through');
  await expect(page.getByRole('dialog')).toContainText('office@harbordental.example');
});

test.describe('at a desk', () => {
  test.use({ viewport: { width: 1280, height: 800 } });

  test('the mail is written over the inspection, which then lists it', async ({ phone, page, site }) => {
    await page.goto(`${site.url}/Mobile/#/login`);
    await phone.typeSignIn('master', 'clean123');
    // Without this wait, the inspection could be opened before the sign-in is through.
    await page.waitForURL(/#\/member\//);
    await openInspection(demoInspection.quarterly, 'history')(phone);
    await button(phone, 'Email').click();
    await button(phone, 'Continue').click();
    // The search stays within the dialog, since the inspection is still on the page beneath it.
    await page.getByRole('dialog', { name: 'Email' }).getByRole('button', { name: 'Send' }).click();
    await button(phone, 'OK').click();
    await expect(page.getByRole('button', { name: /emailed/ })).toHaveCount(2);
  });
});
