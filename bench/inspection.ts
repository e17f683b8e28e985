// How an inspection of 30 areas and 3,000 rated items opens without a signal, and how fast a level is chosen.
// README.md says what the figures mean.
import { expect } from '../e2e/support/app.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const { page, phone, throttle, stop } = await startBench({ manyRows: 100 });
try {
  await phone.signIn();
  // The phone has only the inspections that were opened with a signal.
  await page.evaluate(openAreas);
  // Thirty rows show that the inspection has arrived. Only then, and once the requests have ended,
  // is the page slowed down.
  await expect(page.locator('sv-rated-row')).toHaveCount(30, { timeout: 60_000 });
  await phone.untilIdle();
  await throttle();

  const results: Record<string, number>[] = [];
  while (results.length < runs) {
    // Each run in a freshly started app, which starts with a signal: see tickets.ts.
    await page.evaluate(() => (location.hash = '/member/home'));
    // The reload waits until the home screen is there, so the app restarts on it and not in the
    // inspection.
    await page.locator('sv-home').waitFor();
    await phone.findSignal();
    await page.reload();
    await page.locator('sv-home').waitFor();
    // The signal goes only after the app has started. It comes back at the top of the next run,
    // before the reload.
    await phone.loseSignal();
    await page.waitForTimeout(3000);
    results.push(await page.evaluate(measure));
  }
  report('3,000 rated items offline', results, {
    'inspection opened (ms)': 1000,
    'area opened (ms)': 1000,
    'inspect opened (ms)': 1000,
    'tap on a level, slowest of 10 (ms)': 50,
    'inspect of the server saved, 10 levels changed (ms)': 200,
    'the same saved, 10 levels changed (ms)': 200,
  });
} finally {
  await stop();
}

/** Runs in the page. */
function openAreas(): void {
  // The id is stored before the hash changes, so it is there when the screen opens. measure
  // repeats both lines, since a function sent to the page can't call another one of this module.
  sessionStorage.setItem('tab inspViewAttachId', '9000');
  location.hash = '/member/inspections/detail/areas';
}

/** Runs in the page. */
async function measure(): Promise<Record<string, number>> {
  // The steps build on each other: inspection, area, inspect, ten levels, save, a new inspect,
  // save. Each starts on the screen where the one before it ended, so their order can't be
  // changed.
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
  const frame = () => new Promise<number>(requestAnimationFrame);
  const timed = async (act: () => unknown, isDone: () => boolean) => {
    const start = performance.now();
    act();
    // The condition is tested before the first frame is awaited, so a result that is there at once
    // costs only the painting.
    while (!isDone()) if ((await frame()) > start + 30_000) throw new Error('Waited in vain');
    await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
    const time = performance.now() - start;
    await new Promise((rested) => setTimeout(rested, 1000));
    return time;
  };
  const open = () => {
    sessionStorage.setItem('tab inspViewAttachId', '9000');
    location.hash = '/member/inspections/detail/areas';
  };
  const rows = () => all('sv-rated-row button');
  const opened = await timed(open, () => rows().length === 30);
  // Areas and the rows inside one match the same selector, so their number tells the screens
  // apart. 30 is still the list of areas, 0 is a screen not yet filled, and 10 to 29 is an open
  // area.
  const area = await timed(
    () => rows()[0].click(),
    () => rows().length >= 10 && rows().length < 30,
  );
  const inspect = await timed(
    () => rows()[0].click(),
    () => all('sv-item-card').length === 10,
  );
  /** Save, or Add. */
  const tapHeader = () => all('header .right button').at(-1)!.click();
  // Asked anew at each use, because the second inspect has radio buttons of its own.
  const levels = () => all('input[type=radio]') as HTMLInputElement[];
  const taps: number[] = [];
  for (let item = 0; item < 10; item++) {
    const start = performance.now();
    // Counts on five levels to an item and takes the fourth of each: 3, 8, 13 and so on up to 48.
    // Every tap therefore lands on another item.
    levels()[item * 5 + 3].click();
    await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)));
    taps.push(performance.now() - start);
    await new Promise((rested) => setTimeout(rested, 200));
  }
  // Back in the list, which shows the score at once.
  const save = () => timed(tapHeader, () => !all('sv-item-card').length);
  // The inspect opened above is saved first. That leads back to the list, where the same place in
  // the header holds the button that adds one.
  const saved = await save();
  const created = await timed(tapHeader, () => all('sv-item-card').length === 10);
  // These taps are not timed. The second of rest after them keeps their work out of the save that
  // follows.
  for (let item = 0; item < 10; item++) levels()[item * 5 + 3].click();
  await new Promise((rested) => setTimeout(rested, 1000));
  const newSaved = await save();
  return {
    'inspection opened (ms)': opened,
    'area opened (ms)': area,
    'inspect opened (ms)': inspect,
    'tap on a level, slowest of 10 (ms)': Math.max(...taps),
    'inspect of the server saved, 10 levels changed (ms)': saved,
    'inspect made offline (ms)': created,
    'the same saved, 10 levels changed (ms)': newSaved,
  };
}
