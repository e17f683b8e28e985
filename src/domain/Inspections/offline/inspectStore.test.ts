/*
 * Puts InspectStore and the services around it through lost signals, lost replies and refusals,
 * and compares what the screens would show with what the fake server holds. Each test starts from
 * inspection 57, read while there is a signal, so that the phone has something to show without
 * one. A test then sets server.mishap, which decides for each call what goes wrong, or cuts the
 * signal, makes its changes, and calls findSignal before it syncs. Records are compared by name,
 * score and level, and countWaiting tells whether anything is left to send.
 */
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import { sendQueue, setSignal, untold } from '@/offline/testing/fakePhone';
import { TicketService } from '@/domain/Tickets/ticketService';
import { InspectionHistoryService } from '../inspectionHistoryService';
import { InspectionService } from '../inspectionService';
import { isUnsent, levelOf, type ShownInspect } from '../rating';
import {
  InspectionInspectImageService,
  InspectionInspectService,
  InspectionInspectToItemService,
} from '../ratingServices';
import { InspectionHistoryStore } from './inspectionHistoryStore';
import { inspectTable, ratedItemTable } from './inspectionTables';
import { InspectionTicketRequests } from './inspectionTicketRequests';
import { InspectStore } from './inspectStore';
import { addPhoto, countWaiting, InspectionServer, syncInspections } from './testing/inspectionPhone';
import { TotalScore } from './totalScore';

let sql: SqlDatabase;
let server: InspectionServer;
let files: Map<string, string>;
let inspects: InspectStore;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  [sql, server, files] = [openTestSql(), new InspectionServer(), new Map()];
  // Has to come before the first inject, since it sets up the app on this database, server and
  // file store.
  startPhone(sql, server, files);
  inspects = TestBed.inject(InspectStore);
  const inspections = TestBed.inject(InspectionService);
  // Read once with a signal; the tests that go offline later rely on these answers being on the
  // phone.
  await Promise.all([
    inspects.load('57'),
    TestBed.inject(InspectionTicketRequests).loadInspection('57'),
    TestBed.inject(InspectionHistoryStore).load('57'),
    inspections.getInspectionsByUser(inspections.asker()),
  ]);
});

const load = async () => (await inspects.load('57'))[0];

const create = async () => inspects.create(await load(), 'Lobby 2');

/**
 * Gives every item the same level and saves against the inspect as it was before. In this data
 * level 1 is Good and scores 100, level 2 is Poor and scores 40, and null is N/A and leaves the
 * score null.
 */
async function rate(inspect: ShownInspect, level: string | null): Promise<ShownInspect> {
  const inspectItems = inspect.inspectItems.map((item) => ({ ...item, ratingLevelsId: level }));
  return dataOrThrow(await inspects.save({ ...inspect, inspectItems }, inspect));
}

/** Each inspect with its score and its ratings, as the screens show them. */
async function shown() {
  return (await load()).inspects.map(({ name, areaScore, inspectItems }) => [
    `${name} ${areaScore}`,
    ...inspectItems.map((item) =>
      `${item.itemDescription} ${levelOf(item).name} ${item.comment ?? ''}`.trim(),
    ),
  ]);
}

/**
 * Ends the mishap as well; otherwise the calls after the signal's return would still fail.
 */
function findSignal(): void {
  server.mishap = () => undefined;
  setSignal(server, true);
}

it.each(['POST InspectionInspect', 'POST InspectionInspectToItem/createInspectToItemsFromArea'])(
  'makes an inspect once when the signal goes with the reply to %s',
  async (lost) => {
    // The call reaches the server, but the signal goes before the phone hears of it. In the first
    // case the server then has the inspect without items, in the second it has both.
    server.mishap = (call) => (call === lost ? (setSignal(server, false), 'lost reply') : undefined);
    const created = dataOrThrow(await create());
    const rated = await rate(created, '2');
    const asShown = [
      ['Lobby 1 100', 'Floor Good'],
      ['Lobby 2 40', 'Floor Poor'],
    ];
    expect(await shown()).toEqual(asShown);
    findSignal();
    // The server has it, and so has the phone.
    expect(await shown()).toEqual(asShown);
    // The rename is made while both sides hold the inspect, so it has to reach the one record and
    // not bring up a second one.
    dataOrThrow(await inspects.save({ ...rated, name: 'Hall' }, rated));
    asShown[1][0] = 'Hall 40';
    expect(await shown()).toEqual(asShown);
    await syncInspections();
    expect([await countWaiting(sql), await shown()]).toEqual([0, asShown]);
    // One item each for inspections 57 and 58 at the start, and one for Lobby 2. A repeated
    // creation would make it four.
    expect(server.tables['InspectionInspectToItem']).toHaveLength(3);
  },
);

