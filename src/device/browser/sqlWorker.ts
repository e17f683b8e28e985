import sqlite3InitModule, {
  type Database,
  type SAHPoolUtil,
  type Sqlite3Static,
} from '@sqlite.org/sqlite-wasm';
import { DatabaseInUse } from '../sql/databaseInUse';
import type { SqlAnswer, SqlValue } from '../sql/types';
import type { SqlReply, SqlRequest } from './sqlMessages';

/** How long a reload waits for the page before it to let go of the files. */
const patience = 5000;

let database: Database;
let pool: SAHPoolUtil | undefined;

/** Holds the files of the pool, which only one page at a time may open. It ends with the worker. */
function holdAlone(name: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const held = () => {
      resolve();
      return new Promise<never>(() => undefined);
    };
    navigator.locks
      .request(`sql ${name}`, { signal: AbortSignal.timeout(patience) }, held)
      .catch(() => reject(new DatabaseInUse()));
  });
}

async function open(name: string, wasm: string): Promise<{ persistent: boolean }> {
  // The published type leaves out the settings that the function takes.
  const start = sqlite3InitModule as (settings: { locateFile(): string }) => Promise<Sqlite3Static>;
  const sqlite3 = await start({ locateFile: () => wasm });
  const lasting = await openLasting(sqlite3, name);
  database = lasting ?? new sqlite3.oo1.DB(':memory:');
  // Exclusive locking first: without it, write-ahead logging needs memory shared between pages.
  database.exec('pragma locking_mode=exclusive; pragma journal_mode=wal; pragma synchronous=full');
  database.exec('pragma secure_delete=on');
  return { persistent: lasting !== null };
}

/** Null where the browser keeps no files, as in some private windows. */
async function openLasting(sqlite3: Sqlite3Static, name: string): Promise<Database | null> {
  const canKeepFiles = await navigator.storage?.getDirectory?.().then(
    () => true,
    () => false,
  );
  if (!canKeepFiles) return null;
  await holdAlone(name);
  pool = await sqlite3.installOpfsSAHPoolVfs({ name: `pool-${name}` });
  return new pool.OpfsSAHPoolDb(`/${name}`);
}

function run(sql: string, params: readonly SqlValue[]): SqlAnswer {
  const before = Number(database.changes(true));
  const rows = database.exec({
    sql,
    bind: params.length ? [...params] : undefined,
    rowMode: 'object',
    returnValue: 'resultRows',
  }) as SqlAnswer['rows'];
  const rowsAffected = Number(database.changes(true)) - before;
  return { rows, rowsAffected, lastRowId: Number(database.selectValue('select last_insert_rowid()')) };
}

async function answer(request: SqlRequest): Promise<SqlAnswer | { persistent: boolean }> {
  if ('open' in request) return open(request.open, request.wasm);
  if ('sql' in request) return run(request.sql, request.params);
  database.close();
  // Releases the files now; at the worker's end the lock could go before them.
  pool?.pauseVfs();
  return { persistent: true };
}

const reply = (message: SqlReply) => postMessage(message);

addEventListener('message', ({ data }: MessageEvent<SqlRequest>) => {
  answer(data).then(
    (result) => reply({ id: data.id, result }),
    (error: unknown) =>
      reply({
        id: data.id,
        error: error instanceof Error ? error.message : String(error),
        isInUse: error instanceof DatabaseInUse,
      }),
  );
});
