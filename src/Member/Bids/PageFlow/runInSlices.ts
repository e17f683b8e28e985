/** In milliseconds. The page answers a tap after one slice at the latest. */
const slice = 16;

/** A message, since nested timers wait four milliseconds each, and `scheduler.yield` would hold the timers back. */
const browserTurn = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });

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
