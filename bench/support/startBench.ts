import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type BrowserContextOptions, type CDPSession, type Page } from '@playwright/test';
import { Phone } from '../../e2e/support/app.ts';
import { chromiumPath } from '../../e2e/support/chromium.ts';
import { startServer } from '../../server/testing/startServer.ts';

export const slowDown = Number(process.env['CPU'] ?? 4);
export const runs = Number(process.env['RUNS'] ?? 5);

/** A stand-in server and a phone that isn't signed in yet. */
export async function startBench({
  manyRows,
  ...context
}: BrowserContextOptions & { manyRows?: number } = {}) {
  const server = await startServer({ appDir: 'dist/app', manyRows });
  // A profile on disk: in a private window SQLite writes several times slower.
  const profile = mkdtempSync(join(tmpdir(), 'sparvik-bench-'));
  const browser = await chromium.launchPersistentContext(profile, {
    executablePath: chromiumPath(),
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    ...context,
  });
  // tsx wraps named functions in a helper that the page doesn't have.
  await browser.addInitScript('globalThis.__name = (named) => named');
  const page = await browser.newPage();
  page.setDefaultTimeout(120_000);
  let busy: CDPSession | undefined;

  return {
    server,
    page,
    phone: new Phone(page, { url: server.url, server: server.switches }),
    throttle: async () => {
      const tools = await browser.newCDPSession(page);
      await tools.send('Emulation.setCPUThrottlingRate', { rate: slowDown });
      return tools;
    },
    /** The processor time that the page's main thread has taken, in ms. Others on this machine hardly change it. */
    busyTime: async () => {
      busy ??= await watchThread(page);
      const { metrics } = await busy.send('Performance.getMetrics');
      return 1000 * metrics.find(({ name }) => name === 'ThreadTime')!.value;
    },
    stop: async () => {
      await browser.close();
      await server.stop();
      rmSync(profile, { recursive: true });
    },
  };
}

async function watchThread(page: Page): Promise<CDPSession> {
  const tools = await page.context().newCDPSession(page);
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
  return tools;
}
