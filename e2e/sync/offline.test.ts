/*
 * Edits customer notes on a phone without a signal and checks what reaches the server once the
 * signal is back. A hook signs in, opens one customer and cuts the signal before each test, so a
 * test calls `findSignal` itself when the app is to sync. The helpers write through the screens,
 * `savesAt` reads the requests that arrived, and `notesAt` reads what the server holds in the end;
 * both are needed, since a request can arrive and still be refused. After `reopen`, a test has to
 * go on with the phone it returns, because the old page is closed.
 */
import { readdirSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone, type Site } from '../support/app.ts';
import { reopen } from '../support/session.ts';

// Each of these waits for the copy of the app's files, and most start the app twice.
test.describe.configure({ timeout: 180_000 });
const soon = { timeout: 30_000 };

/** Demo customers and their ids. */
const dental = { name: 'Harbor Dental', id: '12' };
const fitness = { name: 'Harbor Fitness', id: '14' };
type Customer = typeof dental;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const notes = (page: Page) => page.getByLabel('Notes', { exact: true });
/**
 * Text is matched as a part and in any case, so the dialog is found whatever else it says around
 * the word.
 */
const syncDialog = (page: Page) => page.getByRole('dialog').filter({ hasText: 'syncing' });

async function openCustomer(phone: Phone, { name }: Customer): Promise<void> {
  const { page } = phone;
  // Only the part after `#` changes, so the browser loads no document and the app keeps running.
  // That matters because most calls come while the phone is offline.
  if (page.url().includes('customerInfo')) await page.goto(page.url().replace(/#.*/, '#/member/home'));
  await phone.openFromMenu('Customers');
  await page.getByRole('button', { name: 'Select Existing' }).click();
  await page.getByRole('option', { name }).first().click();
  await expect(page.getByRole('textbox', { name: 'Customer', exact: true })).toHaveValue(name, soon);
}

async function writeNotes(phone: Phone, customer: Customer, text: string): Promise<void> {
  const { page } = phone;
  await openCustomer(phone, customer);
  await button(page, 'Expand notes').click();
  await button(page, 'Cancel').waitFor();
  await notes(page).fill(text);
  await button(page, 'Save').click();
  await button(page, 'Expand notes').waitFor();
  // Returning only when the editor has closed and the new text is shown keeps the saves of
  // successive calls in the order of the calls.
  await expect(notes(page)).toHaveText(text, soon);
}

/** The saves of customers that reached the server, in order. */
async function savesAt(site: Site): Promise<string[]> {
  // A POST to an address ending in `/Customer/12` with the notes "Clean" becomes "12: Clean". The
  // pattern wants digits at the end, so calls such as `viewList` are left out. Saves that the
  // server was told to fail are counted too.
  return (await site.server.arrivals())
    .filter(({ method, url }) => method === 'POST' && /\/Customer\/\d+$/.test(url))
    .map(({ url, body }) => `${url.split('/').at(-1)}: ${(body as { notes: string }).notes}`);
}

/**
 * Signs in anew at each call, so a poll on `notesAt` does so at every try.
 */
async function office(site: Site): Promise<Client> {
  const client = new Client(site.url);
  await client.signIn('admin');
  return client;
}

/** Not by the record's own address, at which the server may have been told to fail. */
async function notesAt(site: Site, { id }: Customer): Promise<string> {
  return (await (await office(site)).api('/Janitorial/Customer/viewList', { id })).data[0].notes;
}

/** With the list of customers read before. */
async function goOffline(phone: Phone): Promise<void> {
  await openCustomer(phone, dental);
  await phone.loseSignal();
}

test.beforeEach(async ({ phone }) => {
  await phone.signIn();
  await goOffline(phone);
});

test('changes made without a signal outlive the page, and arrive once and in their order', async ({
  phone,
  site,
}) => {
  await writeNotes(phone, dental, 'Clean');
  await writeNotes(phone, fitness, 'Dirty');
  await writeNotes(phone, dental, 'Clean again');

  // The signal is still gone, and a new page of the same browser context is offline too. The app
  // therefore has to start from its copied files and find the changes in what it stored.
  phone = await reopen(phone);
  await openCustomer(phone, dental);
  await expect(notes(phone.page)).toHaveText('Clean again');
  expect(await savesAt(site)).toEqual([]);

  // Long enough for anybody to see the dialog.
  await site.server.add({ address: '/Customer/14', delay: 3000 });
  await phone.findSignal();
  // The dialog has to be seen first. Waiting only for its absence would succeed at once, before
  // the sync has begun.
  await syncDialog(phone.page).waitFor();
  await syncDialog(phone.page).waitFor({ state: 'detached' });
  // Dental is edited on both sides of Fitness on purpose: a queue with one entry per customer
  // would send two saves, and one grouped by customer would send 12, 12, 14.
  expect(await savesAt(site)).toEqual(['12: Clean', '14: Dirty', '12: Clean again']);
  expect([await notesAt(site, dental), await notesAt(site, fitness)]).toEqual(['Clean again', 'Dirty']);

  // Anything left in the queue would go out before this change, or hold it back.
  phone = await reopen(phone);
  await writeNotes(phone, fitness, 'Online');
  // The first three saves were checked above. One of them sent again after the restart would show
  // up here as an additional entry.
  expect((await savesAt(site)).slice(3)).toEqual(['14: Online']);
});

test('a sync that is cut off goes on at the next start, and makes no change twice', async ({
  phone,
  site,
}) => {
  await writeNotes(phone, dental, 'First');
  await writeNotes(phone, fitness, 'Second');
  await site.server.add({ address: '/Customer/12', times: 1, effect: 'hang' });
  await phone.findSignal();
  // The hanging call has changed the record but gives the phone no answer, which is the state that
  // the rest of the test needs.
  await expect.poll(() => notesAt(site, dental), soon).toBe('First');

  // The phone can't know that the server has it. Made a second time, it would undo a colleague's work.
  await (await office(site)).api('/Janitorial/Customer/12', { notes: 'From the office' });
  await site.server.add({ address: '/Customer/14', times: 1, effect: 'fail' });
  await reopen(phone);
  // Nobody saves again, so the app has to get past the one failure by itself. Waiting for the
  // second change also gives a repeat of the first, which is ahead of it in the queue, time to do
  // its damage before the next check.
  await expect.poll(() => notesAt(site, fitness), { timeout: 60_000 }).toBe('Second');
  expect(await notesAt(site, dental)).toBe('From the office');
});

test('a change that meets a server error stays on show online, and the next edit keeps it', async ({
  phone,
  site,
  page,
}) => {
  await writeNotes(phone, dental, 'Ring twice');
  // Without `times` the fault lasts until `reset` below, so the first Save of the city still finds
  // the earlier change stuck.
  await site.server.add({ address: '/Customer/12', effect: 'fail' });
  await phone.findSignal();
  await expect.poll(() => savesAt(site), soon).not.toEqual([]);
  await syncDialog(page).waitFor({ state: 'detached' });
  await openCustomer(phone, dental);
  await expect(notes(page)).toHaveText('Ring twice');

  await page.getByLabel('City', { exact: true }).first().fill('Salem');
  await button(page, 'Save').click();
  await page.getByText('An earlier change has to be sent first').waitFor();
  await button(page, 'OK').click();
  await site.server.reset();
  await button(page, 'Save').click();
  await page.locator('.saveModal').waitFor();
  // The second edit touched only the city. Had the form been filled from the server's older
  // record, this save would have wiped out the notes.
  expect(await notesAt(site, dental)).toBe('Ring twice');
});

test('a change that the server forbids is told to its author, holds up no other and ends no session', async ({
  phone,
  site,
  page,
}) => {
  await writeNotes(phone, dental, 'Refused');
  await writeNotes(phone, fitness, 'Taken');
  // Two refusals cover the sync below and the try at the first restart. The try at the second
  // restart is the third for this customer and gets through.
  await site.server.add({
    address: '/Customer/12',
    times: 2,
    effect: 'fail',
    status: 403,
  });
  await phone.findSignal();
  await expect(page.getByRole('dialog').filter({ hasText: 'could not be saved' })).toContainText(
    /Harbor Dental.*You are not allowed to do this/,
    soon,
  );
  // Of somebody who was typing. It doesn't close the notice unread.
  await page.keyboard.press('Enter');
  // Fails if the Enter above has closed the notice, since there would be no button left to click.
  await button(page, 'OK').click();
  expect(await savesAt(site)).toEqual(['12: Refused', '14: Taken']);

  // Each start tries it again, without another word.
  phone = await reopen(phone);
  // Two saves were there before, so the third is the repeated "Refused". Only after it has arrived
  // does the absence of a dialog mean anything.
  await expect.poll(() => savesAt(site), soon).toHaveLength(3);
  await expect(phone.page.getByRole('dialog')).toHaveCount(0, soon);
  await reopen(phone);
  await expect.poll(() => notesAt(site, dental), soon).toBe('Refused');
});

test('two people on one phone see and send only their own work', async ({ phone, site, page }) => {
  async function logOut(): Promise<void> {
    await page.goto(`${site.url}/Mobile/#/member/home`);
    await phone.openFromMenu('Log Out');
    await page.getByLabel('Username').waitFor();
  }
  async function signIn(username: string): Promise<void> {
    await phone.findSignal();
    await phone.typeSignIn(username, 'clean123');
    await page.waitForURL(/#\/member\//);
  }

  await writeNotes(phone, dental, 'By the owner');
  await logOut();

  await signIn('admin');
  await goOffline(phone);
  await openCustomer(phone, dental);
  await expect(notes(page)).not.toHaveText('By the owner');
  await writeNotes(phone, fitness, 'By the admin');
  // The admin signed in with a signal, so the owner's waiting change had a chance to go out in the
  // wrong session.
  expect(await savesAt(site)).toEqual([]);
  await logOut();

  await signIn('master');
  await openCustomer(phone, dental);
  await expect.poll(() => savesAt(site), soon).toEqual(['12: By the owner']);
  await logOut();

  await signIn('admin');
  await expect.poll(() => savesAt(site), soon).toEqual(['12: By the owner', '14: By the admin']);
});

test('the browser has a copy of every file that the app may ask for', async ({ page }) => {
  const copies = await page.evaluate(async () =>
    (await (await caches.open('appFiles')).keys()).map(({ url }) => url),
  );
  // Takes names with an ending other than the three listed: `main.js` stays, `index.html` goes,
  // and so do folders without a dot. The copy is complete by now, because the hook's `loseSignal`
  // waits for it.
  const missing = readdirSync('dist/app', { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(?!txt$|json$|html$)\w+$/.test(name) && name !== 'appFilesWorker.js')
    .filter((name) => !copies.some((url) => url.endsWith(`/Mobile/${name}`)));
  // A file whose name has no hash belongs into `fixedFiles` of public/appFilesWorker.js.
  expect(missing).toEqual([]);
});

test('a page that was loaded past the copy opens new screens from it all the same', async ({
  phone,
  page,
}) => {
  await phone.findSignal();
  await page.evaluate(() => (location.hash = '#/member/home'));
  await page.getByRole('button', { name: 'Main menu' }).waitFor();
  // As after a forced reload, or one while the worker that copies was being installed.
  const devtools = await page.context().newCDPSession(page);
  // Ignoring the cache also bypasses the service worker, so the page comes from the network and
  // starts without a worker in control of it. This is why the signal had to return first.
  await devtools.send('Page.reload', { ignoreCache: true });
  await page.getByRole('button', { name: 'Main menu' }).waitFor();
  await phone.loseSignal();
  await phone.openFromMenu('Inspections');
  await page.waitForURL(/#\/member\/inspections/, soon);
});