// Guards the rule that a new field needs only its column and its entry in the field lists:
// reading, saving, storing offline and uploading must all carry it without naming it.
it('shows and sends a new field of an inspect and its items by its column alone', async () => {
  const inspectFields = TestBed.inject(InspectionInspectService)['fields'];
  const itemFields = TestBed.inject(InspectionInspectToItemService)['fields'];
  for (const fields of [
    inspectTable.columns,
    ratedItemTable.columns,
    inspectFields,
    itemFields,
  ] as string[][]) {
    // These arrays belong to the modules and services, not to the test, so the entry is taken out
    // again when the test ends.
    fields.push('floor');
    onTestFinished(() => void fields.pop());
  }
  // The tables already exist without the new column by now, so it is added by hand.
  for (const { name } of [inspectTable, ratedItemTable])
    await sql.execute(`ALTER TABLE ${name} ADD COLUMN floor TEXT`);
  const type = async (inspect: ShownInspect, floor: string) => {
    const inspectItems = inspect.inspectItems.map((item) => ({ ...item, floor: `${floor} left` }));
    const edited: ShownInspect & { floor: string } = { ...inspect, inspectItems, floor };
    dataOrThrow(await inspects.save(edited, inspect));
  };

  // The first inspect takes the way of a direct save, the second that of one made and edited
  // without a signal.
  await type((await load()).inspects[0], '1st');
  setSignal(server, false);
  await type(dataOrThrow(await create()), '2nd');
  expect((await load()).inspects).toMatchObject([
    { floor: '1st', inspectItems: [{ floor: '1st left' }] },
    { floor: '2nd', inspectItems: [{ floor: '2nd left' }] },
  ]);
  findSignal();
  await syncInspections();
  // Records without a floor, such as the item of inspection 58, drop out through the empty array.
  const floors = (table: string) => server.tables[table].flatMap(({ floor }) => floor ?? []);
  expect(floors('InspectionInspect')).toEqual(['1st', '2nd']);
  expect(floors('InspectionInspectToItem')).toEqual(['1st left', '2nd left']);
});

it('keeps an inspect apart from a colleague’s of the same name when its upload fails', async () => {
  setSignal(server, false);
  const made = dataOrThrow(await create());
  await rate(made, '2');
  findSignal();
  // Same inspection, area and name as the one on the phone, so nothing but the ids can tell the
  // two apart.
  const colleagues = {
    id: '900',
    inspectionId: '57',
    inspectionAreaId: '570',
    name: 'Lobby 2',
    areaScore: '100',
  };
  server.tables['InspectionInspect'].push(colleagues);
  server.tables['InspectionInspectToItem'].push({
    id: '901',
    inspectId: '900',
    itemId: '3',
    ratingsId: '4',
    ratingLevelsId: '1',
  });
  server.mishap = (call) => (call === 'POST InspectionInspect' ? 500 : undefined);
  await syncInspections();
  // The phone's own inspect still has no server id and keeps its score of 40. Matching by name
  // would have merged it into 900.
  expect((await load()).inspects.map(({ id, localId, areaScore }) => [id, localId, areaScore])).toEqual([
    ['571', undefined, 100],
    ['900', undefined, 100],
    [undefined, made.localId, 40],
  ]);
});

// While the areas are read, the inspect changes from a row on the phone to a record on the server,
// so one reading could meet it in both places.
it('shows an inspect once that is uploaded while the areas are read', async () => {
  setSignal(server, false);
  dataOrThrow(await create());
  findSignal();
  let isUploaded = false;
  server.mishap = async (call) => {
    if (!call.endsWith('getInspectsByInspectionId') || isUploaded) return;
    // Raised before the sync, because a reading of the inspects within the sync would otherwise
    // start another sync.
    isUploaded = true;
    await syncInspections();
  };
  expect((await load()).inspects.map(({ name }) => name)).toEqual(['Lobby 1', 'Lobby 2']);
});

