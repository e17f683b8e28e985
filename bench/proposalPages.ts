// How long a proposal of 40 pages takes to be laid out. README.md says what the figures mean.
import { openBid } from '../e2e/bids/support/demoBids.ts';
import { printConditions, startBench } from './startBench.ts';
import { summary } from './summary.ts';

/**
 * Opens the preview of one large bid several times, taps on it while its pages appear, and prints
 * the median and range of three times. The runs share one page, so each first goes to the bid's
 * info screen and timeLayout forgets the earlier replies. The watcher starts before the hash
 * changes and is awaited after it.
 */
const runs = Number(process.env['RUNS'] ?? 5);
const { page, phone, throttle, stop } = await startBench({ manyRows: 1 });
try {
  await phone.signIn();
  await openBid(phone, { trade: 'Janitorial', id: '9000' }, 'preview');
  // The footer is what timeLayout takes as the end too, so this first, untimed layout is complete
  // before the slowing starts.
  await page.locator('.footer').first().waitFor();
  await throttle();

  const figures: Awaited<ReturnType<typeof timeLayout>>[] = [];
  while (figures.length < runs) {
    await openBid(phone, { trade: 'Janitorial', id: '9000' }, 'info');
    const timed = page.evaluate(timeLayout);
    await page.evaluate(() => (location.hash = '#/member/bids/bid/preview'));
    // Taps while the pages are laid out; nothing else happens there.
    const tapping = setInterval(() => void page.mouse.click(195, 500).catch(() => {}), 150);
    figures.push(await timed);
    clearInterval(tapping);
  }

  printConditions();
  // The page count comes from the first run alone; the times come from all of them.
  console.log(`${figures[0].pages} pages; in milliseconds, median (range) of ${runs} runs`);
  // For times of 510, 480, 900, 495 and 505 the summary reads 505 (480 to 900), so one slow run
  // shows in the range but hardly moves the median.
  console.table({
    'first page painted': summary(figures.map(({ first }) => first)),
    'all pages painted': summary(figures.map(({ all }) => all)),
    'slowest answer to a tap': summary(figures.map(({ slowestTap }) => slowestTap)),
  });
} finally {
  await stop();
}

/** Runs in the page: from the reply's last byte until the pages are painted. */
async function timeLayout() {
  // Resolves in a task after the frame callback, so the time includes the frame's rendering and
  // not just its scripts.
  const frame = () =>
    new Promise<number>((painted) =>
      requestAnimationFrame(() => setTimeout(() => painted(performance.now()))),
    );
  const taps: number[] = [];
  const observer = new PerformanceObserver((list) => {
    for (const { name, duration } of list.getEntries()) if (name === 'click') taps.push(duration);
  });
  performance.clearResourceTimings();
  let first = 0;
  for (;;) {
    const now = await frame();
    const area = document.querySelector('#pageViewer')?.shadowRoot;
    const isWaiting = !!document.querySelector('sv-proposal-pages sv-loading-bars .layer');
    // Pages may be in the shadow root while the loading layer still covers them; they count as
    // seen once it is gone. The check for first keeps later frames from overwriting the time.
    if (!first && area?.querySelector('.page') && !isWaiting) {
      first = now;
      observer.observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
    }
    if (!area?.querySelector('.footer')) continue;
    const [reply] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.includes('getPreviewHTML'));
    // On the same clock as performance.now(), so the two can be subtracted.
    const start = (reply as PerformanceResourceTiming).responseEnd;
    await frame();
    const pages = area.querySelectorAll('.page').length;
    // The 0 stands for no recorded click, since those shorter than 16 ms are not reported, and
    // keeps Math.max from returning -Infinity.
    return { pages, first: first - start, all: now - start, slowestTap: Math.max(0, ...taps) };
  }
}
