// How long a tap on a pane counter takes until it is painted. README.md says what the figures mean.
import { mkdtempSync, rmSync } from 'node:fs';
import { loadavg, tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, expect } from '@playwright/test';
import { demoBids, openBid } from '../e2e/bids/support/demoBids.ts';
import { Phone } from '../e2e/support/app.ts';
import { chromiumPath } from '../e2e/support/chromium.ts';
import { startServer } from '../server/testing/startServer.ts';
import { summary } from './summary.ts';

/**
 * Starts a server and a browser shaped like a phone, opens a bid's pane form and taps the first
 * plus button in two rounds, one with a signal and one without. Both rounds share one count on the
 * screen, so the server must end up with the sum of them. The figures are printed only after it
 * does, and the finally block shuts everything down either way.
 */
const slowDown = Number(process.env['CPU'] ?? 4);
const taps = Number(process.env['TAPS'] ?? 20);

const server = await startServer({ appDir: 'dist/app' });
const profile = mkdtempSync(join(tmpdir(), 'sparvik-bench-'));
const browser = await chromium.launchPersistentContext(profile, {
  executablePath: chromiumPath(),
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
});
try {
  // tsx wraps named functions in a helper that the page doesn't have.
  await browser.addInitScript('globalThis.__name = (named) => named');
  const page = await browser.newPage();
  page.setDefaultTimeout(120_000);
  const phone = new Phone(page, { url: server.url, server: server.switches });
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panesForm');
  const plus = page.getByRole('button', { name: 'More: Panes' }).first();
  // Two rounds of taps follow, so a count of 3 with 20 taps must end at 43. It is a string because
  // the stored value is compared as one.
  const expected = String(Number(await page.locator('output').first().textContent()) + 2 * taps);
  const tools = await browser.newCDPSession(page);

  const timeTaps = async () => {
    await tools.send('Emulation.setCPUThrottlingRate', { rate: slowDown });
    const times: number[] = [];
    while (times.length < taps) {
      await page.waitForTimeout(300);
      // Clicking a disabled button does nothing, and timeTap would then wait its full 10 seconds
      // and throw.
      await expect(plus).toBeEnabled({ timeout: 30_000 });
      times.push(await plus.evaluate(timeTap));
    }
    // Full speed again, so that switching the signal and the final check aren't slowed; the next
    // round sets its own rate.
    await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    return summary(times);
  };
  const online = await timeTaps();
  await phone.loseSignal();
  const offline = await timeTaps();
  await phone.findSignal();

  const client = server.client();
  await client.signIn('master');
  const stored = async () => {
    const path = '/Window/Report_Floor_Servicetype/getFloorServiceTypesForBid';
    return (await client.api(path, { reportId: demoBids.window.id })).data[0].panes as string;
  };
  // Taps made offline reach the server some time after the signal is back, hence the polling.
  await expect.poll(stored, { timeout: 60_000 }).toBe(expected);

  console.log(`Processor ${slowDown} times slower; load of this machine ${loadavg()[0].toFixed(1)}`);
  console.log(`Milliseconds, median (range) of ${taps} taps`);
  console.table({ online, offline });
} finally {
  await browser.close();
  await server.stop();
  // Only after the browser has closed, as it writes to this folder while it runs.
  rmSync(profile, { recursive: true });
}

/** Runs in the page: from the click until the frame with the new count has been painted. */
async function timeTap(plus: HTMLElement): Promise<number> {
  const count = plus.previousElementSibling!;
  const before = count.textContent;
  const start = performance.now();
  plus.click();
  do {
    if (performance.now() > start + 10_000) throw new Error('The count never changed');
    // The callback runs just before its frame is painted, so a new count seen here is not on the
    // screen yet.
    await new Promise(requestAnimationFrame);
  } while (count.textContent === before);
  await new Promise((painted) => setTimeout(painted));
  return performance.now() - start;
}
