/*
 * Combines a janitorial, a window and a carpet bid into one proposal, mails it, visits a member
 * and previews the result. The base bid takes the first place, and the others are chosen by trade
 * and then by name. The mail is read from the server's outbox rather than judged by the message on
 * the screen.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { expect, test } from '../support/app.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { options } from './support/options.ts';

test('bids of three trades become one proposal, which is shown and mailed', async ({ phone, page, site }) => {
  const { tap, tapHeader } = options(phone);
  const member = (place: number) => page.getByRole('region', { name: `Bid ${place}` });
  const choose = async (place: number, trade: string, name: string) => {
    await tap(`Trade of bid ${place}: Select...`);
    await page.getByRole('option', { name: trade }).click();
    await tap(`Bid ${place}: Select...`);
    await page.getByRole('option', { name }).click();
    // Waits until the choice is on show, so that the next step doesn't act on a place that is
    // still empty.
    await expect(member(place).getByRole('button', { name })).toBeVisible();
  };
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'proposal');
  await tap('Combine');
  await choose(2, 'Window', 'Glass front');
  await member(2).getByRole('checkbox', { name: 'Proposal' }).check();
  await tap('Add Bid');
  await choose(3, 'Carpet', 'Waiting rooms');
  // The third bid has been chosen but its proposal is not ticked yet, which is enough to block the
  // preview.
  await expect(page.getByRole('button', { name: 'Preview' })).toBeDisabled();
  await member(3).getByRole('checkbox', { name: 'Proposal' }).check();

  // Back from a member's bid leads here.
  await tap('Email');
  await expect(page).toHaveURL(/member\/email/);
  await tap('Send');
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  const mail = await PostalMime.parse(readFileSync((await site.server.outbox()).at(-1)!.file!));
  // One attachment for three bids: they go out as a single document.
  expect(mail.attachments).toHaveLength(1);
  await tap('OK');

  await expect(member(3).getByRole('checkbox', { name: 'Proposal' })).toBeChecked();
  await member(3).getByRole('button', { name: 'Waiting rooms' }).click();
  await expect(page).toHaveURL(/bid\/info$/);
  // Changing tabs inside the member's bid must not alter the way back, which still leads to the
  // combined proposal.
  await bidTab(phone, 'Areas').click();
  await expect(page).toHaveURL(/bid\/areas$/);
  await tapHeader('Back');
  await tap('Preview');
  await expect(page.frameLocator('iframe').getByText('Glass front').first()).toBeVisible();
});
