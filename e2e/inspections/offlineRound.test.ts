/*
 * Plays one round through without a signal: a ticket for a completed inspection, then ratings, a
 * photo and signatures for another. Both inspections are opened beforehand so that the phone has
 * them, and the app is restarted before the signal returns. After the sync, `atServer` sums up the
 * rated inspection in one object, and the ticket is compared apart from it.
 */
import { Client } from '../../server/testing/client.ts';
import { drawings, thumbnails } from '../images/support/gallery.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { reopen, tap } from '../support/session.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

test.describe.configure({ timeout: 180_000 });

const inspectionId = demoInspection.restrooms;

interface Inspection {
  id: string;
  name: string;
  inspectionStatus: string;
  ticketId: string | null;
}

/**
 * Changes only the hash, so the app goes on running and isn't loaded anew. It is needed between
 * two calls of `openInspection`, which can't start from within another inspection.
 */
async function leave({ page }: Phone): Promise<void> {
  await page.evaluate(() => (location.hash = '/member/home'));
  await page.locator('sv-home').waitFor();
}

async function rate({ page }: Phone, item: string, level: string): Promise<void> {
  // The exact match keeps a level from being found inside a longer text.
  await page.getByRole('radiogroup', { name: item }).getByText(level, { exact: true }).click();
}

/**
 * Expects an item without photos and leaves it with one; the label is checked at the end to show
 * that the list has noticed.
 */
async function addItemPhoto(phone: Phone, item: string, file: string): Promise<void> {
  const { page } = phone;
  await tap(phone, `0 photos of ${item}`);
  await tap(phone, 'Add Photo');
  const chooser = page.waitForEvent('filechooser');
  await tap(phone, 'Import Photo');
  await (await chooser).setFiles(file);
  await expect(thumbnails(phone)).toHaveCount(1);
  await tap(phone, 'Back');
  await expect(page.getByRole('button', { name: `1 photos of ${item}` })).toBeVisible();
}

async function sign(phone: Phone, signer: string): Promise<void> {
  const { page } = phone;
  await tap(phone, 'Sign');
  await page.getByRole('button', { name: signer }).click();
  // The box is null while the pad isn't visible, and the mouse calls below would then fail.
  const pad = (await page.getByRole('img', { name: 'Sign here' }).boundingBox())!;
  await page.mouse.move(pad.x + 30, pad.y + 60);
  await page.mouse.down();
  await page.mouse.move(pad.x + 200, pad.y + 120, { steps: 5 });
  await page.mouse.up();
  await page.getByLabel('Name').fill(`The ${signer}`);
  await tap(phone, 'Save');
  await expect(page.getByText(`The ${signer}`)).toBeVisible();
  await tap(phone, 'Back');
}

/** What the office sees of the inspection. */
async function atServer({ site }: Phone) {
  const office = new Client(site.url);
  await office.signIn('admin');
  // Serves the actions that take `inspectionId`; the inspection itself is asked for by `id` and so
  // goes without it.
  const read = async (action: string) => (await office.api(`/Janitorial/${action}`, { inspectionId })).data;
  const items: { comment: string | null; ratingLevelsId: string | null }[] = await read(
    'InspectionInspectToItem/getInspectItemsByInspectionId',
  );
  const inspects: { name: string; areaScore: string }[] = await read(
    'InspectionInspect/getInspectsByInspectionId',
  );
  const { inspectorName, cleanerName, customerName } = await read(
    'InspectionSignatures/getSignatureByInspectionId',
  );
  const { data: inspection } = await office.api('/Janitorial/Inspections/getInspectionById', {
    id: inspectionId,
  });
  const entries: { historyType: string }[] = await read('InspectionHistory/getHistoryByInspectionId');
  const photos: unknown[] = await read('InspectionInspectImage/getImagesByInspectionId');
  // Signers keep a fixed order, with null for one who hasn't signed, so the comparison also shows
  // who is missing.
  return {
    inspects: inspects.map(({ name, areaScore }) => `${name} ${areaScore}`).sort(),
    items: items.length,
    photos: photos.length,
    score: inspection.score,
    entries: entries.map(({ historyType }) => historyType),
    signers: [inspectorName, cleanerName, customerName],
  };
}

