/*
 * Works on inspections without a signal and compares what the phone shows with what the server
 * holds after the sync. The first test rates, photographs and signs, restarts the app before
 * anything is sent, completes the inspection and restarts again. The second changes earlier
 * ratings and keeps an unsaved one through a sync, another screen and a failed save. `openOffline`
 * has to load the inspection before it cuts the signal, and `sync` has to finish before `atServer`
 * reads.
 */
import { Client } from '../../server/testing/client.ts';
import { drawings, thumbnails } from '../images/support/gallery.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { openScreen } from '../support/screens.ts';
import { reopen, tap } from '../support/session.ts';
import { button } from '../tickets/support/ticketList.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';
import { openRow, rate, row, sign } from './support/inspecting.ts';

test.describe.configure({ timeout: 240_000 });

const { restrooms, showroom } = demoInspection;

/**
 * Reads the text once and doesn't wait for a certain value, so wait for the rows to show their
 * scores first.
 */
const scoreOf = ({ page }: Phone) => page.locator('#mainMenuMobile .right').innerText();

/**
 * Works only for an item without photos, because it opens the grid by the label "0 photos of". It
 * waits for each thumbnail before it adds the next file, and ends back at the items.
 */
async function addItemPhotos(phone: Phone, item: string, files: string[]): Promise<void> {
  const { page } = phone;
  await tap(phone, `0 photos of ${item}`);
  for (const [at, file] of files.entries()) {
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    // The wait begins before the tap and is awaited after it; begun later, it could miss the
    // event.
    const chooser = page.waitForEvent('filechooser');
    await tap(phone, 'Import Photo');
    await (await chooser).setFiles(file);
    await expect(thumbnails(phone)).toHaveCount(at + 1);
  }
  await tap(phone, 'Back');
}

/** What the office sees of an inspection. */
async function atServer({ site }: Phone, inspectionId: string) {
  const office = new Client(site.url);
  await office.signIn('admin');
  // `Row` is only a cast: the shape of the answer isn't checked.
  const read = async <Row>(action: string) =>
    (await office.api(`/Janitorial/${action}`, { inspectionId })).data as Row[];
  const inspects = await read<{ name: string; areaScore: string }>(
    'InspectionInspect/getInspectsByInspectionId',
  );
  const items = await read<{ comment: string | null }>(
    'InspectionInspectToItem/getInspectItemsByInspectionId',
  );
  const entries = await read<{ historyType: string }>('InspectionHistory/getHistoryByInspectionId');
  const { data: inspection } = await office.api(`/Janitorial/Inspections/${inspectionId}`, {}, 'GET');
  // Tickets are looked up by the inspection's name, so the inspection has to be read first.
  const { data: tickets } = await office.api('/Tickets/Ticket/viewList', { name: inspection.name });
  // The lists are sorted because the order of the rows doesn't matter to the tests. For a null
  // comment `flatMap` gets an empty array and drops it, so `notes` holds only what was written.
  return {
    inspection,
    inspects: inspects.map(({ name, areaScore }) => `${name}: ${areaScore}%`).sort(),
    items: items.length,
    notes: items.flatMap(({ comment }) => comment ?? []).sort(),
    photos: await read('InspectionInspectImage/getImagesByInspectionId'),
    history: entries.map(({ historyType }) => historyType).sort(),
    signatures: await read('InspectionSignatures/getSignatureByInspectionId'),
    tickets: tickets as { id: string }[],
  };
}

async function openOffline(phone: Phone, inspectionId: string): Promise<void> {
  await phone.signIn();
  await openInspection(inspectionId, 'areas')(phone);
  await expect(row(phone, 'Restrooms').first()).toBeVisible();
  // What is still loading when the signal goes would be missing later, so the row must be there
  // and the app idle.
  await phone.untilIdle();
  await phone.loseSignal();
}

async function sync(phone: Phone): Promise<void> {
  await phone.findSignal();
  // Waits for the dialog to come before it waits for it to go. The second check alone would pass
  // at once, before the sync had begun.
  await phone.page.locator('.syncModal').waitFor();
  await expect(phone.page.locator('.syncModal')).toHaveCount(0, { timeout: 60_000 });
}

