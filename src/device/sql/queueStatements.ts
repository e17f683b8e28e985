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
    execute: (sql, params = []) => inTurn(() => execute(driver, sql, params)),
    transaction: (work) => inTurn(() => runTransaction(driver, work)),
    close: () => inTurn(() => driver.close()),
  };
}

async function execute<Row>(
  driver: SqlDriver,
  sql: string,
  params: readonly SqlValue[],
): Promise<SqlResult<Row>> {
  const { rows, rowsAffected, lastRowId } = await driver.run(sql, params);
  const inserted = rowsAffected > 0 && /^\s*(insert|replace)\b/i.test(sql);
  return { rows: rows as Row[], rowsAffected, insertId: inserted ? lastRowId : 0 };
}

async function runTransaction<T>(driver: SqlDriver, work: (sql: Sql) => Promise<T>): Promise<T> {
  let open = true;
  const sql: Sql = {
    execute: (text, params = []) =>
      // A statement that the work did not wait for would otherwise run on its own.
      open ? execute(driver, text, params) : Promise.reject(new Error(`The transaction has ended: ${text}`)),
  };
  await driver.begin();
  try {
    const result = await work(sql);
    open = false;
    await driver.commit();
    return result;
  } catch (error) {
    open = false;
    // Why the work failed matters more than a rollback that finds nothing left to undo.
    await driver.rollback().catch(() => undefined);
    throw error;
  }
}
