/**
 * Cached answers (`synced` 1) and requests that wait for the next sync (`synced` 0) share one table. The order
 * of `id` is the order of the queue. `requestKey` lets the server recognise a change that it has already taken;
 * `refusal` holds its words when it will never take it, and `told` whether the user knows.
 */
export const requestsSchema = [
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