test('an hour without a signal reaches the server once, past a restart, and gets one ticket', async ({
  phone: first,
}) => {
  await openOffline(first, restrooms);

  await test.step('rates two areas, with a note and a photo', async () => {
    await openRow(first, 'ground floor');
    await rate(first, 'Mirrors', 'Good');
    await rate(first, 'Sinks and taps', 'Poor');
    await tap(first, 'Add note to Sinks and taps');
    await first.page.getByRole('textbox', { name: 'Note' }).fill('The left tap drips');
    await tap(first, 'Save');
    // One of the two photos is deleted again before any sync, so the server should end up with
    // one.
    await addItemPhotos(first, 'Sinks and taps', drawings.slice(0, 2));
    await tap(first, '2 photos of Sinks and taps');
    await thumbnails(first).first().click();
    await tap(first, 'Delete');
    await button(first, 'OK').click();
    await expect(thumbnails(first)).toHaveCount(1);
    await tap(first, 'Back');
    await expect(button(first, '1 photo of Sinks and taps')).toBeVisible();
    await expect(first.page.getByText('The left tap drips')).toBeVisible();
    await tap(first, 'Save');
    await openRow(first, 'upper floor');
    await rate(first, 'Mirrors', 'Good');
    await tap(first, 'Save');
    await expect(first.page.getByText('2 of 2')).toBeVisible();
  });
  await test.step('collects three signatures', async () => {
    await tap(first, 'Sign');
    for (const signer of ['Inspector', 'Cleaner', 'Customer']) await sign(first, signer);
  });

  // The restart comes before the first sync, so the ratings shown next have to come from what the
  // phone kept. `reopen` returns the phone to go on with, and `first` isn't used again.
  const second = await reopen(first);
  await openInspection(restrooms, 'areas')(second);
  await expect(row(second, 'ground floor')).toContainText('1 | 67%');
  await expect(row(second, 'upper floor')).toContainText('1 | 95%');
  // The score is the mean of the two areas: (67 + 95) / 2 = 81.
  expect(await scoreOf(second)).toBe('81%');
  await sync(second);

  await test.step('completes it, and loses the signal while the app still asks', async () => {
    await tap(second, 'Info');
    await tap(second, 'Status: Open');
    await second.page.getByRole('option', { name: 'Completed' }).click();
    await button(second, 'OK').waitFor();
    // The question is asked with a signal and answered without one, and nothing else may be under
    // way when the signal goes.
    await second.untilIdle();
    await second.loseSignal();
    await button(second, 'OK').click();
    await second.page.getByRole('button', { name: /^Create Ticket/ }).click();
    await expect(second.page.getByText('Ticket will be created')).toBeVisible();
  });

  const phone = await reopen(second);
  await openInspection(restrooms)(phone);
  // The ticket exists only as a wish on the phone here, yet after another restart the button must
  // already say View.
  await expect(phone.page.getByRole('button', { name: /^View Ticket/ })).toBeVisible();
  await sync(phone);

  // Photos and tickets are taken out because only their number counts, which is checked last.
  const { tickets, photos, ...stored } = await atServer(phone, restrooms);
  // Arrays must match in full, so an entry sent twice would show up in `history`. Three items were
  // rated but eight are stored, so the unrated ones count too. The `?.` lets a missing ticket fail
  // the comparison instead of throwing.
  expect(stored).toMatchObject({
    inspection: { inspectionStatus: 'Completed', score: '81', ticketId: tickets[0]?.id },
    inspects: ['Restrooms, ground floor 1: 67%', 'Restrooms, upper floor 1: 95%'],
    items: 8,
    notes: ['The left tap drips'],
    history: ['completed', 'created', 'started'],
    signatures: {
      inspectorName: 'Inspector Smith',
      cleanerName: 'Cleaner Smith',
      customerName: 'Customer Smith',
    },
  });
  expect([photos.length, tickets.length]).toEqual([1, 1]);
});

test('what was rated with a signal is changed without one, and unsaved levels outlive a sync and a failed save', async ({
  phone,
}) => {
  const { page } = phone;
  await openOffline(phone, showroom);
  await openRow(phone, 'Showroom');
  await openRow(phone, 'Showroom 1');
  await rate(phone, 'Tile floor', 'Excellent');
  await tap(phone, 'Save');
  await expect(row(phone, 'Showroom 1')).toContainText('93%');
  await tap(phone, 'Back');

  await openRow(phone, 'Restrooms');
  // This level stays unsaved on purpose while the sync runs and another screen is opened.
  await rate(phone, 'Mirrors', 'Fair');
  await sync(phone);
  await page.getByRole('button', { name: /Alerts$/ }).click();
  await expect(page).toHaveURL(/alerts/);
  await tap(phone, 'Back');

  // A locator searches the page anew at each use, so this one still holds after the failed save.
  const mirrors = page.getByRole('radiogroup', { name: 'Mirrors' });
  await expect(mirrors.getByLabel('Fair')).toBeChecked();
  // Only the first Save fails. The second picks no level again, so it can succeed only if the form
  // has kept Fair.
  await phone.site.server.add({ address: '/InspectionInspect/', times: 1, effect: 'fail' });
  await tap(phone, 'Save');
  const failure = page.getByRole('dialog').filter({ hasText: 'Your ratings could not be saved' });
  await failure.getByRole('button').click();
  await expect(mirrors.getByLabel('Fair')).toBeChecked();
  await tap(phone, 'Save');
  await expect(row(phone, 'Restrooms')).toContainText('1 |');
  const { inspects } = await atServer(phone, showroom);
  // Showroom was changed without a signal and Restrooms after the sync; both have to be stored
  // beside Entrance, which this test leaves alone.
  expect(inspects).toEqual(['Entrance 1: 81%', 'Restrooms 1: 87%', 'Showroom 1: 93%']);

  await tap(phone, 'Sign');
  await sign(phone, 'Customer');
  await page.getByRole('button', { name: 'Customer' }).click();
  // The signature is open when the screen changes, and has to be shown again on the way back.
  await openScreen(phone, '/member/alerts/list');
  await tap(phone, 'Back');
  await expect(page.getByRole('img', { name: 'Signature' })).toBeVisible();
});
