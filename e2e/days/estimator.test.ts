/*
 * Follows one prospect from the first visit through bid, rooms, price and mailed proposal until it
 * is a customer with a ticket template. The steps share one page and one record, and each relies
 * on the screen and the data that the one before it left. The helpers from `measuring` do most of
 * the tapping and filling, while the mail is checked in the server's outbox instead of on the
 * screen.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { measuring } from '../bids/support/measuring.ts';
import { expect, test } from '../support/app.ts';

test("an estimator's day, from the first visit to the work's ticket template", async ({ phone, site }) => {
  const { page } = phone;
  const { tap, fill, pick, confirm, tapHeader, rooms } = measuring(phone);

  await test.step('notes down a new prospect at the first visit', async () => {
    await phone.signIn('custom');
    await phone.openFromMenu('Prospects');
    await tap('New Prospect');
    await fill({ Prospect: 'Larkspur Dental', 'Phone 1': '5035550172' });
    // Types key by key, so that the field gets the input events of real typing and can offer its
    // suggestions; the full address is then picked from them.
    await page.getByRole('combobox', { name: 'Street' }).pressSequentially('main');
    await page.getByRole('option', { name: /^100 Main Street/ }).click();
    const contact = page.getByRole('region', { name: 'Contact' });
    // Looks within the contact's region only, so that fields with the same label elsewhere on the
    // form are left alone.
    await contact.getByLabel('First Name').fill('Ines');
    await contact.getByLabel('Email').fill('ines@larkspur.example');
    await tapHeader('Add');
  });

  await test.step('starts a bid for it', async () => {
    await tap('Bids');
    await tapHeader('Add');
    await tap('Janitorial');
    await pick('Type', 'Medical / Dental Office');
    await pick('Frequency', '4 days/wk.');
    await tap('Create');
  });

  await test.step('measures the rooms, those at the back without a signal', async () => {
    const floor = (name: string) => page.getByRole('radio', { name, exact: true }).check();
    await tap('Areas');
    await tap('Manual');
    await pick('Area', 'Waiting Room');
    await fill({ Length: '20', Width: '15' });
    await floor('carpet');
    await tap('Enter');
    // 20 by 15 makes 300, and as this is the first area, the two totals are equal.
    await expect(page.locator('sv-form-totals b')).toHaveText(['300', '300']);
    // The first area's requests must have ended before the signal goes, so that only the second is
    // entered offline.
    await phone.untilIdle();
    await phone.loseSignal();

    await pick('Area', 'Exam Rooms');
    await fill({ Qty: '4', Length: '12', Width: '10' });
    await floor('wax');
    await tap('Enter');
    await tapHeader('List');
    // Four rooms of 12 by 10 make 480, which the list has to show before the server can know of
    // them.
    await expect(rooms).toHaveText([/Qty 4.*480/]);
    await tapHeader('Back');
    await phone.findSignal();
    // The same 480 must still stand on the screen once the signal is back.
    await expect(page.getByRole('button', { name: 'Exam Rooms 480 sq ft' })).toBeVisible();
  });

  await test.step('agrees on the tasks', async () => {
    await tap('Go to');
    await tap('options');
    await tap('Exam Rooms');
    // Only the start of the name is matched, since the button also shows details such as the
    // frequency, which changes below.
    await tap(/^Mop floors/);
    await pick('Frequency', '2 days/wk.');
    await tapHeader('Save');
    await expect(page.getByRole('button', { name: /^Mop floors/ })).toContainText('2 days/wk.');
    await tapHeader('Back');
    await tapHeader('Back');
  });

  await test.step('sets the price, and reads the proposal', async () => {
    await tap('Price');
    await fill({ 'Enter Price': '640' });
    await tapHeader('Save');
    await tap('Proposal');
    await tap('Preview');
    // The preview is a page of its own inside a frame, so its rows can't be found through the
    // outer page.
    const proposal = page.frameLocator('iframe[title="Web site"]');
    await expect(proposal.getByRole('row', { name: /^Janitorial service as specified/ })).toContainText(
      '$640.00 a month',
    );
    await expect(proposal.getByRole('row', { name: /^Mop floors/ }).first()).toContainText('Two days a week');
    await tap('Close');
  });

  await test.step('mails it, and plans a follow-up', async () => {
    await tap('Email');
    await tapHeader('Send');
    await confirm('Successfully Sent!');
    // The newest mail is the last in the outbox. It is read from its file and parsed, so the check
    // covers the real recipient and the name of the attached file.
    const { file } = (await site.server.outbox()).at(-1)!;
    const mail = await PostalMime.parse(readFileSync(file!));
    expect([mail.to?.[0].address, mail.attachments[0].filename]).toEqual([
      'ines@larkspur.example',
      'Larkspur Dental.pdf',
    ]);

    await tap('Yes');
    await page.getByRole('checkbox', { name: '1st Follow-up' }).click();
    await tap('Open calendar');
    // Takes the last day that can be chosen in the month on show, so the test needs no fixed date.
    await page.locator('.mat-calendar-body-cell:not(.mat-calendar-body-disabled)').last().click();
    await tapHeader('Save');
    // A disabled Save button shows that the follow-up was taken over and no change is left to
    // save.
    await expect(page.getByRole('button', { name: 'Save', exact: true })).toBeDisabled();
  });

  await test.step('wins the work: the prospect becomes a customer', async () => {
    await tapHeader('Back');
    await tapHeader('Back');
    await page.getByRole('button', { name: /Select Existing/ }).click();
    await page.getByRole('option', { name: 'Larkspur Dental' }).click();
    // The new status turns the record into a customer, which shows in the name field now being
    // labelled "Customer".
    await pick('Status', 'Active Customer');
    await expect(page.getByLabel('Customer', { exact: true })).toHaveValue('Larkspur Dental');
  });

  await test.step("makes the ticket template from the customer's bid", async () => {
    await tap('Bids');
    await tap(/^Larkspur Dental.*Janitorial/);
    await tap('Proposal');
    await tap(/^System Highlights/);
    await page.getByRole('checkbox', { name: 'Ticket', exact: true }).check();
    await pick('Sample ticket', '+ New Ticket Template');
    await fill({ Template: 'Larkspur evenings' });
    // Four days are ticked, as many as the bid's frequency of 4 days a week.
    for (const day of ['Monday', 'Tuesday', 'Wednesday', 'Thursday']) {
      await page.getByRole('checkbox', { name: day }).check();
    }
    await tap('Create');
    // The new template has to be selected as the sample ticket without being picked again.
    await expect(page.getByRole('button', { name: 'Sample ticket: Larkspur evenings' })).toBeVisible();
  });
});
