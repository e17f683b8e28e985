// How long a tap on a pane counter takes until it is painted. README.md says what the figures mean.
import { expect } from '../e2e/support/app.ts';
import { demoBids, openBid } from '../e2e/bids/support/demoBids.ts';
import { report } from './support/figures.ts';
import { startBench } from './support/startBench.ts';

/**
 * Taps the first plus button of a bid's pane form, first online and then offline, and hands both
 * lists of times to the report next to a common goal. Before that it waits until the server has
 * stored the sum of both rounds, so lost taps make the run fail instead of yielding figures.
 */
const taps = Number(process.env['TAPS'] ?? 20);

const { server, page, phone, throttle, stop } = await startBench();
try {
  await phone.signIn();
  await openBid(phone, demoBids.window, 'panesForm');
  const plus = page.getByRole('button', { name: 'More: Panes' }).first();
  // Read before the first tap: from 2 panes, two rounds of 20 taps lead to 42.
  const expected = String(Number(await page.locator('output').first().textContent()) + 2 * taps);
  const tools = await throttle();

  const timeTaps = async () => {
    const times: { 'until painted (ms)': number }[] = [];
    while (times.length < taps) {
      await page.waitForTimeout(300);
      await expect(plus).toBeEnabled({ timeout: 30_000 });
      // Playwright sends the function's source to the page, so timeTap can use nothing from this
      // module.
      times.push({ 'until painted (ms)': await plus.evaluate(timeTap) });
    }
    await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
    return times;
  };
  const online = await timeTaps();
  await phone.loseSignal();
  const offline = await timeTaps();
  await phone.findSignal();

  const client = server.client();
  await client.signIn('master');
  const stored = async () => {
    const path = '/Window/Report_Floor_Servicetype/getFloorServiceTypesForBid';
    return (await client.api(path, { reportId: demoBids.window.id })).data[0].panes as string;
  };
  await expect.poll(stored, { timeout: 60_000 }).toBe(expected);

  // The key has to match the one in the rows of timeTaps.
  const goal = { 'until painted (ms)': 50 };
  report('tap on a pane counter, online', online, goal);
  report('tap on a pane counter, offline', offline, goal);
} finally {
  await stop();
}

/** Runs in the page: from the click until the frame with the new count has been painted. */
async function timeTap(plus: HTMLElement): Promise<number> {
  const count = plus.previousElementSibling!;
  const before = count.textContent;
  const start = performance.now();
  plus.click();
  do {
    // Ends the loop if the tap has no effect; otherwise it would ask for frames forever.
    if (performance.now() > start + 10_000) throw new Error('The count never changed');
    await new Promise(requestAnimationFrame);
  } while (count.textContent === before);
  // A timeout set in a frame callback runs as a task of its own, after that frame's work.
  await new Promise((painted) => setTimeout(painted));
  return performance.now() - start;
}