// The server gets the inspect as Hall, but the phone never learns its id and then renames it to
// Stairs. Neither name matches the other, so the two can't be recognized as one by name.
it('shows an inspect once that is renamed before and after its reply is lost', async () => {
  setSignal(server, false);
  const created = dataOrThrow(await create());
  const renamed = dataOrThrow(await inspects.save({ ...created, name: 'Hall' }, created));
  findSignal();
  server.mishap = (call) =>
    call === 'POST InspectionInspect' ? (setSignal(server, false), 'lost reply') : undefined;
  await syncInspections();
  dataOrThrow(await inspects.save({ ...renamed, name: 'Stairs' }, renamed));
  findSignal();
  expect((await load()).inspects.map(({ name }) => name)).toEqual(['Lobby 1', 'Stairs']);
});

// A refusal is reported as failed and not kept for later. The second try must go on with the
// inspect that the server already has; its score is null because nobody has rated it yet.
it('makes an inspect once when its items are refused at first', async () => {
  server.mishap = (call) => (call.endsWith('createInspectToItemsFromArea') ? 400 : undefined);
  expect((await create()).outcome).toBe('failed');
  server.mishap = () => undefined;
  dataOrThrow(await create());
  expect(await shown()).toEqual([
    ['Lobby 1 100', 'Floor Good'],
    ['Lobby 2 null', 'Floor Good'],
  ]);
});

it('leaves the note that a colleague has written since the ratings went out, whose reply was lost', async () => {
  setSignal(server, false);
  const created = dataOrThrow(await create());
  dataOrThrow(await inspects.saveComment(created.inspectItems[0], 'Sticky'));
  findSignal();
  // The server stores the note, but the phone takes the upload for failed and still has the note
  // to send.
  server.mishap = (call) => (call.endsWith('saveMultipleInspectToItems') ? 'lost reply' : undefined);
  await syncInspections();
  const item = server.tables['InspectionInspectToItem'].at(-1)!;
  expect(item).toMatchObject({ comment: 'Sticky' });
  // Written straight into the server's table, as a colleague's change that the phone hasn't read.
  item['comment'] = 'Mopped since';
  await rate(created, '2');
  findSignal();
  await syncInspections();
  // The new level arrives, while the phone's older note must not go out again over the
  // colleague's.
  expect(server.tables['InspectionInspectToItem'].at(-1)).toMatchObject({
    comment: 'Mopped since',
    ratingLevelsId: '2',
  });
});

// The screen still holds the objects from before the sync, which know their records by local id
// only. Removing, rating and commenting through them must find the server's records.
it('goes on with a screen that was open during the sync', async () => {
  setSignal(server, false);
  const made = dataOrThrow(await create());
  const mistake = dataOrThrow(await inspects.create(await load(), 'Mistake'));
  findSignal();
  await syncInspections();
  const [item] = made.inspectItems;
  await inspects.remove(mistake);
  await rate(made, '2');
  dataOrThrow(await inspects.saveComment(item, 'Sticky'));
  // After the upload the local id leads to the server's id.
  expect(await inspects.locateItem({ localId: item.localId })).toEqual({ id: expect.any(String) as string });
  expect(await shown()).toEqual([
    ['Lobby 1 100', 'Floor Good'],
    ['Lobby 2 40', 'Floor Poor Sticky'],
  ]);
  // The first two are the items there from the start. The one of Mistake is gone, though it was
  // removed by its local id after the upload.
  expect(server.tables['InspectionInspectToItem']).toMatchObject([
    {},
    {},
    { ratingLevelsId: '2', comment: 'Sticky' },
  ]);
});

