import { TestBed } from '@angular/core/testing';
import { LocalRows, type LocalTable } from './localRows';
import { RowUpload, type RecordSteps } from './rowUpload';
import type { SyncRun } from './syncRun';
import { FakeServer, newRun, sendQueue, setSignal, startApp, untold } from './testing/fakePhone';
import { history, historySteps, images, JobHistoryService, openWithJobTables } from './testing/jobTables';

describe('the upload of a local row', () => {
  let server: FakeServer;
  let app: ReturnType<typeof startApp>;
  let rows: LocalRows;
  let localId: number;
  const rowsOf = (table: LocalTable) => rows.find(table);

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
    await rows.insert(images, { name: 'photo', localHistoryId: localId });
  });

  it('makes one record although the signal goes with its reply, and hands the id to its photos', async () => {
    server.trouble = () => (setSignal(server, false), 'lost reply');
    expect(await upload()).toEqual({ outcome: 'waits' });
    server.trouble = () => undefined;
    setSignal(server, true);
    await sendQueue();
    await upload({}, newRun('quiet'));
    expect(server.arrived).toHaveLength(1);

    expect(await upload()).toEqual({ outcome: 'sent', data: '1' });
    expect(server.made).toEqual(['{"type":"first"}']);
    expect([await rowsOf(history), await rowsOf(images)]).toMatchObject([[], [{ historyId: '1' }]]);
  });

  it('follows the create with a save when the row was edited after a lost reply', async () => {
    server.trouble = (n) => (n === 0 ? 'lost reply' : n === 2 ? 500 : undefined);
    await upload();
    await rows.update(history, localId, { type: 'edited' });
    await upload();
    await upload({}, newRun('quiet'));
    expect(server.addresses.slice(2)).toEqual(['Tickets/JobHistory/1', 'Tickets/JobHistory/1']);
    expect([server.made, await rowsOf(history)]).toEqual([['{"type":"first"}', '{"type":"edited"}'], []]);
    await expect(rows.update(history, localId, { type: 'too late' })).rejects.toThrow();
  });

  it('keeps an edit that is made while the row is under way', async () => {
    server.trouble = (n) => void (n < 2 && rows.update(history, localId, { type: `edit ${n}` }));
    const run = newRun();
    await upload({}, run);
    expect(run.needsRetry).toBe(true);
    await upload();
    expect([server.made.at(-1), await rowsOf(history)]).toEqual(['{"type":"edit 1"}', []]);
    expect(server.addresses.filter((address) => address === 'Tickets/JobHistory')).toHaveLength(1);
  });

  it('makes each of several calls of one row once', async () => {
    const [row] = await rowsOf(history);
    const { addSignature } = TestBed.inject(JobHistoryService);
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

  it('drops it with its photos when its parent is gone, but not when the check fails', async () => {
    const discard = vi.fn();
    await upload({ parentExists: () => Promise.reject(new Error('No answer')), discard });
    expect(await rowsOf(images)).toHaveLength(1);
    expect(await upload({ parentExists: async () => false, discard })).toEqual({ outcome: 'gone' });
    expect(discard.mock.calls).toMatchObject([[[{ type: 'first' }, { name: 'photo' }]]]);
    expect([await rowsOf(images), server.made, server.logged]).toEqual([[], [], ['No check', 'Gone']]);
  });

  it('keeps it when the server forbids it, tells its author once and leaves them signed in', async () => {
    server.trouble = () => 403;
    for (let sync = 0; sync < 2; sync++) expect(await upload()).toEqual({ outcome: 'setAside' });
    expect([await untold(), server.arrived.length]).toEqual([['No'], 2]);
    expect(await rowsOf(history)).toHaveLength(1);
    expect(app.forceLogout).not.toHaveBeenCalled();
  });
});
