// How long a list of 10,000 customers takes to open and to answer a search. README.md says what the figures mean.
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const { page, phone, throttle, stop } = await startBench({ manyRows: 10_000 });
try {
  await phone.signIn();
  await throttle();

  for (const connection of ['after a sync', 'online', 'offline']) {
    const results: Record<string, number>[] = [];
    while (results.length < runs) {
      // Each run in a freshly started app, which remembers no rows. It starts with a signal: a slowed page that
      // is loaded without one is told by Chromium that it is online.
      await page.evaluate(() => (location.hash = '/member/home'));
      await phone.findSignal();
      await page.reload();
      await page.locator('sv-home').waitFor();
      if (connection !== 'online') await phone.loseSignal();
      if (connection === 'after a sync') {
        await phone.findSignal();
        await page.locator('.syncModal').waitFor();
        await page.locator('.syncModal').waitFor({ state: 'detached' });
      }
      await page.waitForTimeout(3000);
      results.push(await page.evaluate(timeSteps));
    }
    report(`10,000 customers, ${connection}`, results, {
      'first visit (ms)': 400,
      'tap on the drop-down (ms)': 300,
      'first letter of a search (ms)': 100,
      'search for one row (ms)': 100,
      'search emptied (ms)': 100,
      'customer opened (ms)': 400,
      'back in the list (ms)': 300,
    });
  }
} finally {
  await stop();
}

/** Runs in the page: each step from its tap or key until its result is painted. */
async function timeSteps(): Promise<Record<string, number>> {
  const $ = (selector: string) => document.querySelector<HTMLInputElement>(selector);
  const until = async (isThere: () => unknown) => {
    const limit = performance.now() + 30_000;
    while (!isThere()) {
      if (performance.now() > limit)
        throw new Error(`Waited in vain at ${location.hash} for ${String(isThere)}`);
      await new Promise(requestAnimationFrame);
    }
  };
  const timed = async (act: () => unknown, isThere: () => unknown) => {
    const start = performance.now();
    await act();
    await until(isThere);
    await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
    const time = performance.now() - start;
    await new Promise((rested) => setTimeout(rested, 1000));
    return time;
  };

  const firstRow = () => $('[role=option]')?.textContent.trim() ?? '';
  const dropDown = () => $('sv-customer-select [aria-haspopup]');
  const openList = async () => {
    location.hash = '/member/customers';
    await until(dropDown);
    dropDown()!.click();
  };
  const search = (text: string) => () => {
    $('[role=combobox]')!.value = text;
    $('[role=combobox]')!.dispatchEvent(new Event('input'));
  };
  const tap = (selector: string) => () => $(selector)!.click();

  const times: Record<string, number> = {};
  times['first visit (ms)'] = await timed(openList, firstRow);
  await timed(tap('.cdk-overlay-backdrop'), () => !firstRow());
  times['tap on the drop-down (ms)'] = await timed(openList, firstRow);
  times['first letter of a search (ms)'] = await timed(search('w'), () => !firstRow().includes('Credit'));
  times['search for one row (ms)'] = await timed(search('9999'), () => firstRow().endsWith('9999'));
  times['search emptied (ms)'] = await timed(search(''), () => !firstRow().endsWith('9999'));
  times['customer opened (ms)'] = await timed(tap('[role=option]'), () => $('sv-record-form'));
  times['back in the list (ms)'] = await timed(openList, firstRow);
  return times;
}
