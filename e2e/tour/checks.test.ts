/*
 * Proves that the tour's checks report real faults, by loading small pages with faults planted in
 * them and comparing the complete lists of findings. The first test covers console errors,
 * sideways scrolling and accessibility, the second covers text that breaks, collides or is cut
 * off. Each page also holds harmless look-alikes. The lists are compared with toEqual, so an extra
 * finding fails the test just as a missing one does.
 */
import { expect, test } from '@playwright/test';
import { accessibilityViolations, sidewaysScrollers, watchConsole } from './checks.ts';
import { textFaults } from './textFaults.ts';

// The lang, the title and the tabindex keep axe from adding findings of its own about the
// language, the title and a scroller that the keyboard can't reach, so the pale text is left
// alone.
test("each of the tour's checks finds its fault", async ({ page }) => {
  // This must come before setContent, because the page's script logs and throws while it loads and
  // listeners added later would miss both.
  const errors = watchConsole(page);
  await page.setContent(`<!doctype html>
    <html lang="en"><title>Faults</title>
    <p style="width: 500px">Too wide for the page</p>
    <main style="overflow-y: auto" tabindex="0"><p style="width: 600px">Too wide for its scroller</p></main>
    <div style="overflow: hidden"><p style="width: 700px; color: #ccc">Cut off, and pale</p></div>
    <script>console.error('Logged'); throw new Error('Thrown');</script>`);

  // The body's default margin is 8 px, so the page needs 8 + 500 = 508 px, and main gets 390 - 16
  // = 374 px. The 700 px paragraph isn't listed, since its box has overflow hidden, which is
  // neither auto nor scroll.
  expect(await sidewaysScrollers(page)).toEqual(['<html>: 508 px in 390 px', '<main>: 600 px in 374 px']);
  expect(await accessibilityViolations(page)).toEqual([expect.stringMatching(/^color-contrast/)]);
  // A console error has its URL added after the text, so only its start is compared. A thrown
  // error gives its bare message.
  expect(errors).toEqual([expect.stringMatching(/^Logged/), 'Thrown']);
});

test('large text that has no room is told by the tour', async ({ page }) => {
  // At 32px, 5em is 160 px. A monospace letter usually takes about 0.6em, so some 8 letters fit:
  // "Waiting" stays whole and the 9 letters of "Entrances" break.
  await page.setContent(`<!doctype html>
    <html lang="en"><title>Faults</title>
    <style>p { margin: 0; font: 32px monospace; }</style>
    <p style="width: 5em; overflow-wrap: anywhere">Waiting Entrances</p>
    <p style="width: 5em; overflow-wrap: anywhere">Walk-through of ann.wong@harbor.example</p>
    <div style="display: flex"><p style="width: 2em">Length</p><p>Width</p></div>
    <div style="display: flex; gap: 8px"><p>Length</p><p>Width</p></div>
    <p>See <a style="display: inline-block">Areas</a> tab</p>
    <p style="width: 4em; overflow: hidden; text-overflow: ellipsis; white-space: nowrap">Harbor Dental</p>
    <p style="width: 8em; overflow: hidden; text-overflow: ellipsis; white-space: nowrap">Hilltop Montessori</p>`);

  // Nothing is expected for the broken email address, the row with a gap, the inline-block link or
  // "Hilltop Montessori", though that is shortened too.
  expect(await textFaults(page)).toEqual([
    'broken: Entrances',
    'run into each other: Length + Width',
    'cut off: Harbor Dental',
  ]);
});
