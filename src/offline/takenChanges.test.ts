/*
 * Stores one change whose new row belongs to a single answer, then counts what `since` gives to
 * three reads of the same table.
 */
import { TestBed } from '@angular/core/testing';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { TakenChanges } from './takenChanges';
import { FakeServer, startApp } from './testing/fakePhone';

it('reads the new rows of other answers only for other reads, since there are megabytes of them after months', async () => {
  const sql = openTestSql();
  startApp(sql, new FakeServer());
  const taken = TestBed.inject(TakenChanges);
  const table = `${api}/Janitorial/InspectionInspectToItem`;
  const [url, body] = [`${table}/getInspectItemsByInspectionId`, '{"inspectionId":"5"}'];
  const change = {
    kind: 'action',
    table,
    target: 'saveMultipleInspectToItems',
    fields: {},
    key: 'a',
  } as const;
  taken.add('7', change, { url, body, lacksId: false });
  // `since` picks notes that are still in memory by owner and table alone, so without this wait
  // the read of inspection 6 could get the change too.
  await vi.waitFor(async () =>
    expect((await sql.execute('SELECT id FROM TakenChanges')).rows).toHaveLength(1),
  );
  const countFor = async (call: { url: string; body?: string }) =>
    (await taken.since(0, '7', [table], call)).length;
  expect(await countFor({ url, body })).toBe(1);
  // The URL is the same but the body differs, so the query leaves the row out.
  expect(await countFor({ url, body: '{"inspectionId":"6"}' })).toBe(0);
  expect(await countFor({ url: `${table}/7` })).toBe(1);
});
