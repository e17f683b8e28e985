/*
 * Checks the full sync from the queued requests through the uploads to the refill, with its dialog
 * and the quiet retry behind it. A new app starts for each test on its own fake server with one
 * stub uploader, so a test steers the request phase through `server.trouble` and the upload phase
 * through what the stub returns. `completed` counts the ends of full syncs alone, since a quiet
 * run emits another event. Tests about time limits and retries switch to fake timers themselves,
 * once the setup has run on real ones.
 */
import { importProvidersFrom } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, TransitionService, UIRouterModule } from '@uirouter/angular';
import { LoginService } from '@/common/Account/loginService';
import { LogoutService } from '@/common/Account/logoutService';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { AppEvents } from '@/common/Utils/appEvents';
import { DeviceFiles } from '@/device/deviceFiles';
import { LocalRows } from '@/offline/localRows';
import { RowUpload } from '@/offline/rowUpload';
import { FakeServer, setSignal, signIn, startApp, writeOffline } from '@/offline/testing/fakePhone';
import { history, historySteps, openWithJobTables } from '@/offline/testing/jobTables';
import { press, shownDialog } from '@/testing/dialogs';
import { OfflineModeService } from './offlineModeService';
import { SendFirst } from './sendFirst';
import { SyncService } from './syncService';
import { UPLOADERS, type Uploader } from './uploader';

const states = [{ name: 'login' }, { name: 'member' }, { name: 'member.home' }];
/**
 * Has to name the folder that `SyncService` removes: a file written anywhere else would still be
 * there after the sync.
 */
const reports = { area: 'cache', name: 'PDFs' } as const;

