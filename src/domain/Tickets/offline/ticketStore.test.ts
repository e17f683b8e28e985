/*
 * Runs the ticket and history stores against a phone with a real SQL database and a server in
 * memory, while the signal comes and goes and replies get lost. The tests look at two things: what
 * the user sees at each moment, and what the server holds after a sync. `sql`, `server` and
 * `files` are made anew before each test and outlive a call of `start`, which is how a test
 * restarts the app in the middle.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { setSignal } from '@/offline/testing/fakePhone';
import { TicketImageService } from '../ticketImageService';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import {
  addPhotos,
  countWaiting,
  createTicket,
  newTicket,
  syncTickets,
  TicketServer,
} from './testing/ticketPhone';
import { TicketHistoryStore } from './ticketHistoryStore';
import type { TicketRef } from './ticketOfflineDBService';
import { TicketStore } from './ticketStore';

const old = { id: '5' };
/** Photos, by their names. */
const [a, b] = ['1798380794-000417203', '1798380794-001085512'];
const note = { type: 'comment', comment: 'By the door' } as const;
let sql: SqlDatabase;
let server: TicketServer;
let files: Map<string, string>;
let tickets: TicketStore;
let history: TicketHistoryStore;

/**
 * Called again within a test it is a restart: the stores are fetched anew, while the database, the
 * files and the server stay.
 */
function start(): void {
  startPhone(sql, server, files);
  [tickets, history] = [TestBed.inject(TicketStore), TestBed.inject(TicketHistoryStore)];
}

/** The signal goes with the reply to this call. */
function loseSignalAt(lost: string): void {
  // With `lost reply` the server has done its work and only the answer is missing. The comma
  // expression first takes the signal away and then gives that mishap.
  server.mishap = (call) => (call === lost ? (setSignal(server, false), 'lost reply') : undefined);
}

function findSignal(): void {
  server.mishap = () => undefined;
  setSignal(server, true);
}

/**
 * An entry of photos has no comment and is shown as the names of its photos, joined without a
 * space.
 */
async function shown(ticket: TicketRef) {
  const entries = await history.load(ticket);
  return entries.map(({ comment, images }) => comment ?? images?.map(({ imageName }) => imageName).join(''));
}

const listed = async () =>
  (await tickets.listOffline()).map(({ name, status, buildingName }) => `${name} ${status} ${buildingName}`);

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  [sql, server, files] = [openTestSql(), new TicketServer(), new Map()];
  start();
  // Reads everything once with a signal, so that the answers are on the phone for the tests that
  // go offline.
  await Promise.all([tickets.listOffline(), tickets.load(old), history.load(old)]);
});

// The random `dateCreated` differs at each call, so a second tap has to be known as the same
// ticket in spite of it. Both tables start with one row, hence a length of 2 means that the record
// was made once.
describe.each([
  ['Ticket', () => tickets.create({ ...newTicket('Spill'), dateCreated: String(Math.random()) })],
  ['TicketHistory', () => history.add(old, note)],
])('a new record of %s is made once', (table, create) => {
  it('when the signal goes with its reply', async () => {
    loseSignalAt(`POST ${table}`);
    // The user is told `saved` because the record was kept on the phone, although the server has
    // it too. The sync then has to clear the waiting row without making another record.
    expect([(await create()).outcome, await countWaiting(sql)]).toEqual(['saved', 1]);
    findSignal();
    await syncTickets();
    expect([server.tables[table].length, await countWaiting(sql)]).toEqual([2, 0]);
  });

  it.each([true, false])('when it is tapped again after a lost reply (signal: %s)', async (hasSignal) => {
    server.mishap = (call) => (call === `POST ${table}` ? 'lost reply' : undefined);
    // Here the signal stays, so the lost reply is reported as a failure and nothing is kept. The
    // next tap has to repeat the same request, live or through the phone.
    expect([(await create()).outcome, await countWaiting(sql)]).toEqual(['failed', 0]);
    server.mishap = () => undefined;
    setSignal(server, hasSignal);
    expect((await create()).outcome).toBe('saved');
    findSignal();
    await syncTickets();
    expect(server.tables[table]).toHaveLength(2);
    // The same again is now meant as another.
    await create();
    expect(server.tables[table]).toHaveLength(3);
  });
});

