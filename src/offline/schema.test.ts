import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import type { LocalRow } from './localRows';
import { editsToSend } from './rowEdits';
import { migrate, schemaSteps } from './schema';
import { FakeServer, sendQueue, setSignal, startApp, untold } from './testing/fakePhone';

/** As phones had it before the database had a version. Never bring this up to date. */
const firstShape = `CREATE TABLE Requests (
  id INTEGER PRIMARY KEY AUTOINCREMENT, timestamp TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP,
  userAccessId TEXT NOT NULL, type TEXT, url TEXT NOT NULL, query TEXT, params TEXT, response TEXT,
  synced INTEGER NOT NULL DEFAULT 0, requestKey TEXT, refusal TEXT, told INTEGER NOT NULL DEFAULT 0)`;

it('sends the rows of a file from before there were versions, the refused ones too, each with its id', async () => {
  const sql = openTestSql();
  await sql.execute(firstShape);
  const rows: [string, string, string | null, number][] = [
    ['Customer/11', '{"n":1}', 'No', 1],
    ['Customer/12', '{"id":"12","n":2}', 'No', 0],
    ['Report/13', '{"n":3}', null, 0],
    ['Report/setWage', '{"n":4}', null, 0],
  ];
  for (const [path, body, refusal, told] of rows) {
    await sql.execute(
      `INSERT INTO Requests (userAccessId, type, url, params, requestKey, refusal, told)
        VALUES ('7', 'SAVE', ?, ?, ?, ?, ?)`,
      [`${api}/Janitorial/${path}`, body, `key ${path}`, refusal, told],
    );
  }
  const server = new FakeServer();
  startApp(sql, server);
  setSignal(server, true);
  server.trouble = (n) => (n < 2 ? 422 : undefined);
  await sendQueue();
  expect(await untold()).toHaveLength(1);
  await sendQueue();
  expect(server.made).toEqual([
    '{"n":3,"reportid":"13"}',
    '{"n":4}',
    '{"n":1,"id":"11"}',
    '{"id":"12","n":2}',
  ]);
  expect((await sql.execute('PRAGMA user_version')).rows).toEqual([{ user_version: schemaSteps.length }]);
});

it('sends what an earlier version has noted of changed tickets, each edit under its key', async () => {
  const sql = openTestSql();
  const before = schemaSteps.findIndex((step) => step.some((line) => line.startsWith('ALTER TABLE Tickets')));
  await sql.transaction((inside) => migrate(inside, schemaSteps.slice(0, before)));
  const data = {
    name: 'Spill',
    status: 'Open',
    hours: 2,
    changedFields: ['status', 'hours'],
    changeKeys: { hours: 'h' },
  };
  await sql.execute(
    `INSERT INTO Tickets (ownerAccessId, requestKey, serverId, revision, data) VALUES ('7', 'k', '5', 3, ?)`,
    [JSON.stringify(data)],
  );
  await sql.transaction((inside) => migrate(inside));
  const [row] = (await sql.execute<LocalRow>('SELECT * FROM Tickets')).rows;
  const table = { name: 'Tickets', id: 'id', columns: ['data'], record: 'data' };
  expect(editsToSend(table, row)).toEqual([
    { key: 'k.3', changes: { status: 'Open' } },
    { key: 'h', changes: { hours: 2 } },
  ]);
  expect(JSON.parse(String(row['data']))).toEqual({ name: 'Spill', status: 'Open', hours: 2 });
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
