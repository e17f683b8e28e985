/*
 * Sends a combined proposal and a follow-up from the e-mail composer, and checks the mail that the
 * server wrote and not just the message on the screen. The second test makes its records through
 * the API first, because the composer is opened with their ids, and reads the stored template and
 * history the same way.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { open, tap } from '../tour/steps.ts';
import { composeFollowUp, followUp } from './support/followUp.ts';

/**
 * Searches the main region alone, so that a button of the same name elsewhere on the page can't
 * match as well.
 */
const button = ({ page }: Phone, name: string) => page.getByRole('main').getByRole('button', { name });

async function lastMail({ site }: Phone) {
  // Reads the newest outbox entry from its file, so call it only after the success message has
  // shown.
  const { file } = (await site.server.outbox()).at(-1)!;
  return PostalMime.parse(readFileSync(file!));
}

test('a combined proposal goes out with its PDF once it is printed, and the review prompt follows', async ({
  phone,
}) => {
  const { page } = phone;
  const stats = { reviewedApp: 0, appLoginFirstFormatted: '2020-01-01T00:00:00Z' };
  // The faked statistics, no review yet and a first login in 2020, lead to the review prompt
  // answered below. The route is set before the sign-in so that no earlier request gets the real
  // ones.
  await page.route('**/getUserStatsForUser', (route) => route.fulfill({ json: { data: stats } }));
  await phone.signIn();
  await open('member.email', '?type=combinedBid&module=janitorial&bidId=512&cbId=71')(phone);
  await button(phone, 'Send').click();
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  expect((await lastMail(phone)).attachments).toMatchObject([{ filename: 'Westgate full service_cb.pdf' }]);

  for (const answer of ['OK', 'Love it!', 'Not now']) await tap(answer)(phone);
  await expect(page).toHaveURL(/#\/member\/bids\//);
});

test("a follow-up's template is saved, and the follow-up is sent as it is on the screen", async ({
  phone,
}) => {
  const { page } = phone;
  await phone.signIn();
  const office = new Client(phone.site.url);
  await office.signIn('master');
  const api = async (path: string, body: object) => (await office.api(`/Janitorial/${path}`, body)).data;
  const ofBid = { reportId: '501', followUpType: 'first' };
  const { id: itemId } = await api('FollowUps', ofBid);
  const { id } = await api('FollowUpPrefs', ofBid);
  // composeFollowUp merges only the top level of emailData, so imagePrefs is handed over whole;
  // with the id alone, the other preferences would be lost.
  const imagePrefs = { ...followUp.emailData.imagePrefs, id };
  const compose = composeFollowUp({ itemId, imagePrefs });

  await compose(phone);
  await page.getByLabel('Bcc', { exact: true }).fill('me@brightside.example');
  await button(phone, 'Logo is included').click();
  await button(phone, 'Save').click();
  await expect(page.getByText('Email Saved')).toBeVisible();
  expect(await api('FollowUpPrefs/getBidPrefs', ofBid)).toMatchObject([
    { sendBcc: 'me@brightside.example', useLogo: '0' },
  ]);

  // Opens the composer with the same parameters as before, useLogo still true. The logoNum of "0"
  // expected in the history therefore reflects the logo that was switched off and saved above.
  await compose(phone);
  await button(phone, 'Send').click();
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  expect((await lastMail(phone)).subject).toBe(followUp.emailPref.emailSubject);
  expect(await api('FollowUpEmailHistory/getEmailsByReportId', ofBid)).toMatchObject([
    { logoNum: '0', photoNum: null },
  ]);
});