it('lists and opens offline what was made or changed, with a signal or without', async () => {
  const online = await createTicket('Online');
  await history.add(online, note);
  await tickets.save(online, { status: 'Skipped' });
  setSignal(server, false);
  await createTicket('Offline');
  // The building's name is left out of what is saved, yet the list below has to show it.
  const { buildingName: _, ...asRead } = (await tickets.load(old))!;
  await tickets.save(asRead, { status: 'Completed' });
  await tickets.save(asRead, { name: 'Older' });

  expect(await listed()).toEqual(['Online Skipped Acme', 'Offline Open Acme', 'Older Completed Acme']);
  expect(await tickets.load({ id: online.id })).toMatchObject({ ticketNumber: '1001', status: 'Skipped' });
  // The ticket made offline took local id 1. Both saves of the old one share the row with id 2,
  // which is why it is listed once with both changes.
  expect(await tickets.load(old)).toMatchObject({ localId: 2, status: 'Completed' });
  expect(await shown(online)).toEqual(['By the door']);
});

it.each([true, false])(
  'undoes no edit of the office with a change of status (signal: %s)',
  async (hasSignal) => {
    // Held from before the edit of the office, so it has the old description. Both saves below
    // start from this outdated copy, and sending it whole would undo the edit.
    const ticket = (await tickets.load(old))!;
    Object.assign(server.tables['Ticket'][0], { description: 'Bring the ladder' });
    setSignal(server, hasSignal);
    await tickets.save(ticket, { status: 'Completed' });
    await tickets.save(ticket, { statusDate: '2031/03/11 00:00:00' });
    findSignal();
    await syncTickets();
    expect(server.tables['Ticket']).toMatchObject([
      { description: 'Bring the ladder', status: 'Completed', statusDate: '2031/03/11 00:00:00' },
    ]);
  },
);

it.each([true, false])(
  'makes an edit once whose reply is lost, so that a newer one of the office stays (signal: %s)',
  async (hasSignal) => {
    const ticket = (await tickets.load(old))!;
    setSignal(server, hasSignal);
    // The server receives the edit and its reply is lost in both cases: at the save itself with a
    // signal, and in the first sync without one.
    loseSignalAt('POST Ticket/5');
    await tickets.save(ticket, { description: 'Mop twice' });
    server.reachable = true;
    if (!hasSignal) await syncTickets();
    // The office writes after `Mop twice` has arrived. If the phone sent that edit again as a new
    // one, it would replace the newer text.
    Object.assign(server.tables['Ticket'][0], { description: 'Bring the ladder' });
    await tickets.save(ticket, { hours: '2' });
    findSignal();
    await syncTickets();
    expect(server.tables['Ticket']).toMatchObject([{ description: 'Bring the ladder', hours: '2' }]);
  },
);

it('leaves the day that the office has set since the create, whose reply was lost', async () => {
  setSignal(server, false);
  const ticket = await createTicket('Spill');
  await tickets.save(ticket, { scheduledDate: '2031-03-11' });
  findSignal();
  server.mishap = (call) => (call === 'POST Ticket' ? 'lost reply' : undefined);
  await syncTickets();
  // The create has reached the server with the 11th as its day, but its row still waits on the
  // phone. The office now moves it to the 14th.
  server.tables['Ticket'][1]['scheduledDate'] = '2031-03-14';
  // Changes the waiting row, which still holds the 11th. The next sync has to send the status
  // without that day.
  await tickets.save(ticket, { status: 'Completed' });
  findSignal();
  await syncTickets();
  expect(server.tables['Ticket'][1]).toMatchObject({ scheduledDate: '2031-03-14', status: 'Completed' });
});

