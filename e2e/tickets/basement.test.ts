/*
 * Plays one long offline visit: a ticket is completed, another is made with notes and photos, the
 * app restarts, and two uploads fail once the signal is back. The phone's screens are used for the
 * work, and a separate office client then reads what the server holds. Comparing full histories,
 * photos and the number of uploads shows both losses and repeats.
 */
import { Client } from '../../server/testing/client.ts';
import { addPhotos, thumbnails } from '../images/support/gallery.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { reopen, tap } from '../support/session.ts';
import { demoTicket, openTicket } from './support/demoTickets.ts';
import { addNote } from './support/notes.ts';
import { button, listedRow, makeTicket } from './support/ticketList.ts';

test.describe.configure({ timeout: 240_000 });

const name = 'Flooded boiler room';
const notes = ['Water by the door', 'Pump is running'];

/** Files that all differ, so that a photo sent in another's place would show. */
async function pictures({ page }: Phone, count: number): Promise<string[]> {
  const files = Array.from({ length: count }, (_, n) => test.info().outputPath(`${n}.png`));
  // Each picture is one pixel wider than the one before, from 200 to 209 for ten, so the files
  // differ even though the screen stays the same.
  for (const [n, path] of files.entries()) {
    await page.screenshot({ path, clip: { x: 0, y: 0, width: 200 + n, height: 200 } });
  }
  return files;
}

/** What the office sees of a ticket. */
async function atServer({ site }: Phone, ticketId: string) {
  const office = new Client(site.url);
  const { token } = await office.signIn('admin');
  const read = async (action: string) => (await office.api(`/Tickets/${action}`, { ticketId })).data;
  const entries: { type: string; comment: string | null }[] = await read('TicketHistory/getTicketHistory');
  const rows: { name: string }[] = await read('TicketImage/getImagesForTicket');
  const photoOf = async ({ name: imageName }: { name: string }) =>
    (await office.json('/images/getImage.php', { token, imageType: 'Tickets', itemId: ticketId, imageName }))
      .data;
  // An entry without a comment is listed by its type, such as "created". The photos are sorted
  // because their order doesn't count, so a caller has to sort its own list before comparing.
  return {
    ticket: await read('Ticket/getTicket'),
    history: entries.map(({ type, comment }) => comment ?? type),
    photos: (await Promise.all(rows.map(photoOf))).sort(),
  };
}

test('a day in a basement reaches the server once, past a restart and two failed uploads', async ({
  phone: first,
  site,
}) => {
  const files = await pictures(first, 10);
  await first.signIn();
  await openTicket(demoTicket.stain)(first);
  await expect(button(first, 'Status: Open')).toBeVisible();
  await first.untilIdle();
  await first.loseSignal();

  await test.step('completes one ticket', async () => {
    await tap(first, 'Status: Open');
    await first.page.getByRole('option', { name: 'Completed' }).click();
    await button(first, 'OK').click();
    await expect(button(first, 'Status: Completed')).toBeVisible();
    await button(first, 'Back').click();
  });

  const photos = await test.step('makes another, with notes and photos', async () => {
    await first.openFromMenu('Tickets');
    await makeTicket(first, name);
    await tap(first, 'Notes');
    for (const note of notes) await addNote(first, note);
    await tap(first, 'Images');
    return addPhotos(first, files);
  });
  // If two photos were equal, the comparison at the end couldn't tell a mix-up from a correct
  // upload.
  expect(new Set(photos).size).toBe(10);

  // Still offline, so nothing made so far has been sent and all of it has to survive in the
  // phone's storage. The page of `first` is closed from here on.
  const phone = await reopen(first);
  const { page } = phone;
  await phone.openFromMenu('Tickets');
  await listedRow(phone, name).click();
  await tap(phone, 'Images');
  const entry = page.getByRole('button', { name: /images added/ });
  await expect(entry).toContainText('Not sent yet');

  // The later one first: a fault counts only the calls that those before it let through.
  for (const from of [7, 4])
    await site.server.add({ address: '/saveImage.php', from, times: 1, effect: 'fail' });
  await phone.findSignal();

  await test.step("the open screen goes on with the server's id", async () => {
    // Four digits in the title are the number that the server gave, as ticket numbers are the id
    // plus 300.
    await expect(page.locator('#mainMenuMobile')).toContainText(/\d{4}/, { timeout: 60_000 });
    await expect(page.locator('.syncModal')).toHaveCount(0);
    await expect(entry).not.toContainText('Not sent yet');
    // This note is written on the screen that was open during the change of id. It must end up on
    // the same ticket as the earlier ones.
    await tap(phone, 'Notes');
    await addNote(phone, 'Dry again');
    await tap(phone, 'Images');
    await entry.click();
    await expect(thumbnails(phone)).toHaveCount(10);
  });

  const office = new Client(site.url);
  await office.signIn('admin');
  const { data: made } = await office.api('/Tickets/Ticket/viewList', { name });
  // A creation sent twice would give two tickets of this name.
  expect(made).toHaveLength(1);
  expect(await atServer(phone, made[0].id)).toMatchObject({
    ticket: { status: 'Open', descriptionLang: 'en' },
    history: ['created', ...notes, 'images added', 'Dry again'],
    photos: photos.sort(),
  });
  // The history has to match in length as well, so a completion that was sent twice would fail
  // here.
  expect(await atServer(phone, demoTicket.stain)).toMatchObject({
    ticket: { status: 'Completed' },
    history: ['created', 'completed'],
  });
  const uploads = (await site.server.arrivals()).filter(({ url }) => url.endsWith('/saveImage.php'));
  // Ten photos and the two failed calls, each made once more. A higher number would mean that
  // photos already taken were sent again.
  expect(uploads).toHaveLength(12);
});
