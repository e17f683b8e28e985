/*
 * Follows a bid's proposal from the choices on its tab to the preview, the options and the e-mail
 * that goes out. Choices are made with check boxes found by `box`, and the tests then leave the
 * tab in different ways and look whether the choices are still there. What was sent is read from
 * the server's outbox or through `sentTo`, and what the phone keeps is read from `localStorage`.
 * Tests that work without a signal load the tab first.
 */
import { readFileSync } from 'node:fs';
import PostalMime from 'postal-mime';
import { expect, test, type Phone } from '../support/app.ts';
import { bidTab, demoBids, openBid } from './support/demoBids.ts';
import { expectBid, openList, pick, startIn } from './support/newBids.ts';
import { options } from './support/options.ts';

/**
 * The name must match exactly, or a box whose name merely contains the given one would be found
 * too.
 */
const box = ({ page }: Phone, name: string) => page.getByRole('checkbox', { name, exact: true });
/**
 * Spreading the storage gives a plain copy of its keys and values, so a snapshot taken earlier
 * does not change along with the page.
 */
const keys = ({ page }: Phone) => page.evaluate(() => ({ ...localStorage }));

/**
 * Leaves the tab and comes back. The wait for the Info address keeps the second tap from coming
 * before the proposal was really left.
 */
async function returnToTab(phone: Phone) {
  await bidTab(phone, 'Info').click();
  await expect(phone.page).toHaveURL(/bid\/info$/);
  await bidTab(phone, 'Proposal').click();
}

test("a priced bid's proposal goes out with its highlights, and its e-mail can be read again", async ({
  phone,
  page,
  site,
}) => {
  const { tap, tapHeader, sentTo } = options(phone);
  const dialog = page.getByRole('dialog');
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'proposal');
  await tap(/^Service Highlights/);
  await box(phone, 'ID Badges').check();
  await tap('Email');
  await tap('Send');
  await expect(page.getByText('Successfully Sent!')).toBeVisible();
  // The outbox is read only after the success message, when the mail must have been delivered to
  // it. The newest mail is the last.
  const { file } = (await site.server.outbox()).at(-1)!;
  const mail = await PostalMime.parse(readFileSync(file!));
  expect(mail.attachments).toMatchObject([{ filename: 'Main Street nightly.pdf' }]);
  // Exactly two requests are allowed. The second carries the choice as numbers: 1 for the badge
  // that was checked, 0 for the uniform that was not.
  expect(await sentTo('HighlightUsage')).toMatchObject([
    { bidId: '501' },
    { bidId: '501', badgeHighlight: 1, uniformHighlight: 0 },
  ]);

  await tap('OK');
  await tap(/^Service Highlights/);
  await expect(box(phone, 'ID Badges')).toBeChecked();
  await tap(/^Email Verification/);
  // The locator must find a single entry, so this click also fails if the mail was listed twice.
  await page.locator('sv-sent-emails li').click();
  // The subject comes from the parsed mail, which ties the entry on the screen to the message that
  // was really sent.
  await dialog.getByRole('button', { name: mail.subject }).click();
  await expect(page).toHaveURL(/viewEmail/);
  await tapHeader('Back');
  // The way back from the mail leads into the dialog it was opened from, not just to the tab.
  await expect(dialog).toContainText('Main Street nightly');
  await tap('Close');
  await returnToTab(phone);
  // The tab has to be there before the dialogs are counted, because an empty page has none either.
  await expect(page.getByRole('button', { name: /^Email Verification/ })).toBeVisible();
  await expect(dialog).toHaveCount(0);
});

test('without a signal a preview changes nothing but the choices, which wait', async ({ phone, page }) => {
  const { tap, confirm, sentTo } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'proposal');
  await box(phone, 'Area Hours Summary').check();
  // Requests still running could write to the storage between the two snapshots and spoil the
  // comparison.
  await phone.untilIdle();
  await phone.loseSignal();
  const before = await keys(phone);
  const header = await page.locator('#mainMenuMobile').innerText();
  await tap('Preview');
  await confirm('Need internet connection');
  // Every key must be as before, except that `unsavedChoices` now holds a string. `toEqual` fails
  // on any other key that was added, changed or removed.
  const after = { ...before, unsavedChoices: expect.any(String) };
  expect([await keys(phone), await page.locator('#mainMenuMobile').innerText()]).toEqual([after, header]);
  await returnToTab(phone);
  // The choice has not reached the server yet, so the tab must show it from what the phone kept.
  await expect(box(phone, 'Area Hours Summary')).toBeChecked();

  await phone.findSignal();
  // The waiting choice is sent by itself once the signal is back, and as a single request.
  await expect
    .poll(() => sentTo('setReportProposalData'))
    .toMatchObject([{ data: { reportid: '501', ps_area: 'Y' } }]);
});

