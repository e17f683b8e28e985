// How long a price worksheet of 40 lines takes to calculate and to paint. README.md says what the figures mean.
import { expect } from '../e2e/support/app.ts';
import { demoBids, openBid } from '../e2e/bids/support/demoBids.ts';
import { report } from './support/figures.ts';
import { runs, slowDown, startBench } from './support/startBench.ts';

declare global {
  /** When the worksheet's own wait was last over. */
  var waitEnded: number;
}

const lineCount = 40;
const { id: report_id } = demoBids.moving;

// By a variable: this folder's compiler doesn't know the import paths of the app.
const rules = '../src/Member/Bids/Bid/Price/Moving/movingPrice.ts';
const { movingPrice } = (await import(rules)) as { movingPrice: (line: object, context: object) => void };

const { server, page, phone, throttle, stop } = await startBench();
try {
  const client = server.client();
  await client.signIn('master');
  const ask = async (action: string, body: object) =>
    (await client.api(`/Moving/Report_Layout/${action}`, { report_id, ...body })).data as { id: string }[];
  const { length } = await ask('getLayouts', {});
  for (let at = length; at < lineCount; at++) await ask('addLayoutToReport', { layout_id: '5' });
  const layouts = (await ask('getLayouts', {})).map((layout, at) => ({ ...layout, sqft: 600 + at * 25 }));
  await ask('updateLayouts', { layouts });

  await page.addInitScript(noteEndOfWait);
  await phone.signIn();
  await openBid(phone, demoBids.moving, 'price.moving');
  await expect(page.locator('sv-worksheet-line')).toHaveCount(lineCount);
  await throttle();
  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    // Changes the last price, which is in view.
    await page.getByRole('checkbox', { name: 'Stove' }).last().click();
    results.push({
      // Node isn't slowed down.
      'calculated (ms)': slowDown * timeArithmetic(layouts),
      'painted (ms)': await page.locator('sv-worksheet-line').last().evaluate(timePass),
    });
  }

  report(`price of ${lineCount} lines`, results, { 'calculated (ms)': 1, 'painted (ms)': 50 });
} finally {
  await stop();
}

function timeArithmetic(layouts: { id: string; sqft: number }[]): number {
  const context = { wage: 14, isMetric: false, unitsKey: '2', buildingPercent: 5 };
  const start = performance.now();
  for (const row of layouts) movingPrice({ row, squareFeet: row.sqft }, context);
  return performance.now() - start;
}

/** Runs in the page before the app, which waits 2.5 seconds at each calculation. */
function noteEndOfWait() {
  const start = window.setTimeout.bind(window) as (run: () => void, delay?: number) => number;
  const noted = (run: () => void, delay?: number) =>
    start(() => {
      if (delay === 2500) globalThis.waitEnded = performance.now();
      run();
    }, delay);
  window.setTimeout = noted as typeof window.setTimeout;
}

/** Runs in the page: from the end of the wait until the frame with the new price has been painted. */
async function timePass(line: Element): Promise<number> {
  const price = line.querySelector('.prices output')!;
  const isPriced = new Promise((priced) =>
    new MutationObserver(priced).observe(price, { characterData: true, subtree: true }),
  );
  [...line.querySelectorAll('button')].at(-1)!.click();
  await isPriced;
  await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
  return performance.now() - globalThis.waitEnded;
}