test('a round without a signal reaches the server once, past a restart', async ({ phone: first }) => {
  const office = new Client(first.site.url);
  await office.signIn('admin');
  // Called before the round and again after it, as the ticket's id is known only then.
  const readInspections = async () =>
    (await office.api('/Janitorial/Inspections/viewList', {})).data as Inspection[];
  // Looks for a completed inspection without a ticket by its state, not by a fixed id. The demo
  // data must contain one, or the test stops at its first use.
  const completed = (await readInspections()).find(
    ({ inspectionStatus, ticketId }) => inspectionStatus === 'Completed' && !ticketId,
  )!;

  await first.signIn();
  // Both are read before the signal goes.
  await openInspection(inspectionId, 'areas')(first);
  await expect(first.page.getByText('0 of 2')).toBeVisible();
  await leave(first);
  await openInspection(completed.id)(first);
  const createTicket = first.page.getByRole('button', { name: /^Create Ticket/ });
  await expect(createTicket).toBeVisible();
  // Both inspections must have finished loading, since nothing more can be fetched afterwards.
  await first.untilIdle();
  await first.loseSignal();

  // The ticket is asked for before the round begins, so the later sync has work from two
  // inspections to send.
  await createTicket.click();
  await expect(first.page.getByText('Ticket will be created')).toBeVisible();
  await leave(first);
  await openInspection(inspectionId, 'areas')(first);
  await tap(first, 'Restrooms, ground floor');
  await rate(first, 'Mirrors', 'Poor');
  await rate(first, 'Sinks and taps', 'Excellent');
  await addItemPhoto(first, 'Mirrors', drawings[0]);
  await tap(first, 'Save');
  await tap(first, 'Restrooms, upper floor');
  await rate(first, 'Mirrors', 'Good');
  await tap(first, 'Save');
  await expect(first.page.getByText('2 of 2')).toBeVisible();
  // The mean of the two areas: (85 + 95) / 2 = 90.
  await expect(first.page.getByRole('banner').getByText('90%')).toBeVisible();
  await sign(first, 'Inspector');
  await sign(first, 'Customer');

  // Nothing has been sent yet, so the score and the count below must come from what the phone
  // stored.
  const phone = await reopen(first);
  await openInspection(inspectionId, 'areas')(phone);
  await expect(phone.page.getByRole('banner').getByText('90%')).toBeVisible();
  await expect(phone.page.getByText('2 of 2')).toBeVisible();
  await phone.page.screenshot({ path: '/tmp/inspdata-areas.png' });
  await phone.findSignal();
  // The dialog has to appear first; waiting only for its end would pass before the sync starts.
  await phone.page.locator('.syncModal').waitFor();
  await phone.page.locator('.syncModal').waitFor({ state: 'detached' });

  // `toEqual` allows nothing extra. The inspection was rated but not completed, so "started" must
  // be its only entry, and a repeated upload would change the counts. The cleaner never signed and
  // stays null.
  expect(await atServer(phone)).toEqual({
    inspects: ['Restrooms, ground floor 1 85', 'Restrooms, upper floor 1 95'],
    items: 8,
    photos: 1,
    score: '90',
    entries: ['started'],
    signers: ['The Inspector', null, 'The Customer'],
  });
  const { ticketId } = (await readInspections()).find(({ id }) => id === completed.id)!;
  const { data: tickets } = await office.api('/Tickets/Ticket/viewList', {
    name: completed.name,
    status: 'Open',
  });
  // The list must hold exactly one open ticket, and its id must be the one the inspection now
  // carries.
  expect(tickets).toMatchObject([{ id: ticketId, moduleName: 'Inspections' }]);
});
