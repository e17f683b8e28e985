// How the phone app copes with a week of tickets and photos made offline. README.md says what the figures mean.
import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Page } from '@playwright/test';
import type { Phone } from '../e2e/support/app.ts';
import { installProbe } from './support/probe.ts';
import { report } from './support/figures.ts';
import { startBench } from './support/startBench.ts';

/**
 * The count can be set with TICKETS. The photos follow from it, three to a ticket, which is what
 * storeWork makes and checkServer expects.
 */
const tickets = Number(process.env['TICKETS'] ?? 100);
const photos = tickets * 3;
/**
 * Counted before base64, which turns 3 bytes into 4 characters: 400,000 become 533,336 in each
 * file.
 */
const photoBytes = 400_000;

const { server, page, phone, throttle, stop } = await startBench();
try {
  // Has to be registered before signIn loads the app, because the probe reaches the database
  // through the worker that the app posts to.
  await page.addInitScript(installProbe);
  await phone.signIn();
  await phone.loseSignal();
  await storeWork(page);
  // Slowed only now, so that storing the work goes at full speed. The same session weighs the heap
  // later.
  const tools = await throttle();

  await measureSync(phone, tools);
  await checkServer();
} finally {
  await stop();
}

/** Each ticket has one entry with three photos. */
function storeWork(page: Page): Promise<void> {
  // The function is sent to the page as text and can't see this module's constants, so both
  // numbers go along as an argument.
  return page.evaluate(
    async ({ tickets, photoBytes }) => {
      const user = JSON.parse(localStorage.getItem('user')!) as { userid: string; userAccessId: string };
      const { userid: userId, userAccessId } = user;
      const insert = (table: string, row: Record<string, string | number>) => {
        const values = { ownerAccessId: userAccessId, requestKey: crypto.randomUUID(), ...row };
        const marks = Object.keys(values).map(() => '?');
        const statement = `INSERT INTO ${table} (${Object.keys(values).join()}) VALUES (${marks.join()})`;
        return probe.sql(statement, Object.values(values));
      };
      let folder = await navigator.storage.getDirectory();
      for (const name of ['data', 'Images']) folder = await folder.getDirectoryHandle(name, { create: true });

      for (let id = 1; id <= tickets; id++) {
        const ticket = { name: 'Bench', userId, status: 'Open', customerId: '12', description: `Job ${id}` };
        const entry = { userId, userAccessId, type: 'images added', date: 1_700_000_000 };
        await insert('Tickets', { id, data: JSON.stringify(ticket) });
        // With one entry to a ticket, both rows can share the number, and the photos below refer
        // to it as localHistoryId.
        await insert('TicketHistory', { id, localTicketId: id, data: JSON.stringify(entry) });
        for (const name of [0, 1, 2].map((place) => `${id}-${place}`)) {
          await insert('TicketImage', { localHistoryId: id, name });
          const file = await (await folder.getFileHandle(`${name}.txt`, { create: true })).createWritable();
          // Each photo starts with its own name, such as "7-2", so no two have the same content.
          await file.write(`data:image/jpeg;base64,${btoa(name.padEnd(photoBytes, '.'))}`);
          await file.close();
        }
      }
    },
    { tickets, photoBytes },
  );
}

async function measureSync(phone: Phone, tools: CDPSession): Promise<void> {
  const dialog = phone.page.locator('.syncModal');
  const heap: number[] = [];
  // Collects garbage first, so that the figure holds only what is still in use.
  const weighHeap = async () => {
    await tools.send('HeapProfiler.collectGarbage');
    heap.push((await tools.send('Runtime.getHeapUsage')).usedSize / 1e6);
  };
  const started = Date.now();
  const seconds = () => (Date.now() - started) / 1000;
  await phone.findSignal();
  await dialog.waitFor();
  for (let left = photos; left > 0; await wait(250)) {
    const { rows } = await phone.page.evaluate(() =>
      probe.sql('SELECT count(*) AS waiting FROM TicketImage'),
    );
    left = Number(rows[0]['waiting']);
    if (Date.now() - started > 900_000) throw new Error(`${left} photos are still waiting`);
    // Weighs at the first count, which gives the baseline heap[0], and then after each further
    // fifth. With 300 photos that is at 0, 60, 120, 180, 240 and 300 sent, or less often if one
    // poll sees several fifths pass.
    if (photos - left >= (heap.length * photos) / 5) await weighHeap();
  }
  const sent = seconds();
  await dialog.waitFor({ state: 'detached', timeout: 300_000 });
  // Counted from the same start as the sending, so this figure includes it.
  const readAgain = seconds();
  await weighHeap();
  report(
    `${tickets} tickets with ${photos} photos made offline`,
    [
      {
        'sent (s)': sent,
        'read again for the cache (s)': readAgain,
        'heap grown meanwhile (MB)': Math.max(...heap) - heap[0],
      },
    ],
    { 'heap grown meanwhile (MB)': 5 },
  );
}

/**
 * An empty table on the phone doesn't prove that the work arrived, so the server is asked for each
 * ticket and its three photos.
 */
async function checkServer(): Promise<void> {
  const client = server.client();
  await client.signIn('master');
  const { data: made } = await client.api('/Tickets/Ticket/getByName', { name: 'Bench' });
  if (made.length !== tickets) throw new Error(`The server has ${made.length} of the tickets`);
  for (const { id } of made) {
    const { data: images } = await client.api('/Tickets/TicketImage/getImagesForTicket', { ticketId: id });
    if (images.length !== 3) throw new Error(`Ticket ${id} has ${images.length} photos`);
  }
}
