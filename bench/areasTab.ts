// How long a bid of 40 areas and 400 rooms takes to show its Areas tab. README.md says what the figures mean.
import { openBid } from '../e2e/bids/support/demoBids.ts';
import { printConditions, startBench } from './startBench.ts';
import { summary } from './summary.ts';

const runs = Number(process.env['RUNS'] ?? 7);

const { page, phone, throttle, stop } = await startBench({ manyRows: 100 });
try {
  await phone.signIn();
  await openBid(phone, { trade: 'Janitorial', id: '9000' });
  await throttle();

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
  printConditions();
  console.log(`Milliseconds, median (range) of ${runs} runs`);
  console.table(Object.fromEntries(Object.entries(times).map(([visit, all]) => [visit, summary(all)])));
} finally {
  await stop();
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
