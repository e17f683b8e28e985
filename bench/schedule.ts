// How soon a cleaner without a signal sees the day's schedule. README.md says what the figures mean.
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const row = 'sv-schedule-row';

const { page, phone, throttle, stop } = await startBench();
try {
  await phone.signIn('staff');
  await page.locator(row).first().waitFor();
  await phone.untilIdle();
  await phone.loseSignal();
  // A slowed page that is loaded without a signal is told by Chromium that it is online.
  await page.addInitScript(() => Object.defineProperty(navigator, 'onLine', { get: () => false }));
  await throttle();

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    await page.goto('about:blank');
    await page.goto(`${phone.site.url}/Mobile/#/member/schedules/schedule/list`);
    const sinceStart = await page.evaluate(painted, row);
    await page.waitForTimeout(2000);

    // As after an offline sign-in, which leads to the home screen.
    await page.goto('about:blank');
    await page.goto(`${phone.site.url}/Mobile/#/member/home`);
    await page.locator('sv-home').waitFor();
    await page.waitForTimeout(3000);
    const sinceTap = await page.evaluate(openFromHome, row);
    results.push({ 'cold start (ms)': sinceStart, 'opened from the home screen (ms)': sinceTap });
  }
  report('day schedule offline', results, {
    'cold start (ms)': 1500,
    'opened from the home screen (ms)': 1500,
  });
} finally {
  await stop();
}

/** Runs in the page: the time from the start of its load until the element is painted. */
async function painted(selector: string): Promise<number> {
  while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  return performance.now();
}

async function openFromHome(selector: string): Promise<number> {
  const start = performance.now();
  location.hash = '/member/schedules/schedule/list';
  while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  return performance.now() - start;
}
