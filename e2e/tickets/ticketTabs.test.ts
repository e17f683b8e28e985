/*
 * Walks through the tabs of a ticket (notes, history, areas, time, inspections) and checks that
 * they share one ticket and survive lost replies, lost signals and deletions. Notes are written on
 * the phone, and notesAtServer then reads them in a separate office session to show what really
 * arrived. The tests without a signal first open what they need, then go offline, act, and wait
 * for the sync. On the screen the newest entry comes first, while the server returns the oldest
 * first, so the expected orders differ.
 */
import { Client } from '../../server/testing/client.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { enterAddress, expectScreen, openScreen, store } from '../support/screens.ts';
import { tap } from '../support/session.ts';
import { demoTicket, openTicket } from './support/demoTickets.ts';
import { addNote } from './support/notes.ts';
import { makeTicket } from './support/ticketList.ts';

/**
 * For what appears only after a sync or a download, which can take longer than a normal change of
 * the screen.
 */
const soon = { timeout: 30_000 };

const entries = ({ page }: Phone) => page.locator('sv-entry-line');
const header = ({ page }: Phone) => page.locator('#mainMenuMobile');
const dialog = ({ page }: Phone, text: string) => page.getByRole('dialog').filter({ hasText: text });

async function deleteNote(phone: Phone, text: string): Promise<void> {
  await entries(phone).filter({ hasText: text }).click();
  await tap(phone, 'Delete');
  await tap(phone, 'OK');
  // The Add Note button shows that the list of notes is back, so the caller can go on from there.
  await phone.page.getByRole('button', { name: 'Add Note' }).waitFor();
}

async function officeAt({ site }: Phone): Promise<Client> {
  const office = new Client(site.url);
  await office.signIn('admin');
  return office;
}

async function notesAtServer(phone: Phone, ticketId: string): Promise<string[]> {
  const office = await officeAt(phone);
  const { data } = await office.api('/Tickets/TicketHistory/getTicketHistory', { ticketId });
  // Entries without a comment, such as a creation, are dropped: null becomes an empty array, which
  // flatMap removes. A null followed by "Written online" gives just ["Written online"].
  return (data as { comment: string | null }[]).flatMap(({ comment }) => comment ?? []);
}

