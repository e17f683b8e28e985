/** In milliseconds. The page answers a tap after one slice at the latest. */
const slice = 16;

declare const scheduler: { yield?: () => Promise<void> } | undefined;

const browserTurn = () =>
  (typeof scheduler === 'undefined' ? undefined : scheduler.yield?.()) ??
  new Promise<void>((resolve) => setTimeout(resolve));

/** Runs long work on the page's one thread and lets the browser answer taps and paint in between. */
export async function runInSlices<T>(
  work: Iterable<T>,
  onPause: (value: T) => void,
  isWanted: () => boolean,
): Promise<void> {
  let end = performance.now() + slice;
  for (const value of work) {
    if (performance.now() < end) continue;
    onPause(value);
    await browserTurn();
    if (!isWanted()) return;
    end = performance.now() + slice;
  }
}