// Covers a changed level, a note, a photo and a new inspect rated N/A. All must show from the
// phone alone, first before the sync and then after it, when the server's lists could not be read
// again.
it('shows what was changed of the server’s records at once, and after the sync, though nothing can be read', async () => {
  const [old] = (await load()).inspects;
  setSignal(server, false);
  await rate(old, '2');
  dataOrThrow(await inspects.saveComment(old.inspectItems[0], 'Sticky'));
  await addPhoto('a', { inspectToItemId: '572' });
  await rate(dataOrThrow(await create()), null);
  const asShown = [
    ['Lobby 1 40', 'Floor Poor Sticky'],
    ['Lobby 2 null', 'Floor N/A'],
  ];
  expect(await shown()).toEqual(asShown);
  expect((await load()).inspects[0].inspectItems[0].images).toMatchObject([{ name: 'a' }]);

  findSignal();
  // Fails each call with get in its name unless ForSync follows, so getInspectsByInspectionId gets
  // a 500 while the uploads and the sync's own readings go through.
  server.mishap = (call) => (/get(?!.*ForSync)/.test(call) ? 500 : undefined);
  await syncInspections();
  setSignal(server, false);
  // Only the total score is still to be worked out.
  expect([await countWaiting(sql), await shown()]).toEqual([1, asShown]);
  expect((await load()).inspects[0].inspectItems[0].images).toMatchObject([{ name: 'a' }]);
});

// Goes through two reasons why an upload can't succeed for now, a foreign page instead of an
// answer and an inspection that can't be found. Neither may cost the user a record or a photo.
it('keeps all that was done to an inspection while its author may not see it', async () => {
  setSignal(server, false);
  const [item] = dataOrThrow(await create()).inspectItems;
  await addPhoto('a', { localInspectToItemId: item.localId! });
  await addPhoto('b', { inspectionId: '57' });
  const requests = TestBed.inject(InspectionTicketRequests);
  const localTicketId = await requests.request({ id: '57' }, { byUser: true });
  // Asking twice gives the same local ticket, so only one is waiting.
  expect(await requests.request({ id: '57' }, { byUser: true })).toBe(localTicketId);
  expect(await requests.loadInspection('57')).toMatchObject({ name: 'Round 57', localTicketId });
  const waiting = await countWaiting(sql);

  findSignal();
  // Stands for a network that answers every call itself with something that isn't the server's
  // reply.
  server.mishap = () => 'Wi-Fi page';
  await syncInspections();
  expect([await countWaiting(sql), files.size]).toEqual([waiting, 2]);

  server.mishap = () => undefined;
  // A deep copy, because deleting the inspection changes the tables, and they are put back further
  // down.
  const seen = structuredClone(server.tables);
  server.deleteInspection('57');
  await syncInspections();
  expect([await countWaiting(sql), files.size, server.pictures.size]).toEqual([waiting, 2, 0]);
  // A set, since several waiting records may report the same reason.
  expect(new Set(await untold())).toEqual(new Set(['It was deleted, or you may no longer see it']));
  Object.assign(server.tables, seen);
  await syncInspections();
  // Once the inspection is back, the same records go out without further action by the user:
  // nothing waits, and both photos are uploaded.
  expect([await countWaiting(sql), server.pictures.size, await untold()]).toEqual([0, 2, []]);
});

// The list was read in beforeEach and can't be read again here. The saved status, its date and the
// total must appear in the row of 57 under the list's own names, such as displayDate for
// statusDate, and leave 58 alone.
it('lays a change over the row of the list', async () => {
  setSignal(server, false);
  const inspections = TestBed.inject(InspectionService);
  await inspections.save('57', { inspectionStatus: 'Completed', statusDate: '2026-07-14T10:00:00.000Z' });
  await TestBed.inject(TotalScore).store('57');
  expect(await inspections.getInspectionsByUser(inspections.asker())).toMatchObject([
    {
      name: 'Round 57',
      building: 'Acme',
      status: 'Completed',
      score: 100,
      displayDate: '2026-07-14T10:00:00.000Z',
    },
    { name: 'Round 58' },
  ]);
});

