// How long a bid of 40 areas and 400 rooms takes to show its Areas tab. README.md says what the figures mean.
import { openBid } from '../e2e/bids/support/demoBids.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

interface BareRead {
  url: string;
  body: string;
  headers: Record<string, string>;
}

const { page, phone, throttle, stop } = await startBench({ manyRows: 100 });
try {
  await phone.signIn();
  await openBid(phone, { trade: 'Janitorial', id: '9000' });
  await throttle();

  const reads = new Map<string, BareRead>();
  page.on('request', (request) => {
    const [url, body] = [request.url(), request.postData() ?? ''];
    if (/getAreas_byReport|getFootage_forArea/.test(url))
      reads.set(body, { url, body, headers: request.headers() });
  });

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    const times: Record<string, number> = {};
    await page.reload();
    for (const visit of ['first visit (ms)', 'next visit (ms)']) {
      await page.locator('sv-bid > ui-view').waitFor({ state: 'attached' });
      await phone.untilIdle();
      await page.waitForTimeout(2000);
      times[visit] = await page.evaluate(timeTab);
      await page.getByRole('button', { name: 'Info', exact: true }).click();
      await page.waitForURL(/bid\/info/);
    }
    await phone.untilIdle();
    times['bare requests (ms)'] = await page.evaluate(timeBare, [...reads.values()]);
    results.push(times);
  }
  report('40 areas of a bid', results, { 'first visit (ms)': 500, 'next visit (ms)': 500 });
} finally {
  await stop();
}

/** Runs in the page: from the tap on the tab until all areas are painted with their footage. */
async function timeTab(): Promise<number> {
  const tabs = [...document.querySelectorAll<HTMLElement>('sv-tab-bar button')];
  const start = performance.now();
  tabs.find((tab) => tab.textContent.trim() === 'Areas')!.click();
  // Polling at each frame would make the page draw frames that the spinner doesn't need.
  await new Promise<void>((listed, reject) => {
    setTimeout(reject, 30_000, new Error('The 40 areas never came'));
    new MutationObserver((_, observer) => {
      if (document.querySelectorAll('sv-areas li').length < 40) return;
      observer.disconnect();
      listed();
    }).observe(document.body, { childList: true, subtree: true });
  });
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return performance.now() - start;
}

/** Runs in the page: the tab's requests without the app, first the areas and then all their footages. */
async function timeBare([areas, ...footages]: BareRead[]): Promise<number> {
  const send = async ({ url, body, headers }: BareRead) =>
    (await fetch(url, { method: 'POST', body, headers })).text();
  const start = performance.now();
  await send(areas);
  await Promise.all(footages.map(send));
  return performance.now() - start;
}
