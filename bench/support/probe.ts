export type SqlValue = string | number | null;

/** What the bench sees of the running app. */
export interface Probe {
  /** Runs a statement in the app's own database worker. */
  sql(sql: string, params?: SqlValue[]): Promise<{ rows: Record<string, SqlValue>[] }>;
  /** The last statement with which the app looked up a cached answer. */
  lookUp?: { sql: string; params: SqlValue[] };
  /** How long each task of more than 50 ms took, and when it began. */
  longTasks: { at: number; ms: number }[];
}

declare global {
  var probe: Probe;
}

/** Runs in the page before the app, so that the app needs no door for the bench. */
export function installProbe(): void {
  const post = Worker.prototype.postMessage;
  const workers: Worker[] = [];
  // The app counts its messages upwards, and ignores replies to others.
  let lastId = 0;

  Worker.prototype.postMessage = function (this: Worker, message: { sql?: string; params: SqlValue[] }) {
    workers[0] = this;
    const { sql, params } = message;
    if (sql?.startsWith('SELECT response')) probe.lookUp = { sql, params };
    post.call(this, message);
  };

  globalThis.probe = {
    longTasks: [],
    sql: (sql, params = []) =>
      new Promise((resolve, reject) => {
        const id = --lastId;
        const heard = new AbortController();
        workers[0].addEventListener(
          'message',
          ({ data }) => {
            if (data.id !== id) return;
            heard.abort();
            if (data.error) reject(new Error(data.error));
            else resolve(data.result);
          },
          { signal: heard.signal },
        );
        post.call(workers[0], { id, sql, params });
      }),
  };

  new PerformanceObserver((tasks) => {
    for (const { startTime, duration } of tasks.getEntries())
      probe.longTasks.push({ at: startTime, ms: duration });
  }).observe({ type: 'longtask' });
}
