import { defineConfig } from '@playwright/test';
import { chromiumPath, leanChromium } from './support/chromium.ts';

/** Browser journeys against the built app; each worker starts a stand-in server of its own. */
export default defineConfig({
  testDir: '.',
  testMatch: '**/*.test.ts',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: Number(process.env['E2E_WORKERS'] ?? 4),
  // The longest journeys take 45 s on a quiet machine. A step that goes wrong fails much sooner.
  timeout: 180_000,
  expect: { timeout: 15_000 },
  // A test that passes only the second time is listed as flaky: mend it, but it doesn't fail hundreds of others.
  retries: process.env['CI'] ? 1 : 0,
  reporter: [['list']],
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    // The demo company's, so that both agree on which day it is. In UTC, a date that is read in no zone would pass.
    timezoneId: 'America/Los_Angeles',
    actionTimeout: 45_000,
    launchOptions: { executablePath: chromiumPath(), args: leanChromium },
    // No trace, as recording one costs every test a lot of CPU time. Run a failed test again with `--trace on`.
    screenshot: 'only-on-failure',
  },
});
