/*
 * Sets up a performance review, previews it and mails it for another building than the one it was
 * opened from. The test carries one set of choices, the building and an unticked box, through the
 * preview and back, then sends the mail and looks for it in the list and in the outbox.
 */
import { expect, test } from '../support/app.ts';
import { expectScreen } from '../support/screens.ts';
import { button } from '../tickets/support/ticketList.ts';
import { inTurn, tap } from '../tour/steps.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

test('a review is looked at, then mailed to the customer of a further building', async ({
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  await openInspection(demoInspection.quarterly)(phone);
  await tap(/^Performance Review/)(phone);
  await expect(page.getByRole('cell', { name: '200' })).toBeVisible();

  // Choosing the laboratory moves the review from inspection 200 to 230, the number expected from
  // here on.
  await inTurn(tap(/^Inspection:/), tap(/Laboratory/, 'option'))(phone);
  await page.getByRole('checkbox', { name: 'Score History:' }).uncheck();
  await inTurn(tap('Preview'), tap('Continue'))(phone);
  await expect(page).toHaveURL(/review\/inspection\/\d+\?.*fromView=1/);
  // Checks the options in the order they have in the address and skips what lies between them.
  // `scoreHistory=0` comes from the box unticked above.
  expect(page.url()).toMatch(
    /performanceToGoal=1.*scoreHistory=0.*historyCount=4.*linkToInsp=0.*notesAndImg=0/,
  );

  await tap('Back')(phone);
  // The preview is a page of its own, so both choices must outlive the way there and back.
  await expect(page.getByRole('cell', { name: '230' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Score History:' })).not.toBeChecked();
  await inTurn(tap('Email'), tap('Continue'), tap('Select Harbor Dental'))(phone);
  await expect(page.getByLabel('Message')).toHaveValue(/^Hello Ana,\n\nHow did we do at Laboratory\?/);
  await button(phone, 'Send').first().click();
  await inTurn(tap('OK'))(phone);

  await expectScreen(phone, '/member/customers/inspections/review');
  const sent = page.getByRole('listitem').first();
  // The text has to begin with 230, which ties the entry to the laboratory and not to 200.
  await expect(sent).toContainText(/^\s*230.*emailed.*Sent/);
  expect((await site.server.outbox()).at(-1)).toMatchObject({ to: 'office@harbordental.example' });
  await sent.getByRole('button', { name: /emailed/ }).click();
  await expect(page.getByRole('dialog')).toContainText('Quality review of Laboratory');
});
