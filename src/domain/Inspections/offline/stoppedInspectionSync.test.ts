/*
 * Does the same work on two inspections without a signal, then syncs it with stops at one step
 * after another and checks what the server holds. The phone's state lives in `sql` and `files`,
 * while `newServer` gives servers that have never seen that work. Inspection 58 is deleted on each
 * of them, so the work on 57 must arrive whole and the work on 58 must leave nothing. `contentsOf`
 * turns tables and pictures into nested lists, in which a lost or doubled row shows up as a
 * difference.
 */
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { stopAtEachStep, troubled } from '@/domain/Sync/testing/stoppedSync';
import { setSignal } from '@/offline/testing/fakePhone';
import { SignatureStore } from '../signatures/signatureStore';
import type { ShownInspect } from '../rating';
import { InspectionHistoryStore } from './inspectionHistoryStore';
import { InspectionSyncService } from './inspectionSyncService';
import { InspectionTicketRequests } from './inspectionTicketRequests';
import { InspectStore } from './inspectStore';
import { addPhoto, countWaiting, InspectionServer } from './testing/inspectionPhone';

/** A new inspect, rated "Poor" with a note and a photo, and everything else that one can do to an inspection. */
async function inspectOffline(inspectionId: string): Promise<void> {
  const [inspects, signatures] = [TestBed.inject(InspectStore), TestBed.inject(SignatureStore)];
  const [area] = await inspects.load(inspectionId);
  const added = dataOrThrow(await inspects.create(area, 'Lobby 2'));
  // This one is gone again before any sync, so the server must end up with "Lobby 1" and "Lobby 2"
  // alone.
  await inspects.remove(dataOrThrow(await inspects.create(area, 'Mistake')));
  const item = dataOrThrow(await inspects.saveComment(added.inspectItems[0], 'Sticky'));
  // The item comes from `saveComment`, not from `added`, or the note "Sticky" would be missing
  // from what is saved next. Level 2 counts 40 percent and is deficient, which the server later
  // shows as "Lobby 2 40 1".
  const poor: ShownInspect = { ...added, inspectItems: [{ ...item, ratingLevelsId: '2' }] };
  dataOrThrow(await inspects.save(poor, added));
  // The new item has no id of the server yet, so its photo hangs on the local id. The photo after
  // it belongs to an item that the server knows, such as 572 of inspection 57, and names that id.
  await addPhoto(`new item ${inspectionId}`, { localInspectToItemId: item.localId! });
  await addPhoto(`old item ${inspectionId}`, { inspectToItemId: area.inspects[0].inspectItems[0].id! });
  await TestBed.inject(InspectionHistoryStore).add(inspectionId, { historyType: 'completed' });
  await addPhoto(`entry ${inspectionId}`, { inspectionId });
  const time = new Date().toISOString();
  for (const type of ['Inspector', 'Customer'] as const)
    await signatures.sign({ inspectionId, type, name: type, time }, `drawn ${type}`);
  await TestBed.inject(InspectionTicketRequests).request({ id: inspectionId }, { byUser: false });
}

/** All that the server has of an inspection, as a person would tell it. */
function contentsOf({ tables, pictures }: InspectionServer, inspectionId: string) {
  // Compares strictly, so an id that was stored as a number would not match the same id as text.
  const rowsOf = (table: string, column: string, id: unknown) =>
    tables[table].filter((row) => row[column] === id);
  // Pictures are kept by owner and name. The owner is the rated item for a photo of a rating, but
  // the inspection for a photo of a history entry. A row without its picture gives undefined,
  // which fails the comparison.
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
  // A deleted inspection has the score undefined. `toEqual` takes that for an absent key, which is
  // why the expectation for 58 names no score. The signatures are sorted, so the order in which
  // they arrive doesn't matter.
  return {
    score: tables['Inspections'].find(({ id }) => id === inspectionId)?.['score'],
    items,
    entries,
    signatures: signatures.sort(),
    tickets: rowsOf('Ticket', 'inspectionId', inspectionId).length,
  };
}

it.each([
  ['a sound server', (server: InspectionServer) => server],
  ['a server in trouble', troubled],
])(
  'gives %s all that was done to an inspection once, wherever the sync is stopped',
  async (_, withTrouble: (server: InspectionServer) => InspectionServer) => {
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    const [sql, files] = [openTestSql(), new Map<string, string>()];
    const before = new InspectionServer();
    startPhone(sql, before, files);
    // Both must be loaded while there is a signal, as `inspectOffline` goes on from what the phone
    // has kept of them.
    for (const id of ['57', '58']) await TestBed.inject(InspectStore).load(id);
    setSignal(before, false);
    for (const id of ['57', '58']) await inspectOffline(id);

    // Both inspections got the same work, so half of the waiting rows belong to 58, which no
    // server below has.
    const setAside = (await countWaiting(sql)) / 2;
    const newServer = () => {
      const server = withTrouble(new InspectionServer());
      server.deleteInspection('58');
      return server;
    };
    const check = (server: InspectionServer) => {
      // The total is the mean of both inspects, (100 + 40) / 2 = 70, so it is right only if the
      // score of the new inspect is counted too.
      expect(contentsOf(server, '57')).toEqual({
        score: 70,
        items: [
          ['Lobby 1 100 0', ['1 null', 'picture old item 57']],
          ['Lobby 2 40 1', ['2 Sticky', 'picture new item 57']],
        ],
        entries: [['completed'], ['image added', 'picture entry 57']],
        signatures: ['Customer: drawn Customer', 'Inspector: drawn Inspector'],
        tickets: 1,
      });
      expect(contentsOf(server, '58')).toEqual({ items: [], entries: [], signatures: [], tickets: 0 });
    };
    const stops = await stopAtEachStep({
      sql,
      files,
      uploader: InspectionSyncService,
      newServer,
      check,
      setAside,
    });
    // Each of the 9 rows of one inspection is at least read, sent and removed, with a stop before and after each.
    expect(stops).toBeGreaterThan(9 * 6);
  },
  300_000,
);
