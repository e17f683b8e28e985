import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone, user } from '@/domain/Sync/testing/recordPhone';
import { SyncRun } from '@/offline/syncRun';
import { setSignal } from '@/offline/testing/fakePhone';
import { SignatureStore } from '../signatures/signatureStore';
import type { ShownInspect } from '../rating';
import { InspectionHistoryStore } from './inspectionHistoryStore';
import { InspectionSyncService } from './inspectionSyncService';
import { InspectionTicketRequests } from './inspectionTicketRequests';
import { InspectStore } from './inspectStore';
import { addPhoto, countWaiting, InspectionServer, localTables } from './testing/inspectionPhone';

/** A new inspect, rated "Poor" with a note and a photo, and everything else that one can do to an inspection. */
async function inspectOffline(inspectionId: string): Promise<void> {
  const [inspects, signatures] = [TestBed.inject(InspectStore), TestBed.inject(SignatureStore)];
  const [area] = await inspects.load(inspectionId);
  const added = dataOrThrow(await inspects.create(area, 'Lobby 2'));
  await inspects.remove(dataOrThrow(await inspects.create(area, 'Mistake')));
  const item = dataOrThrow(await inspects.saveComment(added.inspectItems[0], 'Sticky'));
  const poor: ShownInspect = { ...added, inspectItems: [{ ...item, ratingLevelsId: '2' }] };
  dataOrThrow(await inspects.save(poor, added));
  await addPhoto(`new item ${inspectionId}`, { localInspectToItemId: item.localId! });
  await addPhoto(`old item ${inspectionId}`, { inspectToItemId: area.inspects[0].inspectItems[0].id! });
  await TestBed.inject(InspectionHistoryStore).add(inspectionId, { historyType: 'completed' });
  await addPhoto(`entry ${inspectionId}`, { inspectionId });
  for (const type of ['Inspector', 'Customer'] as const)
    dataOrThrow(await signatures.sign({ inspectionId, type, name: type }, `drawn ${type}`));
  await TestBed.inject(InspectionTicketRequests).request({ id: inspectionId }, false);
}

async function syncUntilSent(sql: SqlDatabase): Promise<void> {
  // Taken once, or the rounds of an app that was killed would go on in the next one.
  const uploader = TestBed.inject(InspectionSyncService);
  for (let round = 0; round < 30; round++) {
    await uploader.sync(new SyncRun('full', user.userAccessId)).catch(() => undefined);
    if (!(await countWaiting(sql))) return;
  }
  throw new Error('Rows are still waiting');
}

/** All that the server has of an inspection, as a person would tell it. */
function contentsOf({ tables, pictures }: InspectionServer, inspectionId: string) {
  const rowsOf = (table: string, column: string, id: unknown) =>
    tables[table].filter((row) => row[column] === id);
  const picture = (owner: unknown) => (row: Record<string, unknown>) =>
    pictures.get(`${String(owner)}/${String(row['name'])}`);
  const items = rowsOf('InspectionInspect', 'inspectionId', inspectionId).map(
    ({ id, name, areaScore, isDeficient }) => [
      `${String(name)} ${String(areaScore)} ${String(isDeficient)}`,
      ...rowsOf('InspectionInspectToItem', 'inspectId', id).map((item) => [
        `${String(item['ratingLevelsId'])} ${String(item['comment'])}`,
        ...rowsOf('InspectionInspectImage', 'inspectToItemId', item['id']).map(picture(item['id'])),
      ]),
    ],
  );
  const entries = rowsOf('InspectionHistory', 'inspectionId', inspectionId).map(({ id, historyType }) => [
    historyType,
    ...rowsOf('InspectionImage', 'inspectionHistoryId', id).map(picture(inspectionId)),
  ]);
  const signatures = rowsOf('InspectionSignatures', 'inspectionId', inspectionId).map(
    ({ type, name }) => `${String(name)}: ${String(pictures.get(`${inspectionId}/${String(type)}`))}`,
  );
  return {
    items,
    entries,
    signatures: signatures.sort(),
    tickets: rowsOf('Ticket', 'inspectionId', inspectionId).length,
  };
}

/** Every third request meets one of these, the first time that it arrives. */
function troubled(): InspectionServer {
  const mishaps = ['lost reply', 500, 'Wi-Fi page', 'lost reply', 'down'] as const;
  const seen = new Set<string>();
  const server = new InspectionServer();
  server.mishap = (call, body) => {
    const before = seen.size;
    const n = seen.add(call + JSON.stringify(body)).size;
    return n > before && n % 3 === 2 ? mishaps[Math.floor(n / 3) % mishaps.length] : undefined;
  };
  return server;
}

it.each([
  ['a sound server', () => new InspectionServer()],
  ['a server in trouble', troubled],
])(
  'gives %s all that was done to an inspection once, wherever the sync is stopped',
  async (_, newServer) => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    const [sql, files] = [openTestSql(), new Map<string, string>()];
    const before = new InspectionServer();
    startPhone(sql, before, files);
    for (const id of ['57', '58']) await TestBed.inject(InspectStore).load(id);
    setSignal(before, false);
    for (const id of ['57', '58']) await inspectOffline(id);
    const day = new Map(files);
    for (const table of localTables) await sql.execute(`CREATE TABLE Days${table} AS SELECT * FROM ${table}`);

    let stops = 0;
    for (let end: unknown = 'killed'; end === 'killed'; stops++) {
      const server = newServer();
      server.deleteInspection('58');
      const { death } = startPhone(sql, server, files, { stepsToLive: stops / 2 });
      end = await Promise.race([syncUntilSent(sql), death]);
      startPhone(sql, server, files);
      await syncUntilSent(sql);

      expect(contentsOf(server, '57')).toEqual({
        items: [
          ['Lobby 1 100 0', ['1 null', 'picture old item 57']],
          ['Lobby 2 40 1', ['2 Sticky', 'picture new item 57']],
        ],
        entries: [['completed'], ['image added', 'picture entry 57']],
        signatures: ['Customer: drawn Customer', 'Inspector: drawn Inspector'],
        tickets: 1,
      });
      expect(contentsOf(server, '58')).toEqual({ items: [], entries: [], signatures: [], tickets: 0 });

      for (const [name, text] of day) files.set(name, text);
      for (const table of localTables) await sql.execute(`INSERT INTO ${table} SELECT * FROM Days${table}`);
      for (const table of ['SendFailures', 'ServerIds', 'Requests'])
        await sql.execute(`DELETE FROM ${table}`);
    }
    // Each of the 9 rows of one inspection is at least read, sent and removed, with a stop before and after each.
    expect(stops).toBeGreaterThan(9 * 6);
  },
  300_000,
);