test('reads notes in either language, and adds one at the second try', async ({ phone, site }) => {
  const { page } = phone;
  await phone.signIn();
  await openTicket(demoTicket.lobby, 'Notes')(phone);
  // Both the note and the words around it are translated, so "note by" turns into "nota de" once
  // Original is chosen.
  await expect(entries(phone).nth(1)).toContainText(/note by Luis Romero.*We are out of wax/);
  await tap(phone, 'Original');
  await expect(entries(phone).nth(1)).toContainText(/nota de Luis Romero.*Falta cera/);

  await tap(phone, 'Add Note');
  // Adding with an empty field must be refused by a dialog, without losing the form.
  await tap(phone, 'Add');
  await dialog(phone, 'Enter note').getByRole('button').click();
  const text = 'Lot <B> & the "side" door';
  await page.getByRole('textbox', { name: 'Note' }).fill(text);
  // The note reaches the server, but its reply is cut. The user sees a failure and adds it again,
  // and the server must still hold it once.
  await site.server.add({ address: '/Tickets/TicketHistory', bodyHas: 'side', times: 1, effect: 'cut' });
  await tap(phone, 'Add');
  await dialog(phone, 'could not be added').getByRole('button').click();
  await tap(phone, 'Add');
  await expect(entries(phone).first()).toContainText(text);
  expect((await notesAtServer(phone, demoTicket.lobby)).filter((note) => note === text)).toHaveLength(1);

  // The tabs share one ticket and one step of the way back.
  await tap(phone, 'History');
  await expect(entries(phone).last()).toContainText('created by Maria Alvarez');
  // Notes and History have both been opened by now, yet the ticket itself was requested a single
  // time.
  expect((await site.server.arrivals()).filter(({ url }) => url.endsWith('/getTicket'))).toHaveLength(1);
  // One Back must leave the ticket altogether. If each tab were a step of its own, this would end
  // on Notes.
  await tap(phone, 'Back');
  await expect(page).not.toHaveURL(/tickets\/ticket\//);
});

test('keeps a note that was written while a colleague deleted its ticket', async ({ phone }) => {
  await phone.signIn();
  await openTicket(demoTicket.stain, 'Notes')(phone);
  await tap(phone, 'Add Note');
  const note = phone.page.getByRole('textbox', { name: 'Note' });
  await note.fill('The stain is gone');
  const office = await officeAt(phone);
  // The deletion comes from another session while the text is being typed, so the phone learns of
  // it only when it tries to add the note.
  await office.api('/Tickets/Ticket/deleteTicketCascade', { ticketId: demoTicket.stain });
  await tap(phone, 'Add');
  await dialog(phone, 'It was deleted').getByRole('button').click();
  // The ticket is gone, but the user's words must stay in the field, where they can still be
  // copied.
  await expect(note).toHaveValue('The stain is gone');
});

test('comes back from a note to the same place in the work of an area', async ({ phone }) => {
  const { page } = phone;
  const scrolled = () => page.locator('main').evaluate((main) => main.scrollTop);
  await phone.signIn();
  await openTicket(demoTicket.practice, 'Areas')(phone);
  await tap(phone, 'Treatment rooms');
  await page.getByText('Buff the floor').waitFor();
  // The work was awaited above because the page has to be long enough to scroll before it can be
  // moved.
  await page.locator('main').evaluate((main) => main.scrollTo(0, 150));
  await addNote(phone, 'The buffer is broken');
  // Polled, because the position can be restored only after the work is on the page again.
  await expect.poll(scrolled).toBe(150);

  await tap(phone, 'Back');
  await tap(phone, 'Treatment rooms');
  await page.getByText('Buff the floor').waitFor();
  // Entering the area anew from the list starts at the top. The position is kept for the return
  // from a note, not for the area as such.
  expect(await scrolled()).toBe(0);
});

test('says so when a ticket or its history cannot be read, and tries again', async ({ phone, site }) => {
  await phone.signIn();
  await openScreen(phone, '/member/language');
  // The app takes the ticket to show from this stored id. The demo server can't deliver this one,
  // so loading fails and the user returns to the screen they came from.
  await store(phone, { ticketViewAttachId: '99999' });
  await enterAddress(phone, '/member/tickets/ticket/ticketNotes');
  await dialog(phone, 'Failed to load ticket').getByRole('button').click();
  await expectScreen(phone, '/member/language');

  // Here the ticket loads and its history fails once, so the tab must offer another try instead of
  // closing the ticket.
  await site.server.add({ address: '/getTicketHistory', times: 1, effect: 'fail' });
  await openTicket(demoTicket.lobby, 'Notes')(phone);
  await tap(phone, 'Try again');
  await expect(entries(phone)).toHaveCount(3);
});

test('works without a signal on a ticket that was opened before, and on no other', async ({
  phone,
  site,
}) => {
  const { page } = phone;
  await phone.signIn();
  await openTicket(demoTicket.practice, 'Notes')(phone);
  await addNote(phone, 'Written online');
  await addNote(phone, 'To be deleted');
  // Its work is read although nobody has looked at it.
  const hasArrived = async () =>
    (await site.server.arrivals()).some(({ url }) => url.endsWith('/getTasksForAreas'));
  // Going offline before this request would leave the phone without the tasks that are expected in
  // Reception below.
  await expect.poll(hasArrived).toBe(true);
  await openScreen(phone, '/member/language');
  await phone.loseSignal();

  // This ticket was not opened while there was a signal, so the phone has to refuse it and return
  // to the previous screen.
  await store(phone, { ticketViewAttachId: demoTicket.moveOut });
  await enterAddress(phone, '/member/tickets/ticket/ticketNotes');
  await dialog(phone, "Need to load while 'online' before using offline").getByRole('button').click();
  await expectScreen(phone, '/member/language');

  await openTicket(demoTicket.practice, 'Areas')(phone);
  await tap(phone, 'Reception');
  await expect(page.getByText('Vacuum the carpet')).toBeVisible();
  await addNote(phone, 'Written in the basement');
  await tap(phone, 'Back');
  await tap(phone, 'Time');
  await expect(page.getByText('0.00')).toBeVisible();
  await tap(phone, 'Notes');
  await deleteNote(phone, 'To be deleted');
  // The deletion shows at once. The new note carries its mark until it has been sent, and the
  // older one has none because it was stored online.
  await expect(entries(phone)).toHaveText([/Not sent yet.*basement/, /Written online/]);

  await phone.findSignal();
  await expect(page.getByText('Not sent yet')).toHaveCount(0, soon);
  // The sent note must replace the waiting one, not stand beside it.
  await expect(entries(phone)).toHaveText([/basement/, /Written online/]);
  // The deleted note is missing here too, so the deletion was sent along with the new note.
  expect(await notesAtServer(phone, demoTicket.practice)).toEqual([
    'Written online',
    'Written in the basement',
  ]);
  await tap(phone, 'Time');
  await expect(page.getByText('No time on this ticket yet')).toBeVisible(soon);
});

test("a ticket made offline goes on with the server's id when it is synced while on show", async ({
  phone,
}) => {
  const { page } = phone;
  await phone.signIn();
  await phone.openFromMenu('Tickets');
  await phone.loseSignal();
  await makeTicket(phone, 'Boiler room');
  await tap(phone, 'Notes');
  await addNote(phone, 'Before the sync');
  // Until it is synced, the ticket has no number that the header could show.
  await expect(header(phone)).toContainText('New Ticket');

  await phone.findSignal();
  await expect(header(phone)).toContainText('1071', soon);
  // The sync has to be finished on screen before the next note is typed, since its dialog would be
  // in the way.
  await page.locator('.syncModal').waitFor({ state: 'detached' });
  await addNote(phone, 'After the sync');
  // Both notes are under the server's id, so the one written before the sync has moved over with
  // its ticket.
  expect(await notesAtServer(phone, '771')).toEqual(['Before the sync', 'After the sync']);

  // The way back still names the row that has left the phone.
  await tap(phone, 'Email');
  await expect(page).toHaveURL(/member\/email/);
  await page
    .getByRole('button', { name: /^(Back|Cancel)$/ })
    .first()
    .click();
  await expect(entries(phone)).toHaveText([/After the sync/, /Before the sync/]);
  await expect(header(phone)).toContainText('1071');
});

test("an inspect's photos are shown, and Back returns to its items", async ({ phone, page }) => {
  await phone.signIn();
  await openTicket(demoTicket.inspection, 'InspectList')(phone);
  await tap(phone, 'Entrance 1');
  await page.getByRole('button', { name: 'Glass doors' }).click();
  await tap(phone, 'Photo 1');
  // The source becomes image data once the photo has been downloaded, which may take a while.
  await expect(page.locator('sv-image-viewer img').first()).toHaveAttribute('src', /^data:image/, soon);
  await tap(phone, 'Back');
  // The first Back closes the photo and the second leaves the item, which brings back the list of
  // Entrance 1.
  await tap(phone, 'Back');
  await expect(header(phone)).toContainText('Entrance 1', soon);
});
