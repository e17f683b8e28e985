/*
 * Checks what a sync makes of ticket work done without a signal, from the phone's rows and files
 * through to the server's tables. A test typically stores changes offline, makes chosen server
 * calls fail through `server.mishap`, calls `sync()`, and compares the server with what still
 * waits on the phone. The database, server and file map are shared by the helpers and replaced
 * before each test. Ticket 5 and its entry 6 are on the server from the start, so expected tables
 * include them.
 */
import { TestBed } from '@angular/core/testing';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { ImageFiles } from '@/domain/Images/deviceTextStore';
import { setSignal, signIn, untold } from '@/offline/testing/fakePhone';
import { startPhone } from '@/domain/Sync/testing/recordPhone';
import type { ShownTicket } from '../ticket';
import {
  addPhotos,
  countWaiting,
  createTicket,
  newTicket,
  syncTickets,
  TicketServer,
} from './testing/ticketPhone';
import { TicketHistoryStore } from './ticketHistoryStore';
import { TicketOfflineDBService } from './ticketOfflineDBService';
import { TicketStore } from './ticketStore';

const old = { id: '5' };
let sql: SqlDatabase;
let server: TicketServer;
let files: Map<string, string>;

const addNote = async (ticket: object, comment: string) =>
  dataOrThrow(await TestBed.inject(TicketHistoryStore).add(ticket, { type: 'comment', comment }));
const valuesOf = (table: string, field: string) => server.tables[table].map((row) => row[field]);
/**
 * Replaces the whole hook, so a second call ends the first mishap. The name must match in full,
 * and the mishap lasts until `server.mishap` is set again.
 */
const failing = (call: string, mishap: ReturnType<TicketServer['mishap']>) =>
  (server.mishap = (made) => (made === call ? mishap : undefined));

/**
 * Leaves the signal on afterwards, so a test that wants more offline work must turn it off again.
 */
function sync() {
  setSignal(server, true);
  return syncTickets();
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
  // All three are made before `startPhone` receives them. A restart within a test passes the same
  // three again, which keeps the stored rows and files.
  [sql, server, files] = [openTestSql(), new TicketServer(), new Map()];
  startPhone(sql, server, files);
  setSignal(server, false);
});

it('numbers tickets in the order made, and holds back all of one that gets no number', async () => {
  const first = await createTicket('First');
  await addNote(first, 'Waits');
  await addPhotos(first, 'a');
  await createTicket('Second');
  await createTicket('Third');
  let asked = 0;
  // `asked` goes up only for calls that ask for a number, so just the first of them fails. That is
  // the one for “First”.
  server.mishap = (call) => (call.endsWith('getNewTicketNumber') && !asked++ ? 500 : undefined);

  expect((await sync()).needsRetry).toBe(true);
  // The four are the ticket “First”, its note, the entry that holds its photo, and the photo
  // itself. The other two tickets have gone up.
  expect([server.logged, await countWaiting(sql)]).toEqual([['Error: Failed to get ticket number'], 4]);
  await syncTickets('quiet');
  // The failed request used up no number: the old ticket has 1000, “Second” and “Third” follow,
  // and “First” gets 1003 because it goes up in the later sync.
  expect(server.tables['Ticket'].slice(1)).toMatchObject([
    { name: 'Second', ticketNumber: '1001', descriptionLang: 'en', descriptionEn: 'Mop it up' },
    { name: 'Third', ticketNumber: '1002' },
    { name: 'First', ticketNumber: '1003' },
  ]);
  expect(await countWaiting(sql)).toBe(0);
});

it('uploads three photos at a time, and takes up those that fail in the same run', async () => {
  await addPhotos(old, ...'abcdefghij');
  let [uploads, running, most] = [0, 0, 0];
  server.mishap = async (call) => {
    if (call !== 'POST saveImage.php') return undefined;
    const n = ++uploads;
    most = Math.max(most, ++running);
    // Keeps the upload open for a moment, so that others can start meanwhile and `running` can
    // rise above one.
    await new Promise((resolve) => setTimeout(resolve));
    running--;
    return n === 4 || n === 7 ? 500 : undefined;
  };
  await sync();
  // Ten first tries plus one more for the 4th and the 7th make 12 uploads. The second tries are
  // numbers 11 and 12, which succeed. The files stay on the phone after the upload.
  expect([most, uploads, files.size]).toEqual([3, 12, 10]);
  expect(valuesOf('TicketImage', 'name').sort()).toEqual([...'abcdefghij']);
});

