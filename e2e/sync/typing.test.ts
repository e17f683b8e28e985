/*
 * Types into a form while the signal returns and a sync runs, then checks that no character was
 * lost. `typeAsSignalReturns` goes offline, restores the signal and waits for the sync to end, so
 * it can be called for one field after another.
 */
import { demoBids, openBid } from '../bids/support/demoBids.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { demoTicket, openTicket } from '../tickets/support/demoTickets.ts';

/** Types the second half while the signal is back and the app syncs. */
async function typeAsSignalReturns(phone: Phone, label: string, text: string): Promise<void> {
  const { page } = phone;
  const syncDialog = page.locator('.syncModal');
  // "1650" is split into "16" before the signal returns and "50" after it; of an odd length, the
  // second half gets the additional character.
  const half = Math.floor(text.length / 2);
  await page.getByLabel(label, { exact: true }).click();
  await page.keyboard.type(text.slice(0, half));
  // No code is fetched meanwhile, so nothing has to be copied first, as `loseSignal` does.
  await page.context().setOffline(true);
  // The wait starts together with the return of the signal, so that a short-lived dialog isn't
  // missed.
  await Promise.all([syncDialog.waitFor(), phone.findSignal()]);
  // These keys go to whatever has the focus, not to the labelled field. A dialog that took the
  // focus would swallow them.
  await page.keyboard.type(text.slice(half), { delay: 50 });
  await syncDialog.waitFor({ state: 'detached' });
}

test('a price and a mail that are typed while the signal returns arrive whole', async ({ phone, site }) => {
  const { page } = phone;
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).first().click();
  await phone.signIn();
  // Part of each sync. Its dialog stays for some keys.
  await site.server.add({ address: '/session.php', delay: 1000 });

  await openBid(phone, demoBids.janitorial, 'price.janitorial');
  await typeAsSignalReturns(phone, 'Enter Price', '1650');
  await tap('Save');
  await page.locator('.saveModal').waitFor();
  const saves = (await site.server.arrivals()).filter(({ url }) => url.endsWith('/Users_proposals/1'));
  expect(saves).toMatchObject([{ body: { finalprice: '1650.00' } }]);

  await openTicket(demoTicket.practice, 'History')(phone);
  await tap('Email');
  await typeAsSignalReturns(phone, 'To', 'ann@harbor.example');
  await typeAsSignalReturns(phone, 'Message', 'Key at the desk');
  await tap('Send');
  await page.getByText('Successfully Sent!').waitFor();
  const [mail] = (await site.server.outbox()).filter(({ file }) => file);
  expect(mail).toMatchObject({ to: 'ann@harbor.example', text: expect.stringMatching(/Key at the desk$/) });
});
