/*
 * Schedules follow-ups for a bid, finds them in their list and changes them without a signal. The
 * page does what a user would do, while an API client signed in as another user prepares the bid
 * and reads back what the server holds. That second look matters most in the last test, where the
 * screen shows a change before the server has it.
 */
import { Client } from '../../server/testing/client.ts';
import { bidTab, demoBids, openBid } from '../bids/support/demoBids.ts';
import { expect, test } from '../support/app.ts';
import { tap } from '../tour/steps.ts';

/**
 * Each title serves twice, to find the row in the list and as the label of its checkbox.
 */
const titles = [
  'Thanks for Opportunity',
  'After Walkthrough',
  '1st Follow-up',
  '2nd Follow-up',
  '3rd Follow-up',
  'Additional',
];

test('six follow-ups are scheduled after a proposal was mailed', async ({ phone }) => {
  const { page, site } = phone;
  const office = new Client(site.url);
  await office.signIn('master');
  // They are offered only for a bid without any.
  await office.api('/Janitorial/FollowUps/removeAllFollowUpsByReportId', { reportId: '501' });
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'proposal');
  await tap('Email')(phone);
  await page.getByRole('main').getByRole('button', { name: 'Send' }).click();
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  await tap('OK')(phone);
  await expect(page.getByText('Schedule Ready-to-Use Follow up?')).toBeVisible();
  await tap('Yes')(phone);

  for (const title of titles) {
    const row = page.locator('li', { hasText: title });
    await row.getByRole('checkbox', { name: title }).click();
    await row.getByRole('button', { name: 'Open calendar' }).click();
    // The 15th of next month lies in the future whatever the day of the run, and every month has
    // one. No other day's number contains "15", so the cell's name is unambiguous.
    await page.getByRole('button', { name: 'Next month' }).click();
    await page.getByRole('gridcell', { name: '15' }).click();
  }
  await tap('Save')(phone);
  // Save is disabled again once nothing is left to save, so the server is asked only after this.
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeDisabled();

  const { data } = await office.api('/Janitorial/FollowUps/getScheduledFollowUps', { reportId: '501' });
  expect(data).toHaveLength(6);
  // The month and year depend on the day of the run, so only the day and the time at the end are
  // compared.
  expect(data[0]).toMatchObject({ sendDate: expect.stringMatching(/\/15 00:00:00$/), autoSend: '1' });
  await bidTab(phone, 'Proposal').click();
  await expect(page.getByRole('button', { name: /^Email Verification/ })).toBeVisible();
});

test('a follow-up is found in its list, and the list comes back as it was', async ({ phone }) => {
  const { page } = phone;
  await phone.signIn();
  await phone.openFromMenu('Bids');
  await tap('Follow-up')(phone);
  await tap(/^Sending/)(phone);
  await page.getByRole('menuitem', { name: 'Manual' }).click();
  const overdue = page.getByRole('button', { name: /After Walkthrough/ });
  await overdue.click();
  await expect(page.getByRole('heading', { name: 'After Submitting' })).toBeVisible();
  await tap('Back')(phone);
  await expect(overdue).toBeVisible();
  // Both checks are needed: the entry alone could also be seen in a list that had lost its filter.
  await expect(page.getByRole('button', { name: 'Sending: Manual' })).toBeVisible();

  await tap(/^List/)(phone);
  await page.getByRole('menuitem', { name: 'Sent' }).click();
  await page.getByRole('button', { name: /Returned/ }).click();
  await expect(page.getByRole('dialog')).toContainText('Parkview weekends');
});

test('a schedule that is changed without a signal stays on show, and is sent later', async ({ phone }) => {
  const { page, site } = phone;
  const second = page.getByRole('checkbox', { name: '2nd Follow-up' });
  await phone.signIn();
  await openBid(phone, { trade: 'Janitorial', id: '521' }, 'followUp');
  await expect(second).toBeChecked();
  // The schedule has to be loaded completely before the signal goes, or there would be nothing to
  // change.
  await phone.untilIdle();
  await phone.loseSignal();

  await second.click();
  await tap('Save')(phone);
  // The app counts the change as saved although it can't be sent yet.
  await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeDisabled();
  // Leaving the tab and coming back makes the app show the schedule again without the server, so
  // the missing tick has to come from what the phone has kept.
  await bidTab(phone, 'Info').click();
  await bidTab(phone, 'Follow-up').click();
  await expect(page.getByRole('checkbox', { name: '1st Follow-up' })).toBeChecked();
  await expect(second).not.toBeChecked();

  await phone.findSignal();
  const office = new Client(site.url);
  await office.signIn('master');
  const scheduled = async () =>
    (await office.api('/Janitorial/FollowUps/getScheduledFollowUps', { reportId: '521' })).data.length;
  // The sending starts at some moment after the signal is back, hence the poll. The screen would
  // prove nothing here, since it showed the change all along.
  await expect.poll(scheduled).toBe(2);
});
