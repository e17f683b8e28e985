import type { Sql } from '@/device/localSql';

/**
 * Cached answers (`synced` 1) and requests that wait for the next sync (`synced` 0) share one table. The order
 * of `id` is the order of the queue. `requestKey` lets the server recognise a change that it has already taken;
 * `refusal` holds its words when it will never take it, and `told` whether the user knows.
 */
const requests = [
  `CREATE TABLE IF NOT EXISTS Requests (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP,
    userAccessId TEXT NOT NULL,
    type TEXT,
    url TEXT NOT NULL,
    query TEXT,
    params TEXT,
    response TEXT,
    synced INTEGER NOT NULL DEFAULT 0,
    requestKey TEXT,
    refusal TEXT,
    told INTEGER NOT NULL DEFAULT 0
  )`,
  `CREATE UNIQUE INDEX IF NOT EXISTS RequestsAnswer
    ON Requests (userAccessId, url, ifnull(params, '')) WHERE synced = 1`,
  `CREATE INDEX IF NOT EXISTS RequestsQueue ON Requests (userAccessId, id) WHERE synced = 0`,
];

/**
 * The steps from an empty file to today's tables. A file's version is the number of steps it has had, so a step
 * that has shipped is never changed: add one at the end. The first also meets files from before there were versions.
 */
export const schemaSteps: readonly (readonly string[])[] = [requests];

/** Call it in a transaction, so that a file has either all of a new version or nothing of it. */
export async function migrate(sql: Sql, steps = schemaSteps): Promise<void> {
  const { rows } = await sql.execute<{ user_version: number }>('PRAGMA user_version');
  const due = steps.slice(rows[0].user_version);
  if (!due.length) return;
  for (const statement of due.flat()) await sql.execute(statement);
  await sql.execute(`PRAGMA user_version = ${steps.length}`);
}
