// How fast a task is ticked in an area of 200, and how fast the ticks are saved without a signal.
// README.md says what the figures mean.
import { expect } from '../e2e/support/app.ts';
import { openChecklist } from '../e2e/checklists/support/openChecklist.ts';
import { report } from './support/figures.ts';
import { runs, startBench } from './support/startBench.ts';

const { page, phone, throttle, stop } = await startBench({ manyRows: 100 });
try {
  await phone.signIn();
  await openChecklist({ checklistId: '9000', ticketId: '704', allowRead: true, allowWrite: true })(phone);
  await expect(page.getByText('0 of 200').first()).toBeVisible();
  // What the page still has to fetch must arrive before the signal goes, as the rest of the bench
  // runs without one.
  await phone.untilIdle();
  await phone.loseSignal();
  await page.waitForTimeout(3000);
  await throttle();

  const results: Record<string, number>[] = [];
  // The runs follow each other without a reload. That works because measure ends where it begins,
  // in the list of areas.
  while (results.length < runs) results.push(await page.evaluate(measure));
  report('200 tasks offline', results, {
    'tap on a task, slowest of 10 (ms)': 50,
    '10 ticks saved (ms)': 200,
  });
} finally {
  await stop();
}

/** Runs in the page. */
async function measure(): Promise<Record<string, number>> {
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
  const frame = () => new Promise<number>(requestAnimationFrame);
  const painted = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  const rest = (time: number) => new Promise((rested) => setTimeout(rested, time));
  // Acts, looks once per frame whether the result is there, and adds the painting. The second of
  // rest comes after the clock is read, so that leftovers of one step don't slow the next.
  const timed = async (act: () => unknown, isDone: () => boolean) => {
    const start = performance.now();
    act();
    // A frame callback is given the frame's time on the clock of performance.now(), so it can be
    // held against the start.
    while (!isDone()) if ((await frame()) > start + 30_000) throw new Error('Waited in vain');
    await painted();
    const time = performance.now() - start;
    await rest(1000);
    return time;
  };
  // A function and not a list, because opening an area again may build new boxes.
  const boxes = () => all('sv-checklist-tasks input');
  const openArea = () =>
    timed(
      () => all('sv-checklist-areas .svRow')[0].click(),
      () => boxes().length === 200,
    );
  // Boxes that are gone are not enough: the areas must be back as well, so an empty screen in
  // between doesn't count as saved.
  const save = () =>
    timed(
      () => all('header .right button').at(-1)!.click(),
      () => !boxes().length && all('sv-checklist-areas .svRow').length > 0,
    );

  const opened = await openArea();
  const taps: number[] = [];
  for (let task = 0; task < 10; task++) {
    const start = performance.now();
    // Steps of 7 take ten different boxes, from 0 and 7 up to 63, instead of ten neighbours.
    boxes()[task * 7].click();
    await painted();
    taps.push(performance.now() - start);
    await rest(200);
  }
  const savedTen = await save();
  // The time of this second opening is dropped; it only brings the boxes back for the larger save.
  await openArea();
  // All boxes are clicked in one go, without a frame between them. The rest that follows keeps
  // their work out of the time of the save.
  for (const box of boxes()) box.click();
  await rest(2000);
  const savedAll = await save();
  return {
    'area opened (ms)': opened,
    'tap on a task, slowest of 10 (ms)': Math.max(...taps),
    '10 ticks saved (ms)': savedTen,
    '200 ticks saved (ms)': savedAll,
  };
}
