import { defineConfig } from '@playwright/test';
import { chromiumPath } from './support/chromium.ts';

/** Browser journeys against the built app; each test file starts a stand-in server of its own. */
export default defineConfig({
  testDir: '.',
  testMatch: '**/*.test.ts',
  outputDir: '../test-results',
  fullyParallel: true,
  workers: Number(process.env['E2E_WORKERS'] ?? 4),
  timeout: 60_000,
  expect: { timeout: 15_000 },
  retries: 0,
  reporter: [['list']],
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    launchOptions: { executablePath: chromiumPath() },
    // A film of every test makes the run a fifth longer; the trace has the pages without it.
    trace: { mode: 'retain-on-failure', screenshots: false },
    screenshot: 'only-on-failure',
  },
});
