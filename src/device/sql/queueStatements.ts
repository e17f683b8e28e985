import type { Sql, SqlDatabase, SqlDriver, SqlResult, SqlValue } from './types';

/**
 * One connection serves the whole app, and SQLite refuses a second BEGIN on it. So every statement and every
 * transaction waits for the one before it.
 */
export function queueStatements(driver: SqlDriver): SqlDatabase {
  let last: Promise<unknown> = Promise.resolve();
  const inTurn = <T>(task: () => Promise<T>): Promise<T> => {
    const result = last.then(task);
    last = result.catch(() => undefined);
    return result;
  };

  return {
    persistent: driver.persistent,
    execute: <Row>(sql: string, params: readonly SqlValue[] = []) =>
      inTurn(() => driver.run(sql, params)) as Promise<SqlResult<Row>>,
    transaction: (work) => inTurn(() => runTransaction(driver, work)),
    close: () => inTurn(() => driver.close()),
  };
}

async function runTransaction<T>(driver: SqlDriver, work: (sql: Sql) => Promise<T>): Promise<T> {
  let open = true;
  // A statement that the work did not wait for would run outside the transaction.
  const sql: Sql = {
    execute: <Row>(text: string, params: readonly SqlValue[] = []) => {
      if (!open) return Promise.reject(new Error(`The transaction has ended: ${text}`));
      return driver.run(text, params) as Promise<SqlResult<Row>>;
    },
  };
  await driver.begin();
  try {
    const result = await work(sql);
    open = false;
    await driver.commit();
    return result;
  } catch (error) {
    open = false;
    // The reason for the failure matters more than a rollback that finds nothing left to undo.
    await driver.rollback().catch(() => undefined);
    throw error;
  }
}
