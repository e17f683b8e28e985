// How long a price worksheet of 40 lines takes to calculate and to paint. README.md says what the figures mean.
import { expect } from '@playwright/test';
import { demoBids, openBid } from '../e2e/bids/support/demoBids.ts';
import { printConditions, startBench } from './startBench.ts';
import { summary } from './summary.ts';

declare global {
  /** When the worksheet's own wait ended, and when the prices were there. */
  var pass: { began: number; calculated: number } | undefined;
}

const runs = Number(process.env['RUNS'] ?? 9);
const lineCount = 40;
const { id: report_id } = demoBids.moving;

const { server, page, phone, throttle, stop } = await startBench();
try {
  const client = server.client();
  await client.signIn('master');
  const ask = async (action: string, body: object) =>
    (await client.api(`/Moving/Report_Layout/${action}`, { report_id, ...body })).data as object[];
  const { length } = await ask('getLayouts', {});
  for (let at = length; at < lineCount; at++) await ask('addLayoutToReport', { layout_id: '5' });
  const layouts = (await ask('getLayouts', {})).map((layout, at) => ({ ...layout, sqft: 600 + at * 25 }));
  await ask('updateLayouts', { layouts });

  await page.addInitScript(watchWait);
  await phone.signIn();
  await openBid(phone, demoBids.moving, 'price.moving');
  await expect(page.locator('sv-worksheet-line')).toHaveCount(lineCount);
  await throttle();

  const passes: { calculated: number; painted: number }[] = [];
  while (passes.length < runs) {
    // Changes the last price, which is also the last to be painted.
    await page.getByRole('checkbox', { name: 'Stove' }).last().click();
    await page.waitForTimeout(500);
    passes.push(await page.locator('sv-worksheet-line').last().evaluate(timePass));
  }
  printConditions();
  console.log(`Milliseconds for ${lineCount} lines, median (range) of ${runs} runs`);
  console.table({
    calculated: summary(passes.map(({ calculated }) => calculated)),
    painted: summary(passes.map(({ painted }) => painted)),
  });
} finally {
  await stop();
}

/**
 * Runs in the page before the app. A calculation waits 2.5 seconds, then runs to its end within one task, so the
 * message arrives when it is over.
 */
function watchWait() {
  const start = window.setTimeout.bind(window) as (run: () => void, delay?: number) => number;
  const watched = (run: () => void, delay?: number) =>
    start(() => {
      if (delay === 2500) {
        const { port1, port2 } = new MessageChannel();
        const began = performance.now();
        port1.onmessage = () => (globalThis.pass = { began, calculated: performance.now() });
        port2.postMessage('');
      }
      run();
    }, delay);
  window.setTimeout = watched as typeof window.setTimeout;
}

/** Runs in the page: from the end of the wait until the frame with the new price has been painted. */
async function timePass(line: Element) {
  const price = line.querySelector('sv-price-range output')!;
  const before = price.textContent;
  globalThis.pass = undefined;
  [...line.querySelectorAll('button')].at(-1)!.click();
  const end = performance.now() + 20_000;
  do {
    if (performance.now() > end) throw new Error('The price never changed');
    await new Promise(requestAnimationFrame);
  } while (price.textContent === before);
  await new Promise((painted) => setTimeout(painted));
  const { began, calculated } = globalThis.pass!;
  return { calculated: calculated - began, painted: performance.now() - began };
}
