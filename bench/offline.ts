// How the phone app copes with a long time offline. README.md says what the figures mean.
import { setTimeout as wait } from 'node:timers/promises';
import type { CDPSession, Page } from '@playwright/test';
import type { Phone } from '../e2e/support/app.ts';
import { installProbe } from './support/probe.ts';
import { report } from './support/figures.ts';
import { startBench } from './support/startBench.ts';

const writes = Number(process.env['WRITES'] ?? 5000);
const answers = 20_000;
/**
 * Counts from 1 up to the first parameter. Its question mark comes before all others, so each
 * statement that begins with this text must be given the limit first.
 */
const numbers = 'WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < ?)';

const { server, page, phone, throttle, stop } = await startBench({
  manyRows: Number(process.env['DEMO_ROWS'] ?? 0),
});
try {
  // An init script runs only in documents loaded after this call, so it has to come before the
  // sign-in.
  await page.addInitScript(installProbe);
  await phone.signIn();
  await phone.loseSignal();
  await phone.openFromMenu('Customers');
  // Both measurements borrow from this look-up: the first its SQL and parameters, the second its
  // owner. Neither can start before the screen has made it.
  await page.waitForFunction(() => probe.lookUp);
  const tools = await throttle();

  // Runs first, so its 20,000 answers are in the table during the replay. They are marked as
  // synced, so the count of waiting writes passes over them.
  await measureLookUp(page);
  await measureReplay(phone, tools);
} finally {
  await stop();
}

async function measureLookUp(page: Page): Promise<void> {
  const times = await page.evaluate(
    async ({ numbers, answers }) => {
      const { sql, params } = probe.lookUp!;
      const [owner, url] = params;
      // Each answer is 500 random bytes written as 1,000 hex digits between quotes, and the number
      // in its params makes it unique.
      await probe.sql(
        `${numbers} INSERT INTO Requests (userAccessId, url, params, response, synced)
          SELECT ?, ?, '{"id":"' || n || '"}', '"' || hex(randomblob(500)) || '"', 1 FROM numbers`,
        [answers, owner, url],
      );
      const times: number[] = [];
      // Steps of 20 give 1,000 look-ups, for 1, 21, 41 and so on up to 19,981, spread over the
      // whole table.
      for (let n = 1; n <= answers; n += 20) {
        const started = performance.now();
        // The params are compared as text, so this string must match the inserted one to the
        // letter, quotes included.
        const { rows } = await probe.sql(sql, [owner, url, `{"id":"${n}"}`]);
        times.push(performance.now() - started);
        if (rows.length !== 1) throw new Error(`Answer ${n} was not found`);
      }
      return times.sort((a, b) => a - b);
    },
    { numbers, answers },
  );
  report(
    `look-up among ${answers} answers`,
    times.map((time) => ({ 'until the page has it (ms)': time })),
    { 'until the page has it (ms)': 1 },
  );
}

async function measureReplay(phone: Phone, tools: CDPSession): Promise<void> {
  const { page } = phone;
  const url = `${server.url}/api/Janitorial/Customer/12`;
  await page.evaluate(
    ({ numbers, writes, url }) =>
      probe.sql(
        `${numbers} INSERT INTO Requests (userAccessId, type, url, params, requestKey)
          SELECT ?, 'SAVE', ?, '{"id":"12","notes":"' || n || '"}', 'bench-' || n FROM numbers`,
        [writes, probe.lookUp!.params[0], url],
      ),
    { numbers, writes, url },
  );

  await server.switches.reset();
  // Read from the page's clock and not from Node's, because the long tasks and the collections are
  // timed on that one too.
  const started = await page.evaluate(() => performance.now());
  await phone.findSignal();
  await page.locator('.syncModal').waitFor();
  const heap: number[] = [];
  /** A collection that the bench asks for is not the app's task. */
  const collections: [number, number][] = [];
  const now = () => page.evaluate(() => performance.now());
  const waiting = 'SELECT count(*) AS rows FROM Requests WHERE synced = 0';
  for (let left = writes; left > 0; await wait(500)) {
    left = Number((await page.evaluate((sql) => probe.sql(sql), waiting)).rows[0]['rows']);
    if ((await now()) - started > 900_000) throw new Error(`${left} writes are still waiting`);
    // Takes a heap sample for each further fifth that is sent. With 5,000 writes and two samples
    // taken, the next waits until 2,000 are gone.
    if (writes - left < (heap.length * writes) / 5) continue;
    const from = await now();
    // Collecting first leaves only what the app still holds, so garbage that happens to lie around
    // doesn't look like growth.
    await tools.send('HeapProfiler.collectGarbage');
    heap.push((await tools.send('Runtime.getHeapUsage')).usedSize / 1e6);
    collections.push([from, await now()]);
  }
  const collecting = collections.reduce((time, [from, to]) => time + to - from, 0);
  // The bench's own collections are taken off: 100 s in all with 6 s of collecting count as 94 s.
  const seconds = ((await now()) - started - collecting) / 1000;

  // The full address is tested for ending in the arrived one, since the server may note only the
  // path.
  const arrived = (await server.switches.arrivals()).filter((request) => url.endsWith(request.url));
  // The notes were numbered from 1 and the index starts at 0, so the first to arrive must carry
  // "1".
  const isInOrder = arrived.every(({ body }, at) => (body as { notes: string }).notes === String(at + 1));
  if (arrived.length !== writes || !isInOrder) throw new Error('The writes did not arrive once and in order');

  // Drops tasks from before the signal and those that overlap a collection. One from 100 to 160
  // meets a collection from 150 to 300, as 100 < 300 and 160 > 150.
  const long = (await page.evaluate(() => probe.longTasks)).filter(
    ({ at, ms }) => at >= started && !collections.some(([from, to]) => at < to && at + ms > from),
  );
  const worst = [...long].sort((a, b) => b.ms - a.ms).slice(0, 5);
  for (const { at, ms } of worst)
    console.log(`A task of ${ms} ms at ${((at - started) / 1000).toFixed(1)} s`);
  // Comes after the replay, so the two don't compete for the server.
  const bare = await bareSeconds(page, url);
  report(
    `${writes} queued writes`,
    [
      {
        'sent (s)': seconds,
        'the same requests made bare (s)': bare,
        'sent, against bare requests (times)': seconds / bare,
        'heap grown after the first fifth (MB)': Math.max(0, heap.at(-1)! - heap[0]),
        'tasks over 50 ms': long.length,
      },
    ],
    {
      'sent, against bare requests (times)': 1.5,
      'heap grown after the first fifth (MB)': 1,
      'tasks over 50 ms': 0,
    },
  );
}

/** The pace of browser and server with nothing of the app in the way, from a tenth of the writes. */
function bareSeconds(page: Page, url: string): Promise<number> {
  // Sends one request after the other and reads each reply to its end. A tenth of the writes times
  // ten, and milliseconds to seconds, make the division by 100: 500 requests in 2,000 ms stand for
  // 20 s.
  return page.evaluate(
    async ({ url, writes }) => {
      const { token } = JSON.parse(localStorage.getItem('user')!) as { token: string };
      const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
      const started = performance.now();
      for (let n = 0; n < writes / 10; n++) {
        await (await fetch(url, { method: 'POST', headers, body: `{"notes":"${n}"}` })).text();
      }
      return (performance.now() - started) / 100;
    },
    { url, writes },
  );
}
