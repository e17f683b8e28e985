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

  const [mail] = (await site.server.outbox()).slice(-1);
  expect(mail).toMatchObject({ to: 'office@harbordental.example' });
  expect(mail.text).toMatch(
    /Brightside Cleaning\n\nhttp:\S+\/Mobile\/#\/member\/review\/inspection\/[\w-]{36}$/,
  );

  await button(phone, 'OK').click();
  const sent = page.getByRole('button', { name: /emailed/ });
  await expect(sent).toHaveCount(2);
  await sent.first().click();
  await expect(page.getByRole('dialog')).toContainText('Quarterly walk-through');
  await expect(page.getByRole('dialog')).toContainText('office@harbordental.example');
});