// Unsent work can sit in two places, so isUnsent has to see both, for an old inspect that was
// rated and for a new one.
it('tells which inspects are still on the phone, in a row or in the queue', async () => {
  const unsent = async () => (await load()).inspects.filter(isUnsent).map(({ name }) => name);
  const [old] = (await load()).inspects;
  setSignal(server, false);
  const rated = await rate(old, '2');
  expect([isUnsent(rated), await unsent()]).toEqual([true, ['Lobby 1']]);
  await create();
  expect(await unsent()).toEqual(['Lobby 1', 'Lobby 2']);
  findSignal();
  // Each of the two calls empties one of the places; the list is empty only after both.
  await sendQueue();
  await syncInspections();
  expect(await unsent()).toEqual([]);
});

it('stores the score of all inspects, also of those that a colleague has rated meanwhile', async () => {
  const scores = TestBed.inject(TotalScore);
  const stored = () => server.tables['Inspections'][0]['score'];
  const rateElsewhere = (id: string, areaScore: string) =>
    server.tables['InspectionInspect'].push({ id, inspectionId: '57', inspectionAreaId: '570', areaScore });
  // Added on the server only, so a total worked out from what the phone has read would miss it.
  rateElsewhere('900', '40');
  // Lobby 1 has 100 and the colleague's 40, which makes 140 / 2 = 70.
  expect(await scores.store('57')).toEqual({ outcome: 'saved', data: 70 });
  // Naming 571 leaves Lobby 1 out, so only the 40 remains.
  expect(await scores.store('57', { id: '571' })).toEqual({ outcome: 'saved', data: 40 });

  await load();
  setSignal(server, false);
  await rate(dataOrThrow(await create()), '2');
  // Without a signal the total comes from what was read last plus the new inspect: (100 + 40 + 40)
  // / 3 = 60.
  expect(await scores.store('57')).toEqual({ outcome: 'saved', data: 60 });
  rateElsewhere('901', '100');
  findSignal();
  await sendQueue();
  // The queue sends the total as it was worked out offline, still without 901.
  expect(stored()).toBe(60);
  await syncInspections();
  // The sync works it out again from all four: (100 + 40 + 40 + 100) / 4 = 70.
  expect(stored()).toBe(70);
});

it.each(['online', 'offline'])(
  'scores an inspect by what two people have rated in it, one of them %s',
  async (how) => {
    const scores = TestBed.inject(TotalScore);
    const [items, stored] = [server.tables['InspectionInspectToItem'], server.tables['InspectionInspect'][0]];
    // A second item for Lobby 1, so that two people can each rate a different one.
    items.push({ id: '900', inspectId: '571', itemId: '5', ratingsId: '4', ratingLevelsId: '1' });
    const [inspect] = (await load()).inspects;
    if (how === 'offline') setSignal(server, false);
    // A colleague rates the second item and gives the inspect another name.
    items.at(-1)!['ratingLevelsId'] = '2';
    // The colleague's save as the server would hold it, with (100 + 40) / 2 = 70.
    Object.assign(stored, { name: 'Hall', areaScore: '70', isDeficient: '1' });

    const [first, ...others] = inspect.inspectItems;
    // The screen still has the second item at level 1, so its own score would be 70 as well. Only
    // with the colleague's level counted in do both items have 40.
    const inspectItems = [{ ...first, ratingLevelsId: '2' }, ...others];
    dataOrThrow(await inspects.save({ ...inspect, inspectItems }, inspect));
    findSignal();
    await sendQueue();
    // With a signal the total has to be asked for; after offline work the sync stores it by
    // itself.
    if (how === 'online') dataOrThrow(await scores.store('57'));
    else await syncInspections();
    // The old name on the screen wasn't changed by the user, so it must not replace Hall.
    expect(stored).toMatchObject({ name: 'Hall', areaScore: 40, isDeficient: 1 });
    expect(server.tables['Inspections'][0]['score']).toBe(40);
  },
);

it('sends a level again that is chosen back after a failed save', async () => {
  const [inspect] = (await load()).inspects;
  const inspectItems = inspect.inspectItems.map((item) => ({ ...item, ratingLevelsId: '2' }));
  server.mishap = (call) => (call.startsWith('POST InspectionInspectToItem/') ? 'lost reply' : undefined);
  // Reported as failed, yet the server has stored level 2.
  expect((await inspects.save({ ...inspect, inspectItems }, inspect)).outcome).toBe('failed');
  server.mishap = () => undefined;
  // Both arguments are the same inspect, so comparing them shows no change. Level 1 must go out
  // all the same, because the failed save may have left another level on the server.
  dataOrThrow(await inspects.save(inspect, inspect));
  expect(server.tables['InspectionInspectToItem'][0]['ratingLevelsId']).toBe('1');
});

