// How long a proposal of 40 pages takes to be laid out. README.md says what the figures mean.
import { openBid } from '../e2e/bids/support/demoBids.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

/**
 * Switches on the parts of one bid's proposal through the server's API, then opens its preview
 * again and again while tapping on it. For each run, timeLayout watches from inside the page and
 * is combined with the main thread's busy time as read from outside. The preview is opened once
 * untimed before the processor is slowed.
 */
const bid = { trade: 'Janitorial', id: '9000' } as const;
const { server, page, phone, throttle, busyTime, stop } = await startBench({ manyRows: 1 });
try {
  const client = server.client();
  await client.signIn('master');
  const parts = ['proposal', 'measurement', 'job', 'area', 'task', 'building'].map((part) => [
    `ps_${part}`,
    'Y',
  ]);
  const highlights = ['jobPromo', 'ticketPromo', 'timesheetPromo', 'inspectionPromo'].map((name) => [
    name,
    '1',
  ]);
  // Gives one flat record, such as ps_job: 'Y' and jobPromo: '1' beside the report's id.
  const data = { reportid: bid.id, ...Object.fromEntries([...parts, ...highlights]) };
  await client.api('/Janitorial/Report/setReportProposalData', { data });

  await phone.signIn();
  await openBid(phone, bid, 'preview');
  await page.locator('.footer').first().waitFor();
  await throttle();

  const figures: Record<string, number>[] = [];
  while (figures.length < runs) {
    // Leaves the preview, so that the next change of the hash has to lay the pages out anew.
    await openBid(phone, bid, 'info');
    const before = await busyTime();
    // Not awaited yet: the watcher has to be running before the hash changes, or it would miss the
    // start.
    const timed = page.evaluate(timeLayout);
    await page.evaluate(() => (location.hash = '#/member/bids/bid/preview'));
    // On the pages, where a tap changes nothing.
    const tapping = setInterval(() => void page.mouse.click(195, 500).catch(() => {}), 150);
    const times = await timed;
    clearInterval(tapping);
    figures.push({ ...times, 'main thread busy (ms)': (await busyTime()) - before });
  }

  report('proposal', figures, {
    'first page painted (ms)': 500,
    'all pages painted (ms)': 3000,
    'slowest answer to a tap (ms)': 50,
  });
} finally {
  await stop();
}

/** Runs in the page: from the reply's last byte until the pages are painted. */
async function timeLayout() {
  const frame = () =>
    new Promise<number>((painted) =>
      requestAnimationFrame(() => setTimeout(() => painted(performance.now()))),
    );
  const taps: number[] = [];
  const observer = new PerformanceObserver((list) => {
    // Event entries come for many kinds of input; just the click of each tap counts.
    for (const { name, duration } of list.getEntries()) if (name === 'click') taps.push(duration);
  });
  // Drops the replies of earlier runs, as the first match for getPreviewHTML is taken below.
  performance.clearResourceTimings();
  let first = 0;
  for (;;) {
    const now = await frame();
    const area = document.querySelector('#pageViewer')?.shadowRoot;
    const isWaiting = !!document.querySelector('sv-proposal-pages sv-loading-bars .layer');
    if (!first && area?.querySelector('.page') && !isWaiting) {
      first = now;
      // Observed from the first page on, so taps during the wait for the reply don't count.
      observer.observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
    }
    if (!area?.querySelector('.footer')) continue;
    const [reply] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.includes('getPreviewHTML'));
    const start = (reply as PerformanceResourceTiming).responseEnd;
    // Gives entries of the last taps time to arrive. As now was read before, this frame isn't in
    // the figures: a reply at 1200, a first page at 1650 and the footer at 3900 give 450 and 2700
    // ms.
    await frame();
    const pages = area.querySelectorAll('.page').length;
    return {
      pages,
      'first page painted (ms)': first - start,
      'all pages painted (ms)': now - start,
      'slowest answer to a tap (ms)': Math.max(0, ...taps),
    };
  }
}
