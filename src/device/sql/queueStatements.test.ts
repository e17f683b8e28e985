/*
 * Checks the promises a `SqlDatabase` makes about order, results and failure, against a fresh test
 * database for each case. Single statements and whole transactions share one queue, so the tests
 * start several without waiting and then read the table back in the order of its ids.
 */
import { openTestSql } from '../testing/openTestSql';
import type { SqlDatabase } from './types';

describe('queueStatements', () => {
  let database: SqlDatabase;

  beforeEach(async () => {
    database = openTestSql();
    await database.execute('create table note (id integer primary key autoincrement, text text unique)');
  });

  afterEach(() => database.close());

  const texts = async () =>
    (await database.execute<{ text: string }>('select text from note order by id')).rows.map(
      (row) => row.text,
    );
  const add = 'insert into note (text) values (?)';

  it('says what each statement did, and nothing about the one before it', async () => {
    // The table is new, so its first row gets the id 1.
    expect(await database.execute(add, ["O'Neil"])).toEqual({ rows: [], insertId: 1, rowsAffected: 1 });
    expect(await database.execute('update note set text = ? where id = 9', ['x'])).toMatchObject({
      rowsAffected: 0,
    });
    // The unique text is already there, so nothing is inserted. SQLite itself still remembers 1 as
    // the last inserted id; the result must give 0 instead.
    expect(await database.execute('insert or ignore into note (text) values (?)', ["O'Neil"])).toMatchObject({
      insertId: 0,
      rowsAffected: 0,
    });
    expect(await database.execute('select * from note')).toEqual({
      rows: [{ id: 1, text: "O'Neil" }],
      insertId: 0,
      rowsAffected: 0,
    });
  });

  it('runs transactions and single statements one after the other, in the order they were asked for', async () => {
    const slowly = (name: string) =>
      database.transaction(async (sql) => {
        await sql.execute(add, [`${name} 1`]);
        // The pause leaves the transaction open with nothing to do, which is when a statement from
        // outside could slip in between its two inserts.
        await new Promise((resolve) => setTimeout(resolve, 5));
        await sql.execute(add, [`${name} 2`]);
      });
    // All three are asked for before the first has finished, so "between" has to wait for "first
    // 2" and "second 1" for "between".
    await Promise.all([slowly('first'), database.execute(add, ['between']), slowly('second')]);
    expect(await texts()).toEqual(['first 1', 'first 2', 'between', 'second 1', 'second 2']);
  });

  it('undoes a failed transaction whole, gives its reason, and goes on with the next statement', async () => {
    const failing = database.transaction(async (sql) => {
      await sql.execute(add, ['a']);
      // The second "a" breaks the unique column, and the first must vanish with it.
      await sql.execute(add, ['a']);
    });
    // Asked for while the failing transaction is still under way, so it also shows that a failure
    // doesn't block the queue.
    const next = database.execute(add, ['b']);
    await expect(failing).rejects.toThrow(/UNIQUE/);
    await next;
    expect(await texts()).toEqual(['b']);
  });

  it('refuses a statement that comes after its transaction', async () => {
    let late: Promise<unknown> = Promise.resolve();
    await database.transaction(async (sql) => {
      // The callback doesn't wait for the timer, so the transaction ends first and the statement
      // comes too late.
      setTimeout(() => (late = sql.execute(add, ['late']).catch((error: Error) => error.message)));
    });
    // Gives the timer time to fire; until then `late` is still the promise it started with.
    await new Promise((resolve) => setTimeout(resolve, 5));
    expect(await late).toContain('has ended');
    expect(await texts()).toEqual([]);
  });
});
