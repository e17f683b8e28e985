/*
 * Tests the lists of customers and prospects, and how a record is opened, left and deleted from
 * there. Most tests sign in, open a list from the menu and narrow it with searchList, whose result
 * is a locator that can be read again later. Opening a record is noted both for the app and in the
 * web site's session, so both are checked. Rules on site.server make reads fail or hang, and
 * loseSignal leaves the app with its last sync.
 */
import { expect, test } from '../support/app.ts';
import { button, inSession, openRecord, searchList, storedJson, title } from './support/customerList.ts';

/**
 * The part shared by the rules below, which add how the read goes wrong.
 */
const listRead = { address: 'getCustomerBuildingsForUser' };

test('a customer is found, opened for the app and the web site, and left again', async ({ phone, page }) => {
  await phone.signIn();
  await phone.openFromMenu('Customers');
  // The letters stand in the middle of Theater, so a match need not begin a word.
  const found = await searchList(phone, 'eat');
  await expect(found).toHaveText(['Eastmoreland Theater']);
  await searchList(phone, 'AP');
  await expect(page.getByRole('listbox')).toHaveText(/residential-active\s*Maple Court Apartments/);
  // Neither a prospect, nor a further building, nor another company's customer.
  for (const text of ['Tabor Yoga', 'North']) await expect(await searchList(phone, text)).toHaveCount(0);

  const name = 'Quinn & Sons "Auto" <Body> Shop';
  // The search text is taken literally and without regard to case, although it looks like a tag.
  await (await searchList(phone, '<body>')).click();
  await expect(title(phone)).toHaveText(name);
  await expect(page.locator('#tabsHeader button')).toHaveText([
    'Info',
    'Bids',
    'Tickets',
    'Checklists',
    'Inspect',
  ]);
  expect(await storedJson(phone, 'customer')).toEqual({ id: '120', name });
  expect(await inSession(phone, 'activeCustomer')).toMatchObject({ Customer__id: '120' });

  // Bids comes last, so the single Back below starts from a tab and must still lead straight to
  // the list.
  for (const tab of ['Tickets', 'Checklists', 'Inspect', 'Bids']) {
    await button(phone, tab).click();
    await expect(button(phone, tab)).toHaveAttribute('aria-current', 'page');
  }
  await expect(title(phone)).toHaveText(name);
  await button(phone, 'Back').click();
  await expect(title(phone)).toHaveText('Customers');
  expect(await storedJson(phone, 'customer')).toBeNull();
  // Polled, because the session may be cleared a little after the list is on show.
  await expect.poll(() => inSession(phone, 'activeCustomer')).toBeNull();
});

test("a prospect that bears a customer's name opens as the prospect", async ({ phone, page }) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental', 'Prospects');
  await expect(page.locator('#tabsHeader button')).toHaveText(['Info', 'Bids']);
  // The customer of this name has the number 12; 130 shows that the prospect was opened.
  expect(await inSession(phone, 'activeProspect')).toMatchObject({ Customer__id: '130' });
  await button(phone, 'Bids').click();
  // The customer's six bids must not turn up under the prospect that shares its name.
  await expect(page.getByText('No results found')).toBeVisible();
  await button(phone, 'Back').click();
  await button(phone, 'New Prospect').click();
  await expect(page).toHaveURL(/prospects\/create$/);
});

test('offline a customer opens from the list of the last sync; what needs the server says so', async ({
  phone,
  page,
}) => {
  await phone.signIn();
  await phone.loseSignal();
  await phone.openFromMenu('Customers');
  await button(phone, 'New Customer').click();
  await expect(page.getByRole('dialog')).toContainText('Need internet connection');
  await button(phone, 'OK').click();

  await (await searchList(phone, 'maple')).click();
  await expect(title(phone)).toHaveText('Maple Court Apartments');
  await button(phone, 'Bids').click();
  await expect(page.getByRole('dialog')).toContainText('Need internet connection');
  // The refused tab must leave the user on the customer's page.
  await expect(page).toHaveURL(/customerInfo$/);
});