it('lets a photo go that nobody looks at for two months, but none that waits', async () => {
  await addPhotos(old, 'seen', 'forgotten');
  await sync();
  setSignal(server, false);
  await addPhotos(old, 'waits');
  // The waiting photo belongs to the user before, and must be kept while someone else is signed
  // in.
  signIn('8');
  const photos = TestBed.inject(ImageFiles);
  // Read before the clock is replaced, so that the days count from one fixed start and don't add
  // up.
  const began = Date.now();
  for (const day of [0, 30, 60, 90]) {
    vi.spyOn(Date, 'now').mockReturnValue(began + day * 24 * 60 * 60 * 1000);
    // Reading counts as looking at the photo: “seen” is never more than 30 days unread, while
    // “forgotten” reaches 60 and goes.
    expect(await photos.read('seen')).toBe('picture seen');
    await photos.removeOldCopies();
    const left = [...files.keys()].map((name) => name.split('/').at(-1));
    expect([day, new Set(left)]).toEqual([
      day,
      new Set(['waits.txt', 'seen.txt', ...(day < 60 ? ['forgotten.txt'] : [])]),
    ]);
  }
});

it('leaves none of its checks in the cache, which would grow with every photo', async () => {
  await addPhotos(old, 'a');
  await sync();
  expect((await sql.execute(`SELECT url FROM Requests WHERE url LIKE '%ForSync'`)).rows).toEqual([]);
});

it('counts two tries in one run as one failed sync', async () => {
  await addPhotos(old, 'a');
  // Without its file the photo can't be uploaded, however often it is tried.
  files.clear();
  await sync();
  await sync();
  // The failure shows up at the third sync. If both tries of a run counted, two syncs would make
  // four and it would be here already. The one row that waits at the end is the photo, as its
  // entry has gone up.
  expect(await untold()).toEqual([]);
  await sync();
  expect([(await untold()).length, await countWaiting(sql)]).toEqual([1, 1]);
});

it.each([
  ['ticket', 'Ticket/getTicketForSync', 'Ticket'],
  ['entry', 'TicketHistory/getHistoryEntryForSync', 'TicketHistory'],
])('keeps photos whose %s is out of sight, and sends them when it is back', async (_, check, table) => {
  await addPhotos(old, 'a');
  failing(`POST ${check}`, 'Wi-Fi page');
  await sync();
  server.mishap = () => undefined;
  // `splice(0)` empties the table in place and hands back its rows. The first sync got no usable
  // answer to the check; this one is told that the parent doesn't exist.
  const seen = server.tables[table].splice(0);
  await sync();
  expect([files.size, server.pictures.size, (await untold()).length]).toEqual([1, 0, 1]);
  server.tables[table].push(...seen);
  await sync();
  expect([server.pictures.size, await countWaiting(sql), await untold()]).toEqual([1, 0, []]);
});

it('makes nothing again whose row could not be deleted, even on a server that ignores keys', async () => {
  // A repeated create would now make a second record, so the phone itself has to remember what the
  // server already has.
  server.knowsKeys = false;
  await addPhotos(await createTicket('Spill'), 'a');
  for (const table of ['Tickets', 'TicketHistory', 'TicketImage']) {
    // Makes the phone fail to delete a row after its upload, one table per round. The trigger is
    // dropped before the next round, which reuses its name.
    await sql.execute(`CREATE TRIGGER Full BEFORE DELETE ON ${table} BEGIN SELECT RAISE(ABORT, 'Full'); END`);
    await sync();
    await sql.execute('DROP TRIGGER Full');
  }
  await sync();
  // One ticket, one entry and one photo more than at the start. Anything sent twice would raise
  // one of these counts.
  expect(Object.values(server.tables).map((rows) => rows.length)).toEqual([2, 2, 1, 1]);
  expect([valuesOf('Ticket', 'ticketNumber'), await countWaiting(sql)]).toEqual([['1000', '1001'], 0]);
  expect(server.logged).toContain('Error: Failed to delete local ticket');
});

