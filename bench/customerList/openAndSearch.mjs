// How long does the list of customers take to open and to answer a search? Needs a running stand-in:
//
//   DEMO_ROWS=10000 npm start
//   node bench/customerList/openAndSearch.mjs http://localhost:8080/Mobile/
//
// CPU (4) is how many times slower the processor is made, RUNS (7) how often each step is timed.
import { chromium } from '@playwright/test';
import { goHome, openCustomers, signIn } from './openList.mjs';

const [url = 'http://localhost:8080/Mobile/'] = process.argv.slice(2);
const { CPU = '4', RUNS = '7', CHROMIUM = '/usr/bin/chromium' } = process.env;

/** Runs in the page: each step from its tap or key until its result is painted. */
async function timeSteps() {
  const $ = (selector) => document.querySelector(selector);
  const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  const until = async (isThere) => {
    while (!isThere()) await new Promise(requestAnimationFrame);
  };
  const timed = async (act, isThere) => {
    const start = performance.now();
    await act();
    await until(isThere);
    await painted();
    const time = performance.now() - start;
    await new Promise((done) => setTimeout(done, 1000));
    return time;
  };
  const button = () => $('sv-customer-select [aria-haspopup]');
  const firstRow = () => $('[role=option]')?.textContent.trim() ?? '';
  const search = (text) => () => {
    $('[role=combobox]').value = text;
    $('[role=combobox]').dispatchEvent(new Event('input'));
  };

  const openDropDown = async () => {
    await until(button);
    button().click();
  };
  const goTo = (screen) => () => {
    location.hash = screen;
    return openDropDown();
  };

  const times = {};
  times['first visit: screen, read and rows'] = await timed(goTo('/member/customers'), firstRow);
  await timed(
    () => $('.cdk-overlay-backdrop').click(),
    () => !firstRow(),
  );
  times['tap on the drop-down'] = await timed(openDropDown, firstRow);
  times['first letter of a search'] = await timed(search('w'), () => !firstRow().includes('Credit'));
  times['search for one row'] = await timed(search('9999'), () => firstRow().endsWith('9999'));
  times['search emptied'] = await timed(search(''), () => !firstRow().endsWith('9999'));
  times['customer opened'] = await timed(
    () => $('[role=option]').click(),
    () => $('sv-record-form'),
  );
  times['back: screen and rows'] = await timed(goTo('/member/customers'), firstRow);
  return times;
}

function summary(times) {
  const sorted = times.map(Math.round).sort((a, b) => a - b);
  return `${sorted[sorted.length >> 1]} (${sorted[0]} to ${sorted.at(-1)})`;
}

// With a profile on disk: in a private window the local database is several times slower than on a phone.
const context = await chromium.launchPersistentContext('', {
  executablePath: CHROMIUM,
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
});
try {
  const [page] = context.pages();
  page.setDefaultTimeout(120_000);
  await page.goto(url);
  await signIn(page);
  await openCustomers(page);
  const rows = await page.getByRole('option').first().getAttribute('aria-setsize');
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: Number(CPU) });

  const table = {};
  for (const connection of ['online', 'offline']) {
    const runs = [];
    while (runs.length < Number(RUNS)) {
      // Each run in a freshly started app, which remembers no rows.
      await context.setOffline(false);
      await goHome(page);
      await page.reload({ waitUntil: 'networkidle' });
      await context.setOffline(connection === 'offline');
      await page.waitForTimeout(2000);
      runs.push(await page.evaluate(timeSteps));
    }
    for (const step of Object.keys(runs[0])) {
      (table[step] ??= {})[connection] = summary(runs.map((run) => run[step]));
    }
  }
  console.log(`${rows} lines, processor ${CPU}x slower; ms, median (range) of ${RUNS} runs`);
  console.table(table);
} finally {
  await context.close();
}