test('the other version of a highlight, and a sample made for it, are there on the way back', async ({
  phone,
  page,
  site,
}) => {
  const { tap, fill, tapHeader, confirm, sentTo } = options(phone);
  await phone.signIn();
  await openBid(phone, demoBids.janitorial, 'proposal');
  await tap(/^Service Highlights/);
  // Checked before the options are opened, to see that the trip there, with its failed save, does
  // not lose it.
  await box(phone, 'Uniform Shirts').check();
  await tap('Options of Background Checks');
  await page.getByRole('radio', { name: 'Option 2' }).click();
  // Only one save fails, so the save further down goes through.
  await site.server.add({ address: 'setReportProposalData', times: 1, effect: 'fail' });
  await tapHeader('Save');
  await confirm('could not be saved');
  await tapHeader('Cancel');
  await expect(box(phone, 'Uniform Shirts')).toBeChecked();
  await tap('Options of Background Checks');
  await tap('Previous page');
  await page.getByRole('radio', { name: 'Option 2' }).click();
  await tap('Next page');
  // This page still shows "Option 1": neither the choice whose save failed and was cancelled nor
  // the one just made on the page before may appear here.
  await expect(page.getByRole('radio', { name: 'Option 1' })).toBeChecked();
  await tapHeader('Save');
  // "Option 2" was chosen on the previous page, but the save was tapped on the next one. The
  // alternative picture shows that choices on pages no longer in view are saved too.
  await expect(page.locator('img[src*="COVID-19_Disinfecting_Alternative"]')).toBeAttached();

  await tap(/^System Highlights/);
  await box(phone, 'Inspection').check();
  // An inspection without a sample stops the preview, and the message says what to select.
  await tap('Preview');
  await confirm('Select Inspection');
  await tap(/^Sample inspection/);
  await page.getByRole('option', { name: '+ New Inspection Template' }).click();
  await fill({ Template: 'Monthly walk' });
  await tap('Create');
  // A template made from the list becomes the chosen sample at once, without a second pick.
  await expect(page.getByRole('button', { name: /^Sample inspection/ })).toHaveText('Monthly walk');
  await expect(box(phone, 'Inspection')).toBeChecked();

  await box(phone, 'Ticket').check();
  await tap(/^Sample ticket/);
  await page.getByRole('option', { name: '+ New Ticket Template' }).click();
  await fill({ Template: 'Weeknights' });
  for (const day of ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday']) await box(phone, day).check();
  await tap('Create');
  await expect(page.getByRole('button', { name: /^Sample ticket/ })).toHaveText('Weeknights');
  await tap('Preview');
  await expect(page.locator('iframe[title="Web site"]')).toBeAttached();
  // Earlier requests to this address include the one that failed, so only the last counts. The
  // template was created a moment ago and its id is not known beforehand, so any string will do.
  expect((await sentTo('setReportProposalData')).at(-1)).toMatchObject({
    data: { includeTicket: '1', ticketId: expect.any(String) },
  });
});

test('the preview shows what was chosen, and leads back to the tab', async ({ phone, page }) => {
  const { tap } = options(phone);
  const web = page.frameLocator('iframe[title="Web site"]');
  await phone.signIn();
  // Opens the bid through the list, the way a user would, instead of going straight to its
  // proposal.
  await openList('Janitorial')(phone);
  await pick('Bid', /Main Street nightly$/)(phone);
  await expectBid(phone, 'Main Street nightly');
  await bidTab(phone, 'Proposal').click();
  await tap(/^Service Highlights/);
  await box(phone, 'Uniform Shirts').check();
  await tap('Preview');
  await expect(web.getByAltText('Uniform Shirts')).toBeAttached();
  // The link is inside the embedded web page, yet it has to bring the app itself back to the tab.
  await web.getByRole('link', { name: 'Back', exact: true }).click();

  // The count includes the uniform shirts chosen before the preview, so the choice came back as
  // well.
  await expect(page.getByRole('button', { name: /^Service Highlights 1 of 8/ })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Set Layout' })).toHaveCount(0);
});

test('a bid for a further building asks who gets its proposal', async ({ phone, page }) => {
  const { tap } = options(phone);
  const dialog = page.getByRole('dialog');
  await phone.signIn();
  await openBid(phone, demoBids.window, 'proposal2');
  await tap('Email');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling must not settle the question: the second tap has to ask again.
  await tap('Email');
  await dialog
    .getByRole('button', { name: /^Select/ })
    .last()
    .click();
  await expect(page).toHaveURL(/member\/email/);
  // The choice travels to the e-mail screen as JSON under the key `recipient`. The last "Select"
  // stands for the building.
  expect(JSON.parse((await keys(phone))['recipient'])).toMatchObject({ source: 'building' });
});

test("a browser window, which leaves the app for the options, keeps the proposal's choices", async ({
  phone,
  page,
  site,
}) => {
  // Opens the address in the browser and signs in by typing, so the page runs as a plain browser
  // window.
  await page.goto(`${site.url}/Mobile/`);
  await phone.typeSignIn('master', 'clean123');
  await expect(page).toHaveURL(/member\/home/);
  await openBid(phone, demoBids.window, 'proposal2');
  const details = box(phone, 'Window Details');
  await details.click();
  // Whether the box starts checked is left open. The test notes the state after the click and
  // compares everything with that.
  const isChosen = await details.isChecked();
  await page.getByRole('button', { name: 'Options', exact: true }).click();
  // The options replace the app's page here instead of showing inside it, so the choice has to
  // survive a full page load both ways.
  await expect(page).toHaveURL(/task=proposalOptions/);
  await page.getByRole('link', { name: 'Back', exact: true }).click();
  await expect(details).toBeChecked({ checked: isChosen });

  await returnToTab(phone);
  await expect(details).toBeChecked({ checked: isChosen });
  await startIn('Window')(phone);
  await openList('Window')(phone);
  await pick('Bid', /Glass front$/)(phone);
  await expectBid(phone, 'Glass front');
  await bidTab(phone, 'Proposal').click();
  // The other bid shows the opposite state, which proves that the kept choice belongs to one bid
  // and does not spill over to the next.
  await expect(details).toBeChecked({ checked: !isChosen });
});