describe('a sync', () => {
  let server: FakeServer;
  let sync: SyncService;
  let completed: number;
  // What the service asks to have finished before a log-out, caught by the spy so that a test can
  // call it by itself.
  let beforeLogOut: () => Promise<void>;
  const uploader = {
    tables: [history],
    sync: vi.fn<Uploader['sync']>(),
    cacheQueries: vi.fn<() => Promise<void>>(),
  };
  const go = (state: string) => TestBed.inject(StateService).go(state);
  const dialogs = () => document.querySelectorAll('.svDialog').length;

  beforeEach(async () => {
    server = new FakeServer();
    // The one stub serves all tests, so its calls and any replies left over would otherwise leak
    // into the next.
    uploader.sync.mockReset();
    uploader.cacheQueries.mockReset();
    const router = importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true }));
    startApp(await openWithJobTables(), server, {
      providers: [router, { provide: UPLOADERS, useValue: [uploader] }],
    });
    await go('member.home');
    // The spy has to come before `SyncService` is injected, whose constructor hands over the work.
    const logout = vi.spyOn(TestBed.inject(LogoutService), 'finishFirst');
    logout.mockImplementation((work) => void (beforeLogOut = work));
    sync = TestBed.inject(SyncService);
    completed = 0;
    TestBed.inject(AppEvents).on('syncComplete', () => completed++);
  });
  // A test that fails halfway would otherwise leave its frozen clock to the next.
  afterEach(() => vi.useRealTimers());

  function changeOffline(path = 'Janitorial/Customer/1', body: object = { notes: 'Key' }) {
    return writeOffline(server, [path, body]);
  }

  /** Holds the sync in its uploads until the function that it gives is called. */
  function holdUploads(): () => void {
    let letGo!: () => void;
    // Only the next call hangs. The promise runs its function at once, so `letGo` is set before it
    // is returned.
    uploader.sync.mockReturnValueOnce(new Promise((resolve) => (letGo = resolve)));
    return letGo;
  }

  it('sends the queue, then uploads, then refills the cache, behind one dialog that a second sync joins', async () => {
    await changeOffline();
    await TestBed.inject(DeviceFiles).writeText(reports, 'report.pdf', '');
    const letGo = holdUploads();
    // The first call sets `running` before it awaits anything, so the second finds that run and
    // joins it.
    const both = Promise.all([sync.sync(), sync.sync()]);
    await shownDialog('syncing');
    await vi.waitFor(() => expect(uploader.sync).toHaveBeenCalled());
    // With the uploads held, the queue has gone out but no read of the refill has, which shows the
    // order of the phases.
    expect([server.addresses, dialogs()]).toEqual([['Janitorial/Customer/1'], 1]);

    letGo();
    await both;
    expect(server.addresses).toContain('Janitorial/Customer/getCustomerBuildingsForUser');
    expect(uploader.cacheQueries).toHaveBeenCalledOnce();
    expect(await TestBed.inject(DeviceFiles).list(reports)).toEqual([]);
    // Two calls but one `syncComplete`, the event that also closes the dialog.
    expect([completed, dialogs()]).toEqual([1, 0]);
  });

  it('ends without the refill when an upload fails', async () => {
    uploader.sync.mockRejectedValue(new Error('Failed'));
    await sync.sync();
    // The phase logs its own line and throws, then the catch around all phases logs the general
    // one.
    expect(server.logged).toEqual(['Error: Failed to sync tickets/inspections', 'Error: Sync failed']);
    // No address means that the refill was skipped. The end is announced all the same, or the
    // dialog would stay open.
    expect([server.addresses, completed]).toEqual([[], 1]);
  });

  it('opens the server session again unless it follows a sign-in, and needs somebody signed in', async () => {
    const setSession = vi.spyOn(TestBed.inject(LoginService), 'setSession');
    await sync.sync(true);
    expect(setSession).not.toHaveBeenCalled();
    await sync.sync();
    expect(setSession).toHaveBeenCalledOnce();
    await go('login');
    await sync.sync();
    // The third sync returned before it made a run, so the count stays at the two before it.
    expect(completed).toBe(2);
  });

  it('goes first where all changes have to be sent, and asks only about those that it couldn’t send', async () => {
    const goesOn = () => TestBed.inject(SendFirst).runQueue('Without them?');
    await changeOffline();
    expect(await goesOn()).toBe(true);
    // The one sync emptied the queue, so `runQueue` went on without a question.
    expect([server.made, completed]).toEqual([['{"notes":"Key"}'], 1]);

    await changeOffline();
    server.trouble = () => 422;
    const answer = goesOn();
    await shownDialog('could not be saved');
    await press('OK');
    await shownDialog('Without them?');
    await press('Cancel');
    expect(await answer).toBe(false);
    // The change still waits but was refused, so it isn't in the set that `runQueue` makes at its
    // start. It goes on without a third sync.
    expect([await goesOn(), completed]).toEqual([true, 2]);
  });

  it('goes first for what an outage had held back too, though its author was told', async () => {
    await changeOffline();
    server.trouble = () => 503;
    // The notice comes after three syncs that met the outage, not after the first.
    for (let signal = 0; signal < 3; signal++) await sync.sync();
    await shownDialog('could not be saved');
    await press('OK');
    server.trouble = () => undefined;
    expect(await TestBed.inject(SendFirst).runQueue('Without them?')).toBe(true);
    // Needed besides the `true` above, which would also come if the change weren't counted and no
    // sync had started.
    expect(server.made).toEqual(['{"notes":"Key"}']);
  });

  it('leaves the screen on show as it is', async () => {
    const entered: unknown[] = [];
    // Registered after the setup went to `member.home`, so only a transition during the sync would
    // be noted.
    TestBed.inject(TransitionService).onSuccess({}, (change) => void entered.push(change.to().name));
    await sync.sync();
    expect([completed, entered]).toEqual([1, []]);
  });

  it('gives up on a request that never ends, and sends it later by itself', async () => {
    await changeOffline();
    // Only the first request hangs, so the retry gets through.
    server.trouble = (n) => (n === 0 ? 'hang' : undefined);
    vi.useFakeTimers();
    void sync.sync(true);
    await vi.waitFor(() => expect(server.arrived).toHaveLength(1));
    await vi.advanceTimersByTimeAsync(requestTimeLimit);
    await vi.waitFor(() => expect(completed).toBe(1));
    expect(server.made).toEqual([]);
    // The first pause of `QuietSync`. Its run sends the change but leaves `completed` at 1.
    await vi.advanceTimersByTimeAsync(5_000);
    expect([server.made, completed]).toEqual([['{"notes":"Key"}'], 1]);
  });

  it('frees the app when the web site opens no session in time, and goes on behind it', async () => {
    let answer!: () => void;
    const session = new Promise<void>((resolve) => (answer = resolve));
    const setSession = vi.spyOn(TestBed.inject(LoginService), 'setSession').mockReturnValueOnce(session);
    vi.useFakeTimers();
    const first = sync.sync();
    await shownDialog('syncing');
    await vi.advanceTimersByTimeAsync(requestTimeLimit);
    // `sync` gives false once the limit has passed: the dialog is gone, but the run itself hasn't
    // ended.
    expect([await first, dialogs(), completed]).toEqual([false, 0, 0]);
    const logOut = beforeLogOut();
    // The plain string wins the race only while the log-out is still held up by the open session.
    expect(await Promise.race([logOut, 'waits'])).toBe('waits');
    const letGo = holdUploads();
    answer();
    await logOut;
    await vi.waitFor(() => expect(uploader.sync).toHaveBeenCalledOnce());
    letGo();
    await vi.waitFor(() => expect(completed).toBe(1));

    const letSecondGo = holdUploads();
    setSession.mockResolvedValueOnce();
    const second = sync.sync();
    await shownDialog('syncing');
    // The limit covers only the opening of the session, and its timer is cleared once that is
    // done. Slow uploads therefore keep the dialog, even after twice the time.
    await vi.advanceTimersByTimeAsync(2 * requestTimeLimit);
    expect(dialogs()).toBe(1);
    letSecondGo();
    expect(await second).toBe(true);
  });

  it('is started for a local row when the app opens, and retries its upload quietly', async () => {
    const rows = TestBed.inject(LocalRows);
    // The rows go through the real `RowUpload`, so the retry comes from the server's 429 and not
    // from a flag set by the test.
    uploader.sync.mockImplementation(async (run) => {
      for (const row of await rows.find(history))
        await TestBed.inject(RowUpload).upload(run, row, historySteps());
    });
    setSignal(server, true);
    await TestBed.inject(OfflineModeService).setUpOfflineDatabase();
    // Without a waiting row the app opens with neither a dialog nor a sync.
    expect(dialogs() + completed).toBe(0);

    await rows.insert(history, { type: 'note' });
    server.trouble = (n) => (n === 0 ? 429 : undefined);
    vi.useFakeTimers();
    await TestBed.inject(OfflineModeService).setUpOfflineDatabase();
    await vi.waitFor(() => expect(completed).toBe(1));
    expect(server.made).toEqual([]);
    await vi.advanceTimersByTimeAsync(5_000);
    expect([server.made, completed]).toEqual([['{"type":"note"}'], 1]);
  });

  it('is followed by a quiet retry for a row that is stored with a signal, during it or after it', async () => {
    const store = () => TestBed.inject(LocalRows).insert(history, { type: 'note' });
    // Stored while the full sync runs, so the event only marks that run for a retry. The later
    // `store` meets no run and starts the quiet timer directly.
    uploader.sync.mockImplementationOnce(async () => void (await store()));
    setSignal(server, true);
    vi.useFakeTimers();
    await sync.sync(true);
    await vi.advanceTimersByTimeAsync(60_000);
    await store();
    await vi.advanceTimersByTimeAsync(60_000);
    // After a quiet run at 5 seconds another retry would start 10 seconds later, well within the
    // minute. The exact list thus shows that none follows without need.
    expect(uploader.sync.mock.calls.map(([run]) => run.kind)).toEqual(['full', 'quiet', 'quiet']);
  });

  it('waits for a quiet retry that is under way, so that no row goes out twice at once', async () => {
    uploader.sync.mockImplementationOnce(async (run) => void (run.needsRetry = true));
    setSignal(server, true);
    vi.useFakeTimers();
    await sync.sync(true);
    const letGo = holdUploads();
    await vi.advanceTimersByTimeAsync(5_000);
    const second = sync.sync(true);
    await vi.advanceTimersByTimeAsync(1_000);
    // The second full sync has begun but waits in `quietSync.stop()`, so it hasn't reached the
    // uploader.
    expect(uploader.sync.mock.calls.map(([run]) => run.kind)).toEqual(['full', 'quiet']);
    letGo();
    await second;
    await vi.advanceTimersByTimeAsync(60_000);
    // Full, quiet, full: the quiet run that was stopped plans no further one.
    expect(uploader.sync).toHaveBeenCalledTimes(3);
  });

  it('tells once what the server refused, and why', async () => {
    await changeOffline();
    for (let time = 0; time < 2; time++)
      await changeOffline('Janitorial/CustomerBuilding', { buildingname: '<Annex>' });
    server.trouble = () => 422;
    await sync.sync();
    const { textContent } = await shownDialog('These changes could not be saved');
    expect(textContent).toContain('Changing the notes of a customerNo');
    // Two equal changes share one line. The name keeps its angle brackets in `textContent`, which
    // it would lose if it were read as markup.
    expect(textContent).toContain('2 times: Adding the customer building “<Annex>”No');
    await press('OK');

    await changeOffline('Janitorial/UserAccess/updateLanguage');
    await sync.sync();
    // The earlier refusals were told already and don't come up again.
    expect((await shownDialog('Changing a setting')).textContent).not.toContain('customer');
    await press('OK');
  });

  it('is made anew for somebody who signs in while that of the last user still runs', async () => {
    const letGo = holdUploads();
    void sync.sync();
    await vi.waitFor(() => expect(uploader.sync).toHaveBeenCalled());
    // Makes the held run an orphan, which the next `sync` waits out instead of joining.
    TestBed.inject(AppEvents).emit('loggedOut');
    signIn('8');
    await changeOffline();
    const second = sync.sync(true);
    letGo();
    await second;
    expect(server.made).toEqual(['{"notes":"Key"}']);
  });
});
