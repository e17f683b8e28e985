// How long a bid of 40 areas and 400 rooms takes to show its Areas tab. README.md says what the figures mean.
import { mkdtempSync, rmSync } from 'node:fs';
import { loadavg, tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { openBid } from '../e2e/bids/support/demoBids.ts';
import { Phone } from '../e2e/support/app.ts';
import { chromiumPath } from '../e2e/support/chromium.ts';
import { startServer } from '../server/testing/startServer.ts';

const slowDown = Number(process.env['CPU'] ?? 4);
const runs = Number(process.env['RUNS'] ?? 7);

const server = await startServer({ appDir: 'dist/app', manyRows: 100 });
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
  await openBid(phone, { trade: 'Janitorial', id: '9000' });
  const tools = await browser.newCDPSession(page);
  await tools.send('Emulation.setCPUThrottlingRate', { rate: slowDown });

  const times: Record<string, number[]> = { 'first visit': [], 'next visit': [] };
  for (let run = 0; run < runs; run++) {
    await page.reload();
    for (const visits of Object.values(times)) {
      await page.locator('sv-bid > ui-view').waitFor({ state: 'attached' });
      await page.waitForTimeout(2000);
      visits.push(await page.evaluate(timeTab));
      await page.getByRole('button', { name: 'Info', exact: true }).click();
      await page.waitForURL(/bid\/info/);
    }
  }
  console.log(`Processor ${slowDown} times slower; load of this machine ${loadavg()[0].toFixed(1)}`);
  console.log(`Milliseconds, median (range) of ${runs} runs`);
  console.table(Object.fromEntries(Object.entries(times).map(([visit, all]) => [visit, summary(all)])));
} finally {
  await browser.close();
  await server.stop();
  rmSync(profile, { recursive: true });
}

/** Runs in the page: from the tap on the tab until all areas are painted with their footage. */
async function timeTab(): Promise<number> {
  const tabs = [...document.querySelectorAll<HTMLElement>('sv-tab-bar button')];
  const start = performance.now();
  tabs.find((tab) => tab.textContent.trim() === 'Areas')!.click();
  while (document.querySelectorAll('sv-areas li').length < 40) {
    if (performance.now() > start + 30_000) throw new Error('The 40 areas never came');
    await new Promise(requestAnimationFrame);
  }
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return performance.now() - start;
}

function summary(times: number[]): string {
  const sorted = times.map(Math.round).sort((a, b) => a - b);
  return `${sorted[sorted.length >> 1]} (${sorted[0]} to ${sorted.at(-1)})`;
}
