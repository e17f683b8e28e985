/*
 * Tests that databases left by earlier versions come through the schema steps with their unsent
 * work intact. The first three tests bring a fresh test database to an older state, by hand or by
 * running only the earlier steps, and put rows of that time in. The remaining steps then run
 * through `migrate`, called directly or at the start of the app, and the outcome is judged by what
 * the server receives or what reads return. The last test uses small steps of its own, so it
 * concerns `migrate` alone.
 */
import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { CachedLists } from './cachedLists';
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
  // The file still has version 0, so the start runs all steps on it. The first finds `Requests`
  // there and keeps its rows, thanks to IF NOT EXISTS.
  startApp(sql, server);
  setSignal(server, true);
  server.trouble = (n) => (n < 2 ? 422 : undefined);
  await sendQueue();
  // The refusal of Customer/11 was carried over as told, so only that of Customer/12 is still to
  // be shown.
  expect(await untold()).toHaveLength(1);
  await sendQueue();
  // The refused customers go in the second sync, after the reports. Ids come from the end of the
  // URL: 13 becomes `reportid`, 11 becomes `id`. Customer/12 keeps the id it had, and `setWage`
  // ends in no number, so its body stays as it was.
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
  // Stops just before the step that adds `edits`, while tickets still note their changes inside
  // `data`.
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
  // `hours` keeps the key noted for it, since it may have gone out under that. `status` had none,
  // so it gets request key and revision: k and 3 give k.3.
  expect(editsToSend(table, row)).toEqual([
    { key: 'k.3', changes: { status: 'Open' } },
    { key: 'h', changes: { hours: 2 } },
  ]);
  expect(JSON.parse(String(row['data']))).toEqual({ name: 'Spill', status: 'Open', hours: 2 });
});

/** A new photo doesn't tell its inspection, but a new name concerns all. */
@Injectable({ providedIn: 'root' })
class PhotoService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/InspectionInspectImage', ['id']);
  }

  /**
   * Applying a change appends its key, so the list read shows which changes were applied and in
   * what order.
   */
  readonly getImagesByInspectionId = inject(CachedLists).follow(
    this.read<{ inspectionId: string }, string[]>('getImagesByInspectionId'),
    { tables: [this.address], apply: (changes, { key }) => [...changes, key] },
  );
}

it('shows without a signal what an earlier version has noted, in its order and for the same answers', async () => {
  const sql = openTestSql();
  const before = schemaSteps.findIndex((step) => step.some((line) => line.includes('AnswerChanges')));
  await sql.transaction((inside) => migrate(inside, schemaSteps.slice(0, before)));
  const table = `${api}/Janitorial/InspectionInspectImage`;
  const ids = ['1', '2', '3', '4'];
  for (const inspectionId of ids)
    await sql.execute(
      `INSERT INTO Requests (synced, userAccessId, url, params, response) VALUES (1, '7', ?, ?, '[]')`,
      [`${table}/getImagesByInspectionId`, JSON.stringify({ inspectionId })],
    );
  // The second answer was under way when "a" and "b" were taken, the third came later, and the fifth is gone.
  const notes: [key: string, ...answers: number[]][] = [
    ['a', 1],
    ['b', 1],
    ['a', 2],
    ['b', 2],
    ['new', 1],
    ['c', 5, 1, 2, 3],
  ];
  for (const [key, ...answers] of notes)
    for (const answerId of answers) {
      // Notes of one write must give identical JSON, because the migration compares neighbouring
      // notes as text to find repeats.
      const change = {
        kind: key === 'new' ? 'create' : 'save',
        table,
        target: '',
        fields: {},
        key,
        saved: {},
      };
      await sql.execute('INSERT INTO TakenChanges (answerId, change) VALUES (?, ?)', [
        answerId,
        JSON.stringify(change),
      ]);
    }

  const server = new FakeServer();
  startApp(sql, server);
  setSignal(server, false);
  const { getImagesByInspectionId: read } = TestBed.inject(PhotoService);
  const shown = await Promise.all(ids.map((inspectionId) => read({ inspectionId })));
  // The notes get ids 1 to 9, and the writes keep the first of theirs: a 1, b 2, new 5, c 7.
  // Answers 1 and 2 start after 0, answer 3 after 6 and answer 4 after 7, so it shows nothing. The
  // create was noted for answer 1 alone and stays out of answer 2.
  expect(shown.map((changes) => changes.join(' '))).toEqual(['a b new c', 'a b c', 'c', '']);
});

it('runs each step once, and leaves the file as it was when one fails', async () => {
  const sql = openTestSql();
  const upTo = (...steps: string[][]) => sql.transaction((inside) => migrate(inside, steps));
  const [first, second] = [['CREATE TABLE A (a)'], ['ALTER TABLE A ADD b']];
  await upTo(first);
  // The second step succeeds before the third fails, so the rollback has to take back column b as
  // well. If b stayed, the next call would fail on adding it twice.
  await expect(upTo(first, second, ['no SQL'])).rejects.toThrow();
  await upTo(first, second);
  // At version 2 nothing is due. Running a step again would throw, as table A exists.
  await upTo(first, second);
  const { rows } = await sql.execute(`SELECT name FROM pragma_table_info('A')`);
  expect(rows).toEqual([{ name: 'a' }, { name: 'b' }]);
});
