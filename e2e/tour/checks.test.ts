import { expect, test } from '@playwright/test';
import { accessibilityViolations, sidewaysScrollers, watchConsole } from './checks.ts';

test("each of the tour's checks finds its fault", async ({ page }) => {
  const errors = watchConsole(page);
  await page.setContent(`<!doctype html>
    <html lang="en"><title>Faults</title>
    <p style="width: 500px">Too wide for the page</p>
    <main style="overflow-y: auto" tabindex="0"><p style="width: 600px">Too wide for its scroller</p></main>
    <div style="overflow: hidden"><p style="width: 700px; color: #ccc">Cut off, and pale</p></div>
    <script>console.error('Logged'); throw new Error('Thrown');</script>`);

  expect(await sidewaysScrollers(page)).toEqual(['<html>: 508 px in 390 px', '<main>: 600 px in 374 px']);
  expect(await accessibilityViolations(page)).toEqual([expect.stringMatching(/^color-contrast/)]);
  expect(errors).toEqual([expect.stringMatching(/^Logged/), 'Thrown']);
});
