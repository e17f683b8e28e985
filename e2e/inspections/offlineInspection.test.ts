import { Client } from '../../server/testing/client.ts';
import { drawings, thumbnails } from '../images/support/gallery.ts';
import { expect, test, type Phone } from '../support/app.ts';
import { reopen, tap } from '../support/session.ts';
import { button } from '../tickets/support/ticketList.ts';
import { demoInspection, openInspection } from './support/demoInspections.ts';

test.describe.configure({ timeout: 240_000 });

const { showroom } = demoInspection;

const rate = ({ page }: Phone, item: string, level: string) =>
  page.getByRole('radiogroup', { name: item }).getByText(level, { exact: true }).click();

const row = ({ page }: Phone, name: string) => page.locator('sv-rated-row', { hasText: name });

async function openInspect(phone: Phone, area: string): Promise<void> {
  await row(phone, area).getByRole('button').click();
  await row(phone, `${area} 1`).getByRole('button').click();
}

async function addItemPhotos(phone: Phone, item: string, files: string[]): Promise<void> {
  const { page } = phone;
  await tap(phone, `0 photos of ${item}`);
  for (const [at, file] of files.entries()) {
    await page.locator('sv-image-grid').getByRole('button', { name: 'Add Photo' }).click();
    const chooser = page.waitForEvent('filechooser');
    await tap(phone, 'Import Photo');
    await (await chooser).setFiles(file);
    await expect(thumbnails(phone)).toHaveCount(at + 1);
  }
  await tap(phone, 'Back');
}

async function sign(phone: Phone, signer: string): Promise<void> {
  const { page } = phone;
  await page.getByRole('button', { name: signer }).click();
  const box = (await page.locator('sv-signature-pad canvas').boundingBox())!;
  await page.mouse.move(box.x + 40, box.y + 60);
  await page.mouse.down();
  await page.mouse.move(box.x + 120, box.y + 120, { steps: 5 });
  await page.mouse.up();
  await page.getByLabel('Name').fill(`${signer} Smith`);
  await tap(phone, 'Save');
  await tap(phone, 'Back');
}

/** What the office sees of the inspection. */
async function atServer({ site }: Phone) {
  const office = new Client(site.url);
  await office.signIn('admin');
  const read = async <Row>(action: string) =>
    (await office.api(`/Janitorial/${action}`, { inspectionId: showroom })).data as Row[];
  const inspects = await read<{ name: string; areaScore: string }>(
    'InspectionInspect/getInspectsByInspectionId',
  );
  const items = await read<{ comment: string | null }>(
    'InspectionInspectToItem/getInspectItemsByInspectionId',
  );
  const entries = await read<{ historyType: string }>('InspectionHistory/getHistoryByInspectionId');
  const name = 'Showroom before the opening';
  return {
    inspection: (await office.api(`/Janitorial/Inspections/${showroom}`, {}, 'GET')).data,
    inspects: inspects.map(({ name, areaScore }) => `${name}: ${areaScore}%`).sort(),
    notes: items.flatMap(({ comment }) => comment ?? []).sort(),
    photos: await read('InspectionInspectImage/getImagesByInspectionId'),
    history: entries.map(({ historyType }) => historyType),
    signatures: await read('InspectionSignatures/getSignatureByInspectionId'),
    tickets: (await office.api('/Tickets/Ticket/viewList', { name })).data,
  };
}

const scoreOf = ({ page }: Phone) => page.locator('#mainMenuMobile .right').innerText();

async function openOffline(phone: Phone): Promise<void> {
  await phone.signIn();
  await openInspection(showroom, 'areas')(phone);
  await expect(row(phone, 'Restrooms')).toBeVisible();
  await phone.untilIdle();
  await phone.loseSignal();
}

async function sync(phone: Phone): Promise<void> {
  await phone.findSignal();
  await phone.page.locator('.syncModal').waitFor();
  await expect(phone.page.locator('.syncModal')).toHaveCount(0, { timeout: 60_000 });
}