// The screen's try reached the server under its key. Handing that key to the request lets the sync
// find the ticket instead of making a second one.
it('finds the ticket whose reply was lost with the signal, and links it', async () => {
  server.mishap = (call) => (call === 'POST Ticket' ? (setSignal(server, false), 'lost reply') : undefined);
  const [tickets, sentKey] = [TestBed.inject(TicketService), 'key of the screen'];
  expect(await tickets.liveOnly.create({ name: 'Round 57' }, { key: sentKey })).toMatchObject({
    outcome: 'failed',
  });
  await TestBed.inject(InspectionTicketRequests).request({ id: '57' }, { byUser: true, sentKey });
  findSignal();
  await syncInspections();
  const [made, ...others] = server.tables['Ticket'];
  expect(others).toEqual([]);
  // The link is a step of its own, which the lost reply had prevented.
  expect(server.tables['Inspections'][0]).toMatchObject({ id: '57', ticketId: made['id'] });
  expect(await countWaiting(sql)).toBe(0);
});

it('makes no second ticket when a colleague has made one meanwhile, but the next one of a later round', async () => {
  const requests = TestBed.inject(InspectionTicketRequests);
  const inspection = server.tables['Inspections'][0];
  // ticketId is the ticket that the user knew of when asking offline, since the one that the
  // inspection has on the server by the time of the sync.
  const tickets = async (ticketId: string | null, since: string | null) => {
    setSignal(server, false);
    await requests.request({ id: '57', ticketId }, { byUser: true });
    Object.assign(inspection, { ticketId: since });
    findSignal();
    await syncInspections();
    expect(await countWaiting(sql)).toBe(0);
    return server.tables['Ticket'].length;
  };
  // Ticket 800 came up since the user asked, so the request is dropped and no ticket is made.
  expect(await tickets(null, '800')).toBe(0);
  // The user already knew of 800, so it belongs to an earlier round and a new ticket is made.
  expect(await tickets('800', '800')).toBe(1);
});

it('shows a note of the history as it was changed offline', async () => {
  const [entries, history] = [
    TestBed.inject(InspectionHistoryService),
    TestBed.inject(InspectionHistoryStore),
  ];
  const entry = { id: '9', inspectionId: '57', historyType: 'comment', date: '2026-07-14T10:00:00.000Z' };
  server.tables['InspectionHistory'].push({ ...entry, comment: 'Wet floor' });
  await history.load('57');
  setSignal(server, false);
  // Only the id and the note are saved; the type and the date must come from the entry read
  // before.
  await entries.save('9', { id: '9', comment: 'Dry floor' });
  expect(await history.load('57')).toMatchObject([{ ...entry, comment: 'Dry floor' }]);
});

it('shows a new inspect with its items and photos after a restart without a signal, in its own inspection only', async () => {
  // Puts 58 on the phone too, so that a new item or photo wrongly counted there would show.
  await inspects.load('58');
  const [item] = dataOrThrow(await create()).inspectItems;
  const photos = () => TestBed.inject(InspectionInspectImageService);
  await photos().liveOnly.create({ inspectToItemId: item.id, name: 'a' });
  // Starts the app again on the same database, server and files, so that only what was stored can
  // still be known. Inspection 57 wasn't read again after the creation, so the new item and photo
  // must have been kept when they were made.
  startPhone(sql, server, files);
  setSignal(server, false);
  const counts = ['58', '57'].map(async (inspectionId) => [
    (await TestBed.inject(InspectionInspectToItemService).getInspectItemsByInspectionId({ inspectionId }))
      .length,
    (await photos().getImagesByInspectionId({ inspectionId })).length,
  ]);
  // Inspection 58 has its one item and no photo; 57 has the items of Lobby 1 and Lobby 2 and the
  // new photo.
  expect(await Promise.all(counts)).toEqual([
    [1, 0],
    [2, 1],
  ]);
});
