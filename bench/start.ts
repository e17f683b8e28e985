// What the first look costs with an empty cache. README.md says what the figures mean.
import type { Request } from '@playwright/test';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const inBytes = (kbits: number) => (kbits * 1000) / 8;
const slowLink = { latency: 400, downloadThroughput: inBytes(400), uploadThroughput: inBytes(400) };
const fastLink = { latency: 0, downloadThroughput: -1, uploadThroughput: -1 };

const { server, page, throttle, stop } = await startBench({ serviceWorkers: 'block' });
try {
  const tools = await throttle();
  await tools.send('Network.enable');

  /** Opens the URL as if for the first time. */
  const open = async (url: string, ready: string, link = fastLink) => {
    await page.goto('about:blank');
    await tools.send('Network.clearBrowserCache');
    await tools.send('Network.emulateNetworkConditions', { offline: false, ...link });
    const fetched: Request[] = [];
    const note = (request: Request) => fetched.push(request);
    page.on('requestfinished', note);
    await page.goto(url, { waitUntil: 'commit' });
    const times = await page.evaluate(untilQuiet, ready);
    page.off('requestfinished', note);
    return { ...times, fetched };
  };

  const measure = async (url: string, ready: string) => {
    const figures = [];
    while (figures.length < runs) {
      const { shownAt, answers, fetched } = await open(url, ready);
      const needed = fetched.filter((request) => endOf(request) <= shownAt);
      const scripts = needed.filter((request) => request.resourceType() === 'script');
      const sizes = await Promise.all(scripts.map((script) => script.sizes()));
      const slow = await open(url, ready, slowLink);
      figures.push({
        'script (kB)': sizes.reduce((sum, { responseBodySize }) => sum + responseBodySize, 0) / 1000,
        requests: needed.length,
        'answers a tap (ms)': answers,
        'the same at 400 kbit/s (ms)': slow.answers,
      });
    }
    return figures;
  };

  report('first screen', await measure(`${server.url}/Mobile/`, 'button[type=submit]'), {
    'script (kB)': 160,
    requests: 25,
    'answers a tap (ms)': 1100,
    'the same at 400 kbit/s (ms)': 6000,
  });
  report('review opened from an e-mail', await measure(await mailReview(), 'sv-review-charts h1'), {
    'the same at 400 kbit/s (ms)': 6000,
  });
} finally {
  await stop();
}

function endOf(request: Request): number {
  const { startTime, responseEnd } = request.timing();
  return startTime + responseEnd;
}

/** The link that the customer finds in the e-mail. */
async function mailReview(): Promise<string> {
  const client = server.client();
  const { token } = await client.signIn('master');
  const reviewOptions = { performanceToGoal: 1, bestAreas: 1, bestItems: 1, scoreHistory: 1 };
  const email = {
    type: 'inspectionReview',
    itemId: '2',
    recipients: 'ana@example.com',
    subject: 'Review',
    message: '',
    reviewOptions,
  };
  await client.json('/Email/emailFromJS.php', { token, email });
  const link = new URL(/http\S+$/.exec((await server.switches.outbox()).at(-1)!.text)![0]);
  return `${server.url}${link.pathname}${link.search}${link.hash}`;
}

/**
 * Runs in the page. It answers a tap once the element is there and no task has taken 50 ms for a second. That is
 * given in ms since the start of the page, the moment when the element came as a date.
 */
async function untilQuiet(ready: string): Promise<{ shownAt: number; answers: number }> {
  let answers = 0;
  new PerformanceObserver((tasks) => {
    for (const { startTime, duration } of tasks.getEntries())
      answers = Math.max(answers, startTime + duration);
  }).observe({ type: 'longtask', buffered: true });
  const frame = () => new Promise<number>(requestAnimationFrame);
  while (!document.querySelector(ready)?.checkVisibility()) await frame();
  const shown = await frame();
  answers = Math.max(answers, shown);
  while (performance.now() - answers < 1000) await frame();
  return { shownAt: performance.timeOrigin + shown, answers };
}
