import type { SqlAnswer, SqlValue } from '../sql/types';

/** What the page asks of the worker that holds the database. The first request must be `open`. */
export type SqlRequest = { id: number } & (
  { open: string; wasm: string } | { sql: string; params: readonly SqlValue[] } | { close: true }
);

export type SqlReply = { id: number } & (
  { result: SqlAnswer | { persistent: boolean } } | { error: string; isInUse: boolean }
);