test('an inspection rated and signed without a signal reaches the server once, and gets one ticket', async ({
  phone: first,
}) => {
  await openOffline(first);

  await test.step('rates an area for the first time, with a note and a photo', async () => {
    await row(first, 'Restrooms').getByRole('button').click();
    await rate(first, 'Mirrors', 'Good');
    await rate(first, 'Sinks and taps', 'Poor');
    await tap(first, 'Add note to Sinks and taps');
    await first.page.getByRole('textbox', { name: 'Note' }).fill('The left tap drips');
    await tap(first, 'Save');
    await addItemPhotos(first, 'Sinks and taps', drawings.slice(0, 2));
    await tap(first, '2 photos of Sinks and taps');
    await thumbnails(first).first().click();
    await tap(first, 'Delete');
    await button(first, 'OK').click();
    await expect(thumbnails(first)).toHaveCount(1);
    await tap(first, 'Back');
    await expect(button(first, '1 photos of Sinks and taps')).toBeVisible();
    await expect(first.page.getByText('The left tap drips')).toBeVisible();
    await tap(first, 'Save');
    await expect(row(first, 'Restrooms')).toContainText('1 | 67%');
  });

  await test.step('changes what was rated with a signal', async () => {
    await openInspect(first, 'Showroom');
    await rate(first, 'Tile floor', 'Excellent');
    await tap(first, 'Save');
    await expect(row(first, 'Showroom 1')).toContainText('93%');
    await tap(first, 'Back');
  });
  expect(await scoreOf(first)).toBe('80%');

  await test.step('collects three signatures', async () => {
    await tap(first, 'Sign');
    for (const signer of ['Inspector', 'Cleaner', 'Customer']) await sign(first, signer);
  });

  const phone = await reopen(first);
  await openInspection(showroom, 'areas')(phone);
  await expect(row(phone, 'Restrooms')).toContainText('1 | 67%');
  expect(await scoreOf(phone)).toBe('80%');
  await sync(phone);

  await test.step('completes it, which takes a signal', async () => {
    await tap(phone, 'Info');
    await tap(phone, 'Status: Open');
    await phone.page.getByRole('option', { name: 'Completed' }).click();
    await button(phone, 'OK').click();
    await expect(phone.page.getByRole('button', { name: /View Ticket/ })).toBeVisible();
  });

  const { tickets, ...stored } = await atServer(phone);
  expect(stored).toMatchObject({
    inspection: { inspectionStatus: 'Completed', score: '80' },
    inspects: ['Entrance 1: 81%', 'Restrooms 1: 67%', 'Showroom 1: 93%'],
    notes: [
      'Streaks in the morning sun.',
      'The left tap drips',
      'Two cracked tiles by the door, and tire marks.',
    ],
    signatures: {
      inspectorName: 'Inspector Smith',
      cleanerName: 'Cleaner Smith',
      customerName: 'Customer Smith',
    },
  });
  expect(stored.photos).toHaveLength(2);
  expect(stored.history.filter((type) => type === 'completed')).toHaveLength(1);
  expect(tickets).toHaveLength(1);
});

test('unsaved levels outlive a sync, a visit to another screen and a failed save', async ({ phone }) => {
  const { page } = phone;
  await openOffline(phone);
  await row(phone, 'Restrooms').getByRole('button').click();
  await rate(phone, 'Mirrors', 'Fair');
  await sync(phone);
  await page.getByRole('button', { name: /Alerts$/ }).click();
  await expect(page).toHaveURL(/alerts/);
  await tap(phone, 'Back');

  const mirrors = page.getByRole('radiogroup', { name: 'Mirrors' });
  await expect(mirrors.getByLabel('Fair')).toBeChecked();
  await phone.site.server.add({ address: '/InspectionInspect/', times: 1, effect: 'fail' });
  await tap(phone, 'Save');
  const failure = page.getByRole('dialog').filter({ hasText: 'Your ratings could not be saved' });
  await failure.getByRole('button').click();
  await expect(mirrors.getByLabel('Fair')).toBeChecked();
  await tap(phone, 'Save');
  await expect(row(phone, 'Restrooms')).toContainText('1 |');
  const { inspects } = await atServer(phone);
  expect(inspects).toHaveLength(3);
  expect(inspects[1]).toBe('Restrooms 1: 87%');
});
