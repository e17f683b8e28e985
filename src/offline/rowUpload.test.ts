/*
 * Uploads local history rows to a fake server that can lose a reply, refuse or fail a request, or
 * be out of reach, and checks what it took and what stays on the phone. Before each test in the
 * `describe` block, a new server and database get one history row and one photo that points to it.
 * The tests set `server.trouble`, which gets the number of the request, counted from 0, and then
 * upload the row one or more times. A repeat must not make a second record, so `server.made` is
 * compared as well as the rows left. The last test stands apart and restarts the app over the same
 * database and server.
 */
import { TestBed } from '@angular/core/testing';
import { LocalRows, type LocalRow, type LocalTable } from './localRows';
import { RowUpload, type BulkSteps, type RecordSteps } from './rowUpload';
import type { SyncRun } from './syncRun';
import { FakeServer, newRun, sendQueue, setSignal, startApp, untold } from './testing/fakePhone';
import { history, historySteps, images, JobHistoryService, openWithJobTables } from './testing/jobTables';

describe('the upload of a local row', () => {
  let server: FakeServer;
  let app: ReturnType<typeof startApp>;
  let rows: LocalRows;
  let localId: number;
  const rowsOf = (table: LocalTable) => rows.find(table);

  // Reads the row anew each time, because an earlier try may have changed it in the table. With no
  // history row left, `row` would be undefined, so call it only while one is waiting.
  async function upload(more: Partial<RecordSteps> = {}, run: SyncRun = newRun()) {
    const [row] = await rowsOf(history);
    return TestBed.inject(RowUpload).upload(run, row, { ...historySteps(), ...more });
  }

  beforeEach(async () => {
    server = new FakeServer();
    app = startApp(await openWithJobTables(), server);
    setSignal(server, true);
    rows = TestBed.inject(LocalRows);
    localId = await rows.insert(history, { type: 'first' });
    // The photo knows its parent only by the local id here. Its `historyId` is filled once the
    // history row has its id from the server.
    await rows.insert(images, { name: 'photo', localHistoryId: localId });
  });

  it('makes one record although the signal goes with its reply, and hands the id to its photos', async () => {
    server.trouble = () => (setSignal(server, false), 'lost reply');
    expect(await upload()).toEqual({ outcome: 'waits' });
    server.trouble = () => undefined;
    setSignal(server, true);
    await sendQueue();
    // Sending the request queue adds no request: the row waits in its own table, and only another
    // upload repeats the create.
    expect(server.arrived).toHaveLength(1);

    expect(await upload({}, newRun('quiet'))).toEqual({ outcome: 'sent', data: '1' });
    expect(server.made).toEqual(['{"type":"first"}']);
    expect([await rowsOf(history), await rowsOf(images)]).toMatchObject([[], [{ historyId: '1' }]]);
  });

  it('follows the create with a save when the row was edited after a lost reply', async () => {
    // Request 0 is the create whose reply is lost, and 1 repeats it. Request 2 is the save of the
    // edit and fails with 500, so the quiet run has only that save left to send, as request 3.
    server.trouble = (n) => (n === 0 ? 'lost reply' : n === 2 ? 500 : undefined);
    await upload();
    await rows.update(history, localId, { type: 'edited' });
    await upload();
    await upload({}, newRun('quiet'));
    expect(server.addresses.slice(2)).toEqual(['Tickets/JobHistory/1', 'Tickets/JobHistory/1']);
    expect([server.made, await rowsOf(history)]).toEqual([
      ['{"type":"first"}', '{"id":"1","type":"edited"}'],
      [],
    ]);
    // The row is gone by now, so an edit has to fail aloud instead of vanishing without a word.
    await expect(rows.update(history, localId, { type: 'too late' })).rejects.toThrow();
  });

  it('sends after the create only what was edited since it first went out', async () => {
    await rows.update(history, localId, { author: 'Ann' });
    server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
    await upload();
    await rows.update(history, localId, { type: 'edited' });
    await upload();
    // `author` was set before the first try and went out with the create, so the save that follows
    // has `type` alone.
    expect(server.made).toEqual(['{"type":"first","author":"Ann"}', '{"id":"1","type":"edited"}']);
  });

  it('sends what was edited before its first try in one request, also when that has to be repeated', async () => {
    server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
    await rows.update(history, localId, { type: 'edited' });
    await upload();
    await upload();
    expect(server.addresses).toEqual(['Tickets/JobHistory', 'Tickets/JobHistory']);
    expect([server.made, await rowsOf(history)]).toEqual([['{"type":"edited"}'], []]);
  });

  it('keeps an edit that is made while the row is under way', async () => {
    // The edit starts while the request is under way and isn't awaited. `void` turns the result
    // into undefined, so requests 0 and 1 still succeed.
    server.trouble = (n) => void (n < 2 && rows.update(history, localId, { type: `edit ${n}` }));
    const run = newRun();
    await upload({}, run);
    expect(run.needsRetry).toBe(true);
    await upload();
    expect([server.made.at(-1), await rowsOf(history)]).toEqual(['{"id":"1","type":"edit 1"}', []]);
    expect(server.addresses.filter((address) => address === 'Tickets/JobHistory')).toHaveLength(1);
  });

  it('gives its id to a screen that was left open, and to a photo that is added there', async () => {
    await upload();
    expect(await rows.serverIdOf(history, localId)).toBe('1');
    await rows.insert(images, { name: 'late', localHistoryId: localId });
    await rows.insert(images, { name: 'of another', localHistoryId: await rows.insert(history, {}) });
    // In order: the photo from the setup, the late one, which gets the id although its parent's
    // row has gone, and one whose parent was never sent and so has no id yet.
    expect((await rowsOf(images)).map((row) => row['historyId'])).toEqual(['1', '1', null]);
  });

  it('stays after its calls when it was updated meanwhile', async () => {
    const finish = (row: LocalRow) => TestBed.inject(RowUpload).finishCalls(newRun(), row, historySteps());
    const [asRead] = await rowsOf(history);
    await rows.update(history, localId, { type: 'second signer' });
    // `asRead` is older than the edit. Removing the row on its account would lose the second
    // signer, so it goes only when the calls are finished with the row as it is now.
    await finish(asRead);
    const [updated] = await rowsOf(history);
    expect(updated).toMatchObject({ type: 'second signer' });
    await finish(updated);
    expect(await rowsOf(history)).toEqual([]);
  });

  it('makes each of several calls of one row once', async () => {
    const [row] = await rowsOf(history);
    const { addSignature } = TestBed.inject(JobHistoryService);
    // Request 1 is the customer's first call. The server has taken it, but its reply is lost, so
    // the second round must not make it again. The signer, given last to `call`, tells the calls
    // of the one row apart.
    server.trouble = (n) => (n === 1 ? 'lost reply' : undefined);
    for (const signer of ['Cleaner', 'Customer', 'Cleaner', 'Customer']) {
      await TestBed.inject(RowUpload).call(
        newRun(),
        row,
        historySteps(),
        (options) => addSignature({ signer }, options),
        signer,
      );
    }
    expect(server.made).toEqual(['{"signer":"Cleaner"}', '{"signer":"Customer"}']);
  });

  it('is set aside with its photos, and its author told, until its parent can be seen again', async () => {
    expect(await upload({ parentExists: async () => false })).toEqual({ outcome: 'setAside' });
    expect(await untold()).toEqual(['It was deleted, or you may no longer see it']);
    expect([await rowsOf(images), server.made]).toMatchObject([[{ name: 'photo' }], []]);
    expect(await upload({ parentExists: async () => true })).toEqual({ outcome: 'sent', data: '1' });
    expect([await rowsOf(images), await untold()]).toMatchObject([[{ historyId: '1' }], []]);
  });

  it('waits while it rests after many failures, and goes at once when it is edited', async () => {
    // Only the date is faked, so promises and real timers go on as usual while the rests are
    // measured by `Date.now()`.
    vi.useFakeTimers({ toFake: ['Date'] });
    server.trouble = (_, body) => (body.includes('first') ? 500 : undefined);
    const steps = { parentExists: async () => true };
    const outcomes: unknown[] = [];
    for (const kind of ['full', 'full', 'full', 'quiet'] as const) {
      outcomes.push((await upload(steps, newRun(kind))).outcome);
      vi.advanceTimersByTime(60_000);
    }
    // The full runs try at minutes 0, 1 and 2, whatever rests. The row has then been failing for 2
    // minutes and rests for 4, so the quiet run at minute 3 sends nothing and the count stays at
    // 3.
    expect([outcomes, server.arrived.length]).toEqual([['waits', 'waits', 'setAside', 'waits'], 3]);
    // At minute 4 the rest would still last, so it is the edit that lets the quiet run send. The
    // new body no longer has the word that the server fails on.
    await rows.update(history, localId, { type: 'edited' });
    expect(await upload(steps, newRun('quiet'))).toMatchObject({ outcome: 'sent' });
    vi.useRealTimers();
  });

  it('ends no session when the check of its parent is forbidden, and never asks the cache', async () => {
    const { get } = TestBed.inject(JobHistoryService);
    const parentExists: RecordSteps['parentExists'] = (_, options) => get.liveOnly(5, options).then(Boolean);
    // Request 0, the plain `get`, is answered with null, and each later one is forbidden. The
    // check uses `liveOnly`, so that an earlier answer can't decide whether the parent exists.
    server.trouble = (n) => (n ? 403 : { reply: '{"data":null}' });
    await get(5);
    expect(await upload({ parentExists })).toEqual({ outcome: 'setAside' });
    expect(app.forceLogout).not.toHaveBeenCalled();
    setSignal(server, false);
    await upload({ parentExists });
    expect(await rowsOf(history)).toHaveLength(1);
  });

  it('keeps it when the server forbids it, tells its author once and leaves them signed in', async () => {
    server.trouble = () => 403;
    // The second sync tries again, hence two requests, but adds no second notice for the author.
    for (let sync = 0; sync < 2; sync++) expect(await upload()).toEqual({ outcome: 'setAside' });
    expect([(await untold()).length, server.arrived.length]).toEqual([1, 2]);
    expect(await rowsOf(history)).toHaveLength(1);
    expect(app.forceLogout).not.toHaveBeenCalled();
  });
});

