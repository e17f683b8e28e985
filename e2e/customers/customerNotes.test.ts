/*
 * Types notes into a customer's or prospect's record as a user would, then compares what the
 * screen shows with the bodies that reached the server. The tests open a record through the list
 * and write with `write`, while `sentNotes` reads the server's log of arrivals. That log tells a
 * note that is only on the screen from one that was sent, and shows a repeated save as a second
 * entry.
 */
import { expect, test, type Phone } from '../support/app.ts';
import { button, openRecord, title } from './support/customerList.ts';

const notes = ({ page }: Phone) => page.getByRole('textbox', { name: 'Notes' });

/**
 * Starts from an open record. The keys go to whatever has the focus, so typing before the notes
 * field has it would lose the text.
 */
async function write(phone: Phone, text: string) {
  await button(phone, 'Expand notes').click();
  await expect(title(phone)).toHaveText('Notes');
  await expect(notes(phone)).toBeFocused();
  await phone.page.keyboard.type(text);
}

/**
 * Gives one entry for each request whose address ends with the record's id, so comparing with a
 * list of one also proves that nothing was sent twice.
 */
async function sentNotes({ site }: Phone, id: string) {
  const saves = (await site.server.arrivals()).filter(({ url }) => url.endsWith(`/Customer/${id}`));
  return saves.map(({ body }) => (body as { notes: string }).notes);
}

for (const [list, name, id] of [
  ['Customers', 'Harbor Dental', '12'],
  ['Prospects', 'Tabor Yoga', '133'],
]) {
  test(`notes of two lines are saved from the list of ${list}`, async ({ phone, page }) => {
    await phone.signIn();
    await openRecord(phone, name, list);
    await write(phone, 'Key at the desk\nDog <bites>');
    await expect(page.locator('#tabsHeader')).toHaveCount(0);
    await button(phone, 'Save').click();

    await expect(title(phone)).toHaveText(name);
    // A line break adds nothing to an element's text content, so the two lines run together here.
    // The body checked next shows the break as `<br>` and the typed brackets escaped.
    await expect(notes(phone)).toHaveText('Key at the deskDog <bites>');
    expect(await sentNotes(phone, id)).toEqual(['Key at the desk<br>Dog &lt;bites&gt;']);
    await button(phone, 'Back').click();
    await expect(title(phone)).toHaveText(list);
  });
}

test('notes that the server fails to save stay on the screen, and are not left unasked', async ({
  phone,
  page,
  site,
}) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  await site.server.add({ address: '/Janitorial/Customer/12', effect: 'fail' });
  await write(phone, 'Alarm is new');
  await button(phone, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('The notes could not be saved');
  await button(phone, 'OK').click();
  await expect(notes(phone)).toHaveText('Alarm is new');

  // The failed text still counts as a change, so leaving asks first. Discarding it brings back the
  // empty notes from before the save.
  await button(phone, 'Cancel').click();
  await expect(page.getByRole('dialog')).toContainText('Changes NOT Saved');
  await button(phone, "Don't Save").click();
  await expect(title(phone)).toHaveText('Harbor Dental');
  await expect(notes(phone)).toHaveText('');
});

test('notes written offline show at once and reach the server once', async ({ phone, page }) => {
  await phone.signIn();
  await phone.loseSignal();
  await openRecord(phone, 'Harbor Dental');
  await write(phone, 'Cellar is locked');
  await button(phone, 'Save').click();
  await expect(title(phone)).toHaveText('Harbor Dental');
  await expect(notes(phone)).toHaveText('Cellar is locked');

  await phone.findSignal();
  // Polls because the waiting note is sent some time after the signal returns. The count at the
  // end of the test catches a second send that comes later.
  await expect.poll(() => sentNotes(phone, '12')).toEqual(['Cellar is locked']);
  await expect(page.locator('.syncModal')).toHaveCount(0);
  await button(phone, 'Back').click();
  await openRecord(phone, 'Harbor Dental');
  await expect(notes(phone)).toHaveText('Cellar is locked');
  expect(await sentNotes(phone, '12')).toHaveLength(1);
});

test('the notes screen goes back when a reload has taken its record', async ({ phone, page }) => {
  await phone.signIn();
  await openRecord(phone, 'Harbor Dental');
  // An empty text types nothing: the call only opens the notes screen, so that the reload happens
  // there.
  await write(phone, '');
  await page.reload();
  await expect(title(phone)).toHaveText('Harbor Dental');
});