it('loses nothing from sight when the signal goes in the middle of a sync', async () => {
  setSignal(server, false);
  const ticket = await createTicket('Spill');
  await history.add(ticket, note);
  await addPhotos(ticket, a, b);
  let rows = 0;
  findSignal();
  // `rows++` gives 0 for the first photo, which passes, and 1 for the second, where the signal
  // goes.
  server.mishap = (call) =>
    call === 'POST TicketImage' && rows++ ? (setSignal(server, false), 'down') : undefined;
  await syncTickets();

  start();
  setSignal(server, false);
  // The first photo has arrived, but the signal went before its id could be found.
  expect([await countWaiting(sql), await shown(ticket)]).toEqual([2, [a + b, 'By the door']]);
  expect(await listed()).toEqual(['Old Open Acme', 'Spill Open Acme']);
});

// After the lost reply a record can be on the server and in a waiting row at once. The time line
// has to join the two.
it.each(['TicketHistory', 'TicketImage'])('shows a record of %s once whose reply was lost', async (table) => {
  await addPhotos(old, a);
  server.mishap = (call) => (call === `POST ${table}` ? 'lost reply' : undefined);
  await syncTickets();
  expect(await shown(old)).toEqual([a, 'Old note']);
});

it('hides what was deleted offline, before the sync and after it', async () => {
  await addPhotos(old, a, b);
  await syncTickets();
  // The newest entry comes first, so the photos are ahead of the old note.
  const [{ images }, oldNote] = await history.load(old);
  setSignal(server, false);
  await history.remove(oldNote);
  await TestBed.inject(TicketImageService).remove(images![0].imageId!);
  expect(await shown(old)).toEqual([b]);
  findSignal();
  await syncTickets();
  // Read without a signal once more, so what the phone has kept must leave out the deleted entry
  // and photo as well.
  setSignal(server, false);
  expect(await shown(old)).toEqual([b]);
});

describe('a screen that holds a ticket by its local id', () => {
  it('hears the server id once a sync has uploaded it', async () => {
    setSignal(server, false);
    const ticket = await createTicket('Spill');
    const heard = vi.fn();
    tickets.whenUploaded(() => ticket, heard, TestBed.inject(DestroyRef));
    // This event comes before the upload, when there is no server id to tell, so it must not call
    // `heard`.
    TestBed.inject(AppEvents).emit('syncComplete');
    findSignal();
    await syncTickets();
    // The upload alone tells the screen nothing; it looks for the id when an event says that a
    // sync is complete.
    expect(heard).not.toHaveBeenCalled();
    TestBed.inject(AppEvents).emit('quietSyncComplete');
    // The lookup is asynchronous, hence the wait. The comparison also proves that `heard` was
    // called just once.
    await vi.waitFor(() => expect(heard.mock.calls).toEqual([['101']]));
  });

  // `ticket` still has only its local id, whose row the sync has removed. The save, the entry and
  // the photo each have to find the server id through it, even after the restart.
  it.each([true, false])('goes on with it after the upload and a restart (signal: %s)', async (hasSignal) => {
    setSignal(server, false);
    const ticket = await createTicket('Spill');
    findSignal();
    await syncTickets();
    start();
    setSignal(server, hasSignal);
    expect(dataOrThrow(await tickets.save(ticket, { status: 'Completed' })).id).toBe('101');
    await history.add(ticket, note);
    await addPhotos(ticket, a);
    findSignal();
    await syncTickets();
    expect(server.tables['Ticket'].slice(1)).toMatchObject([{ status: 'Completed', ticketNumber: '1001' }]);
    expect([await shown({ id: '101' }), await countWaiting(sql)]).toEqual([[a, 'By the door'], 0]);
  });

  it('is told of a save that changed nothing', async () => {
    // No row has local id 9 and the ticket has no server id, so there is nothing to save to. Even
    // with no changes given, that must not pass for a success.
    expect(await tickets.save({ ...newTicket('Lost'), localId: 9 }, {})).toMatchObject({ outcome: 'failed' });
  });
});