describe.each(['note', 'photo'])('a %s that is deleted', (kind) => {
  const create = kind === 'note' ? 'POST TicketHistory' : 'POST TicketImage';
  // Set before each test, so the cases below must read it when they run and not when the table is
  // built.
  let remove: () => Promise<unknown>;

  beforeEach(async () => {
    if (kind === 'note') {
      const note = await addNote(old, 'Wrong ticket');
      remove = () => TestBed.inject(TicketHistoryStore).remove(note);
    } else {
      // Only the photo is deleted. Its entry still goes up, without a comment, which is why the
      // check below filters out empty comments.
      const [id] = (await addPhotos(old, 'a')).localImageIds;
      remove = () =>
        TestBed.inject(TicketOfflineDBService)
          .deleteImage(id, 'Tickets')
          .then(() => files.clear());
    }
  });

  it.each([
    ['before the sync', () => remove()],
    [
      'while its parent is checked',
      () => (deleteAt(kind === 'note' ? 'TicketForSync' : 'EntryForSync'), sync()),
    ],
    ['while its create is under way', () => (deleteAt(create), sync())],
    ['after a lost reply', () => (failing(create, 'lost reply'), sync().then(remove))],
    [
      'after its upload and a restart',
      () =>
        sync()
          .then(() => startPhone(sql, server, files))
          .then(remove),
    ],
  ])('%s is not left on the server', async (_, steps) => {
    await steps();
    // The sync that follows runs undisturbed, so a deletion that was cut short or came too late
    // has its chance to reach the server.
    server.mishap = () => undefined;
    await sync();
    expect([valuesOf('TicketHistory', 'comment').filter(Boolean), server.tables['TicketImage']]).toEqual([
      ['Old note'],
      [],
    ]);
    expect([await countWaiting(sql), await untold()]).toEqual([0, []]);
  });

  function deleteAt(end: string): void {
    // Deletes while the matching call is still open. `void` makes the hook give undefined, so the
    // call itself meets no mishap.
    server.mishap = async (call) => void (call.endsWith(end) && (await remove()));
  }
});

it('keeps a deletion mark until the server has deleted the entry, or has it no more', async () => {
  const history = TestBed.inject(TicketHistoryStore);
  await history.remove({ id: '6' });
  // The server has no entry 99. Its mark is cleared at the first sync, so only the one for entry 6
  // waits.
  await history.remove({ id: '99' });
  failing('DELETE TicketHistory/6', 500);
  await sync();
  expect([server.logged, await countWaiting(sql)]).toEqual([['Error: Failed to delete ticket history'], 1]);
  // The server still has entry 6 here, but the mark hides it from the screen.
  expect(await history.load(old)).toEqual([]);
  server.mishap = () => undefined;
  await sync();
  expect([server.tables['TicketHistory'], await countWaiting(sql)]).toEqual([[], 0]);
});

it('reads a touched ticket again once, and at the next sync if that fails', async () => {
  await addNote(old, 'One');
  await addPhotos(old, 'a');
  failing('POST Ticket/getTicket', 500);
  await expect(sync()).rejects.toThrow();
  server.mishap = () => undefined;
  await sync();
  await sync();
  // The note and the photo touch the same ticket, which costs one read per sync: one that fails,
  // one that succeeds, and none at the third sync. The exact comparison leaves out
  // `getTicketForSync`.
  expect(server.addresses.filter((call) => call === 'POST Ticket/getTicket')).toHaveLength(2);
});

describe('the checklist of a ticket', () => {
  const change = async (...all: ShownTicket['status'][]) => {
    // Saved one after another, as the last status is the one that decides.
    for (const status of all)
      await TestBed.inject(TicketStore).save({ ...newTicket('Old'), ...old }, { status });
  };
  const isResult = () => server.tables['Checklist'][0]['isResults'] === '1';

  it.each([
    [['Completed'], true],
    [['Completed', 'Skipped'], true],
    [['Completed', 'Open'], false],
  ] as const)('that was marked %j without a signal ends as a result: %s', async (statuses, ends) => {
    await change(...statuses);
    await sync();
    expect([isResult(), await countWaiting(sql)]).toEqual([ends, 0]);
  });

  it.each([
    ['stays open when a colleague has reopened the ticket before the next try', 'Open', false],
    ['is closed at the next try', 'Completed', true],
  ])('%s', async (_, status, ends) => {
    await change('Completed');
    failing('POST Checklist/setResultForActiveChecklistsInTicket', 500);
    await sync();
    // The ticket was saved and only the closing of its checklist failed, so the next try has just
    // that left to achieve.
    expect([isResult(), server.tables['Ticket'][0]['status']]).toEqual([false, 'Completed']);
    server.tables['Ticket'][0]['status'] = status;
    server.mishap = () => undefined;
    // After a restart.
    startPhone(sql, server, files);
    await sync();
    expect([isResult(), await countWaiting(sql)]).toEqual([ends, 0]);
  });
});

it("sends nothing of one user's under the next", async () => {
  await addPhotos(await createTicket('Spill'), 'a');
  signIn('8');
  await sync();
  // No addresses at all means that not even a check or a request for a number went out.
  expect([server.addresses, await TestBed.inject(TicketOfflineDBService).getLocalTickets()]).toEqual([
    [],
    [],
  ]);
});