test('a list that fails can be tried again, and a slow one can be searched as it was', async ({
  phone,
  site,
}) => {
  // The sync behind a sign-in reads the same list.
  const synced = phone.page.waitForResponse(/getCustomerBuildingsForUser/);
  await phone.signIn();
  // The sync must have had its answer first, or it would use up the one failure meant for the
  // list.
  await synced;
  await site.server.add({ ...listRead, effect: 'fail', times: 1 });
  await phone.openFromMenu('Customers');
  await button(phone, 'Try again').click();
  await (await searchList(phone, 'maple')).click();
  await expect(button(phone, 'Expand notes')).toBeVisible();

  // This read never ends, so the search can only succeed on the list the app already holds.
  await site.server.add({ ...listRead, effect: 'hang' });
  await button(phone, 'Back').click();
  await expect(await searchList(phone, 'maple')).toHaveCount(1);
});

test('a user limited to some buildings never sees another, not even after the owner on one phone', async ({
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  // The owner's visit fills the phone with customers that the limited user must not see
  // afterwards.
  await openRecord(phone, 'Harbor Fitness');
  await button(phone, 'Back').click();
  await phone.openFromMenu('Log Out');
  await phone.typeSignIn('limited', 'clean123');
  await page.waitForURL(/#\/member\//);
  // The sync has to end before the next rule is laid, or it could hang on that rule itself.
  await expect(page.locator('.syncModal')).toHaveCount(0);

  await site.server.add({ address: 'getBuildingsForUser', effect: 'hang' });
  await phone.openFromMenu('Customers');
  await expect(button(phone, 'New Customer')).toBeDisabled();
  const offered = await searchList(phone);
  await expect(page.getByRole('listbox')).toHaveText(/Loading/);
  // count() doesn't wait, which is right here: while Loading shows and the grants are unknown, no
  // customer may be offered.
  expect(await offered.count()).toBe(0);

  await site.server.reset();
  await page.keyboard.press('Escape');
  // Leaving the screen and coming back makes the list load anew, now that the hanging rule is
  // gone.
  await phone.openFromMenu('Home');
  await phone.openFromMenu('Customers');
  const granted = ['Harbor Dental', 'Maple Court Apartments'];
  await expect(await searchList(phone)).toHaveText(granted);

  await phone.loseSignal();
  // The locator is looked up afresh, so its last entry is now Maple Court Apartments.
  await offered.last().click();
  await page.getByRole('button', { name: /^Buildings/ }).click();
  await expect(page.getByText('House B')).toBeVisible();
  await expect(page.getByText('House C')).toHaveCount(0);
  await button(phone, 'Expand notes').click();
  await expect(title(phone)).toHaveText('Notes');
  await expect(button(phone, 'Save')).toBeDisabled();
  await expect(page.getByRole('textbox', { name: 'Notes' })).toHaveAttribute('contenteditable', 'false');
  await button(phone, 'Cancel').click();
  await button(phone, 'Back').click();
  await expect(await searchList(phone)).toHaveText(granted);
});

test('a customer is deleted after a question, and stays when the server fails', async ({
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Law Offices');
  await site.server.add({ address: '/Janitorial/Customer/13', effect: 'fail', times: 1 });
  // Leaves the question open, so that each case can decide what happens before OK is pressed.
  const ask = async () => {
    await button(phone, 'Delete').click();
    await expect(page.getByRole('dialog')).toContainText('Delete Customer?');
  };
  await ask();
  await button(phone, 'OK').click();
  await expect(page.getByText('The customer could not be deleted')).toBeVisible();
  await button(phone, 'OK').click();
  // As when a colleague makes a ticket for it while the question is on show.
  await site.server.add({ address: '/Janitorial/Customer/13', effect: 'fail', status: 409, times: 1 });
  await ask();
  await button(phone, 'OK').click();
  await expect(page.getByText(/must be deleted first/)).toBeVisible();
  await button(phone, 'OK').click();

  // The signal goes while the question is open: the deletion waits, and the list knows of it.
  await ask();
  await phone.loseSignal();
  await button(phone, 'OK').click();
  // The count waits until the list is there; without it, the check for the missing name would pass
  // on an empty page.
  await expect(await searchList(phone, 'Harbor')).toHaveCount(5);
  await expect(page.getByRole('option', { name: 'Harbor Law Offices' })).toHaveCount(0);
  await phone.findSignal();
  const deletions = async () => (await site.server.arrivals()).filter(({ method }) => method === 'DELETE');
  // Two refused deletions and the one that waited for the signal make three; a fourth would mean
  // it was sent twice.
  await expect.poll(deletions).toHaveLength(3);
});