it('creates rows that go in one call once, wherever the app is stopped', async () => {
  async function uploadAll() {
    const steps: BulkSteps = {
      ...historySteps(),
      createAll: async (_, options) => {
        await TestBed.inject(JobHistoryService).addSignature({ signer: 'all' }, options);
        // The reply pairs each new id with its local one, such as 101 with 1. This relies on the
        // three rows being the first in a new database, with local ids 1 to 3.
        return { outcome: 'saved', data: [1, 2, 3].map((localId) => ({ id: 100 + localId, localId })) };
      },
    };
    await TestBed.inject(RowUpload).uploadAll(newRun(), await TestBed.inject(LocalRows).find(history), steps);
  }

  // Each round lets the app live a little longer on a new database and server. The round in which
  // the upload finishes before the app is stopped ends the loop, after its own checks.
  for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
    const [sql, server] = [await openWithJobTables(), new FakeServer()];
    startApp(sql, server);
    for (const type of 'abc') await TestBed.inject(LocalRows).insert(history, { type });
    // The rows were inserted by an app without a limit, so only the upload can be cut short.
    const { death } = startApp(sql, server, { stepsToLive: stops / 2 });
    end = await Promise.race([uploadAll(), death]);
    startApp(sql, server);
    // The restarted app has to finish from what the database holds. If the first upload was
    // complete, no rows are left and nothing more may be made.
    await uploadAll();
    expect([server.made.length, await TestBed.inject(LocalRows).find(history)]).toEqual([1, []]);
  }
});
