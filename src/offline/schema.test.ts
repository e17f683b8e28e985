import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { migrate, schemaSteps } from './schema';
import { FakeServer, setSignal, startApp } from './testing/fakePhone';

/** As phones had it before the database had a version. Never bring this up to date. */
const firstShape = `CREATE TABLE Requests (
  id INTEGER PRIMARY KEY AUTOINCREMENT, timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP,
  userAccessId TEXT NOT NULL, type TEXT, url TEXT NOT NULL, query TEXT, params TEXT, response TEXT,
  synced INTEGER NOT NULL DEFAULT 0, requestKey TEXT, refusal TEXT, told INTEGER NOT NULL DEFAULT 0)`;

it('sends the rows that wait in a file from before there were versions', async () => {
  const sql = openTestSql();
  await sql.execute(firstShape);
  for (const n of [1, 2]) {
    await sql.execute(
      `INSERT INTO Requests (userAccessId, type, url, params, requestKey) VALUES ('7', 'SAVE', ?, ?, ?)`,
      [`${api}/Janitorial/Customer/12`, `{"n":${n}}`, `key ${n}`],
    );
  }
  const server = new FakeServer();
  const { replay } = startApp(sql, server);
  setSignal(server, true);
  await replay.syncRequests();
  expect(server.made).toEqual(['{"n":1}', '{"n":2}']);
  expect((await sql.execute('PRAGMA user_version')).rows).toEqual([{ user_version: schemaSteps.length }]);
});

it('runs each step once, and leaves the file as it was when one fails', async () => {
  const sql = openTestSql();
  const upTo = (...steps: string[][]) => sql.transaction((inside) => migrate(inside, steps));
  const [first, second] = [['CREATE TABLE A (a)'], ['ALTER TABLE A ADD b']];
  await upTo(first);
  await expect(upTo(first, second, ['no SQL'])).rejects.toThrow();
  await upTo(first, second);
  await upTo(first, second);
  const { rows } = await sql.execute(`SELECT name FROM pragma_table_info('A')`);
  expect(rows).toEqual([{ name: 'a' }, { name: 'b' }]);
});
