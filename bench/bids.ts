// How soon a list of 2,000 bids is there after its reply. README.md says what the figures mean.
import type { Route } from '@playwright/test';
import { pathOf } from '../e2e/tour/steps.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

/**
 * timeRows repeats this name as a string, because a function that runs in the page can't see this
 * constant. Change both together.
 */
const listRequest = /getBids_byUserAccessId/;

/**
 * Requests that a service worker makes can slip past page.route, and the hold below depends on
 * catching the list's request.
 */
const { server, page, phone, throttle, busyTime, stop } = await startBench({
  manyRows: 2000,
  serviceWorkers: 'block',
});
try {
  await phone.signIn();
  await page.goto(server.url + pathOf('member.bids.select'));
  const dropDown = page.getByRole('button', { name: 'Bid: Select Existing' });
  await dropDown.waitFor();
  await throttle();

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    // Two addresses that differ only after the # would not load the page anew. The blank page
    // between them forces a fresh start of the app.
    await page.goto('about:blank');
    // The route is set before the page can ask. The promise hands over the caught request, which
    // stays unanswered until continue() is called, and later ones pass freely.
    const held = new Promise<Route>((hold) => void page.route(listRequest, hold, { times: 1 }));
    await page.goto(server.url + pathOf('member.bids.select'));
    await dropDown.click();
    const request = await held;
    await page.waitForTimeout(2000);
    // The held request has no entry yet, as it gets one only when it ends. Clearing leaves no
    // older entry for timeRows to mistake for it.
    await page.evaluate(() => performance.clearResourceTimings());
    // Not awaited here: the rows can't come before the request is let go below, so waiting now
    // would run into the limit of 30 seconds.
    const time = page.evaluate(timeRows, 'reply' as const);
    // Lets the page start watching.
    await page.waitForTimeout(200);
    const before = await busyTime();
    await request.continue();
    const afterReply = await time;
    const busy = (await busyTime()) - before;
    await page.keyboard.press('Escape');
    // The old list must be gone, or the timing of the tap would find its rows at once.
    await page.getByRole('listbox').waitFor({ state: 'detached' });
    results.push({
      'after the reply (ms)': afterReply,
      'main thread busy until then (ms)': busy,
      'tap on the drop-down (ms)': await page.evaluate(timeRows, 'tap' as const),
    });
  }
  report('2,000 bids', results, { 'after the reply (ms)': 300, 'tap on the drop-down (ms)': 300 });
} finally {
  await stop();
}

/** Runs in the page: from the reply's last byte, or from a tap, until rows are painted. */
async function timeRows(from: 'reply' | 'tap'): Promise<number> {
  // For a reply this serves the time limit only; for a tap it is also where the measured time
  // begins.
  const start = performance.now();
  if (from === 'tap') document.querySelector<HTMLElement>('sv-bid-select .svSelectButton')!.click();
  while (!document.querySelector('[role=listbox]')?.textContent.includes('Cascade suite')) {
    if (performance.now() > start + 30_000) throw new Error('The bids never came');
    await new Promise(requestAnimationFrame);
  }
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  const end = performance.now();
  if (from === 'tap') return end - start;
  const replies = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
  // responseEnd is on the same clock as performance.now(): a reply that ends at 5,200 with rows
  // painted at 5,450 gives 250 ms.
  return end - replies.find(({ name }) => name.includes('getBids_byUserAccessId'))!.responseEnd;
}
