// Draws the pictures of this folder: `npx tsx server/pages/proposals/highlights/draw.ts`, after a change of the texts.
// Needs ImageMagick, which brings each picture down to 16 colors.
import { chromium } from '@playwright/test';
import { execFileSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromiumPath } from '../../../../e2e/support/chromium.ts';
import { escapeHtml } from '../../escapeHtml.ts';
import { highlightTexts, type HighlightText } from './texts.ts';
import { samplePages } from './samplePages.ts';

/**
 * Four levels up from this folder is the root of the project, where node_modules is.
 */
const icons = join(import.meta.dirname, '../../../../node_modules/@material-symbols/svg-400/rounded');
/**
 * Reads the filled variant, "star" from star-fill.svg. A name without a file throws, and as all
 * pages are put together before the first one is drawn, a misspelled icon stops the script before
 * it changes any picture.
 */
const icon = (name: string) => readFileSync(join(icons, `${name}-fill.svg`), 'utf8');

/** Alternate versions have the other arrangement, so that users see at once which one they chose. */
const page = ({ icon: symbol, title, intro, points }: HighlightText, isAlternate: boolean) => `
  <main class="${isAlternate ? 'alternate' : ''}">
    <header><i class="big"></i><i class="small"></i><span>${icon(symbol)}</span></header>
    <section>
      <h1>${escapeHtml(title)}</h1>
      <p class="intro">${escapeHtml(intro)}</p>
      ${points
        .map(
          ([name, heading, text]) => `<div><span>${icon(name)}</span>
            <p><b>${escapeHtml(heading)}</b><br>${escapeHtml(text)}</p></div>`,
        )
        .join('')}
    </section>
  </main>`;

/**
 * The sizes are fixed pixels for a sheet of 850 by 1108. The symbol and the big circle share a
 * center: across, 295 + 260 / 2 and 220 + 410 / 2 both give 425, the middle of the sheet. The
 * alternate header is 270 wide, and there 45 + 180 / 2 and -5 + 280 / 2 both give 135. Change such
 * numbers together.
 */
const style = `
  * { box-sizing: border-box; margin: 0; }
  body { width: 850px; height: 1108px; font: 24px/1.4 Helvetica, Arial, sans-serif; color: #14212b; }
  svg { display: block; width: 100%; height: 100%; fill: currentColor; }
  main { height: 1108px; background: #fff; }
  header { position: relative; height: 440px; overflow: hidden; color: #fff; background: #0a3d62; }
  header span { position: absolute; inset: 90px auto auto 295px; width: 260px; height: 260px; }
  i { position: absolute; border-radius: 50%; background: #14557f; }
  .big { inset: 15px auto auto 220px; width: 410px; height: 410px; }
  .small { inset: 300px auto auto 40px; width: 210px; height: 210px; }
  section { padding: 44px 64px; }
  h1 { font-size: 50px; line-height: 1.15; color: #0a3d62; }
  .intro { margin: 14px 0 34px; font-size: 26px; color: #4a5a66; text-wrap: balance; }
  section div { display: flex; gap: 26px; align-items: center; margin-top: 22px; }
  section div span { flex: none; width: 84px; height: 84px; padding: 18px; border-radius: 50%; color: #0a3d62; background: #d9e8f2; }
  b { font-size: 27px; }
  .alternate { display: flex; }
  .alternate header { flex: none; width: 270px; height: auto; background: #0b6157; }
  .alternate header span { inset: 70px auto auto 45px; width: 180px; height: 180px; }
  .alternate i { background: #157a6e; }
  .alternate .big { inset: 20px auto auto -5px; width: 280px; height: 280px; }
  .alternate .small { inset: 820px auto auto 90px; width: 300px; height: 300px; }
  .alternate section { padding: 80px 44px; }
  .alternate h1 { color: #0b6157; }
  .alternate .intro { margin-bottom: 60px; }
  .alternate div { margin-top: 50px; }
  .alternate div span { color: #0b6157; background: #d6ebe7; }
  .sample { padding: 56px; }
  .sample h1 { margin-bottom: 18px; }
  .sample h2 { margin: 26px 0 6px; font-size: 25px; }
  table { width: 100%; border-collapse: collapse; font-size: 21px; }
  td, th { padding: 7px 8px; text-align: left; border-bottom: 1px solid #d3dbe1; }
  th { background: #e6edf2; }
  td:not(:first-child), th:not(:first-child) { text-align: right; }
  td svg { display: inline-block; width: 24px; height: 24px; color: #0b6157; }`;

/**
 * These names must be keys of highlightTexts, or page would get undefined and throw.
 */
const systemPages = ['Work_Plan', 'Service_Requests', 'Time_Tracking', 'Quality_Inspections'];

const browser = await chromium.launch({ executablePath: chromiumPath() });
/**
 * The scale makes the picture about half of the 2125 by 2770 in its URL: 1108 * 1.25 is 1385, and
 * 850 * 1.25 is 1062.5.
 */
const view = await browser.newPage({ viewport: { width: 850, height: 1108 }, deviceScaleFactor: 1.25 });
/**
 * The keys become the names of the files. On equal keys the later spread would win, so names have
 * to differ between the three groups.
 */
const pages = {
  ...Object.fromEntries(
    Object.entries(highlightTexts).map(([name, text]) => [name, page(text, name.endsWith('_Alternative'))]),
  ),
  // What an account shows in place of the standard page, if it has a page of its own.
  ...Object.fromEntries(systemPages.map((name) => [`${name}_Own`, page(highlightTexts[name], true)])),
  ...samplePages(icon),
};
for (const [name, content] of Object.entries(pages)) {
  // setContent replaces the whole document, so the style has to go in again with each page.
  await view.setContent(`<style>${style}</style>${content}`);
  const file = join(import.meta.dirname, `${name}.png`);
  await view.screenshot({ path: file });
  // Overwrites the screenshot with its smaller version. Without dithering, flat areas stay flat,
  // and PNG8 stores them with a palette. The call blocks until the tool is done and throws if it
  // fails, which ends the script.
  execFileSync('convert', [file, '-strip', '+dither', '-colors', '16', `PNG8:${file}`]);
}
// An open browser would keep the script from ending.
await browser.close();
