// Whether visiting all screens again and again needs more and more memory. README.md says what the figures mean.
import { expect } from '../e2e/support/app.ts';
import type { Row } from '../e2e/tour/row.ts';
import { rows } from '../e2e/tour/rows.ts';
import { inTurn, open } from '../e2e/tour/steps.ts';
import { report } from './support/figures.ts';
import { objectsInMemory } from './support/objectsInMemory.ts';
import { startBench } from './support/startBench.ts';

declare global {
  /** Gone when something has loaded the app anew, which frees everything. */
  var isFirstApp: boolean | undefined;
}

const rounds = Number(process.env['ROUNDS'] ?? 5);

const { page, phone, stop } = await startBench({
  serviceWorkers: 'block',
  timezoneId: 'America/Los_Angeles',
});
try {
  await phone.signIn();
  page.setDefaultTimeout(10_000);
  const tools = await page.context().newCDPSession(page);
  const markApp = () => page.evaluate(() => (globalThis.isFirstApp = true));
  const isFirstApp = () => page.evaluate(() => globalThis.isFirstApp);

  const stored = await page.evaluate(() => ({ ...localStorage }));
  const visit = async ({ state, steps = [open(state)], shows }: Row) => {
    // A screen that is open already would stay as it is, with the record of the row before.
    await goHome();
    // What the screen before it has left there, such as an open record, would lead elsewhere.
    await page.evaluate((stored) => {
      sessionStorage.clear();
      localStorage.clear();
      Object.assign(localStorage, stored);
    }, stored);
    await inTurn(...steps)(phone);
    await expect(page.getByText(shows).filter({ visible: true }).first()).toBeVisible({ timeout: 10_000 });
  };
  // The first round finds out which rows lead to their screen without loading the app anew.
  const states = new Set<string>();
  const screens: Row[] = [];
  for (const row of rows.filter(({ user }) => user === 'master')) {
    if (states.has(row.state)) continue;
    await markApp();
    const isThere = await visit(row).then(
      () => true,
      () => false,
    );
    if (isThere && (await isFirstApp())) {
      screens.push(row);
      states.add(row.state);
    } else await goHome();
  }

  const weigh = async () => {
    await goHome();
    await phone.untilIdle();
    const objects = (await objectsInMemory(tools)) / 1e6;
    const { nodes, jsEventListeners } = await tools.send('Memory.getDOMCounters');
    return { objects, nodes, listeners: jsEventListeners };
  };
  await markApp();
  const weights: Awaited<ReturnType<typeof weigh>>[] = [];
  while (weights.length < rounds) {
    for (const row of screens) await visit(row).catch(() => console.log(`${row.name} didn't open`));
    weights.push(await weigh());
    console.log(weights.at(-1));
  }
  if (!(await isFirstApp())) throw new Error('The app was loaded anew meanwhile');

  const [first, last] = [weights[0], weights.at(-1)!];
  report(
    `${screens.length} screens visited ${rounds} times`,
    [
      {
        'objects grown since the first time (MB)': last.objects - first.objects,
        'nodes more than after the first time': last.nodes - first.nodes,
        'event listeners more': last.listeners - first.listeners,
      },
    ],
    { 'objects grown since the first time (MB)': 0.2 },
  );
} finally {
  await stop();
}

/** With a question open, the first try only closes that, as the browser's back button does. */
async function goHome(): Promise<void> {
  await expect(async () => {
    await page.goto(`${phone.address}#/member/home`);
    await page.locator('sv-home').waitFor({ timeout: 2000 });
  }).toPass({ timeout: 30_000 });
}
