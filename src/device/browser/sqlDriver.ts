/*
 * Runs SQL in a worker and presents it as a driver whose methods are messages to that worker. The
 * open request goes first, and the driver is handed out only after it succeeds. Each request
 * carries a number, and its reply settles the promise waiting under that number, so several may be
 * under way at once.
 */
import { DatabaseInUse } from '../sql/databaseInUse';
import type { SqlAnswer, SqlDriver, SqlValue } from '../sql/types';
import type { SqlReply, SqlRequest } from './sqlMessages';

/**
 * Inferring R makes the Omit apply to each kind of request in turn; on the whole union it would
 * keep only the keys they share.
 */
type Ask = SqlRequest extends infer R ? (R extends { id: number } ? Omit<R, 'id'> : never) : never;

/** SQLite in a worker, so that no statement holds up the page. */
export async function openBrowserSql(name: string): Promise<SqlDriver> {
  const worker = new Worker(new URL('./sqlWorker', import.meta.url), { type: 'module' });
  const ask = askWorker(worker);
  const wasm = new URL('sqlite/sqlite3.wasm', document.baseURI).href;
  try {
    const { persistent } = (await ask({ open: name, wasm })) as { persistent: boolean };
    const run = (sql: string, params: readonly SqlValue[]) => ask({ sql, params }) as Promise<SqlAnswer>;
    return {
      persistent,
      run,
      begin: async () => void (await run('BEGIN IMMEDIATE', [])),
      commit: async () => void (await run('COMMIT', [])),
      rollback: async () => void (await run('ROLLBACK', [])),
      close: async () => {
        // Waits for the answer, since ending the worker at once could cut off the closing.
        await ask({ close: true });
        worker.terminate();
      },
    };
  } catch (error) {
    // No driver reaches the caller, so nobody else could end this worker.
    worker.terminate();
    throw error;
  }
}

/** Pairs each reply of the worker with its request. */
function askWorker(worker: Worker): (request: Ask) => Promise<unknown> {
  const waiting = new Map<number, { resolve(value: unknown): void; reject(error: Error): void }>();
  let lastId = 0;

  worker.addEventListener('message', ({ data }: MessageEvent<SqlReply>) => {
    const request = waiting.get(data.id);
    waiting.delete(data.id);
    // The reply carries only text and a flag, so the error's class is made anew here for callers
    // that test for it.
    if ('error' in data) request?.reject(data.isInUse ? new DatabaseInUse() : new Error(data.error));
    else request?.resolve(data.result);
  });
  // A worker that could not even start answers nothing.
  worker.addEventListener('error', (event) => {
    for (const { reject } of waiting.values()) reject(new Error(`The database stopped: ${event.message}`));
    waiting.clear();
  });

  return (request) =>
    new Promise((resolve, reject) => {
      const id = ++lastId;
      waiting.set(id, { resolve, reject });
      worker.postMessage({ id, ...request });
    });
}
