/*
 * Plays out server outages of minutes to hours on a simulated phone, and checks what the server
 * carries out, how often and in which order, and how long the user is kept waiting. A test leaves
 * work waiting, puts trouble on the fake server and then moves a fake clock on, because later
 * tries depend on time passing. `start` renews the server, the database and the app before each
 * test, and has to finish before the clock is moved. `sync` stands for a signal that returns,
 * `pass` for time in which nobody touches the phone.
 */
import { importProvidersFrom, type ProviderToken } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { adds, sumsUp } from '@/common/Requests/subject';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { InspectionSyncService } from '@/domain/Inspections/offline/inspectionSyncService';
import { InspectionTicketRequests } from '@/domain/Inspections/offline/inspectionTicketRequests';
import { InspectStore } from '@/domain/Inspections/offline/inspectStore';
import { InspectionServer } from '@/domain/Inspections/offline/testing/inspectionPhone';
import { addPhotos, countWaiting, TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { TicketSyncService } from '@/domain/Tickets/offline/ticketSyncService';
import { setSignal, write, writeOffline, type Trouble } from '@/offline/testing/fakePhone';
import { startPhone, type RecordServer } from './testing/recordPhone';
import { SyncService } from './syncService';
import { UPLOADERS, type Uploader } from './uploader';

const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
type Change = Parameters<typeof writeOffline>[1];
const states = [{ name: 'member' }, { name: 'member.home' }];

describe('an outage of hours', () => {
  let server: RecordServer;
  let sql: SqlDatabase;
  // Written only when the sync dialog closes, so a sync that opens none leaves the time of the one
  // before.
  let covered: number;

  async function start(newServer: RecordServer, uploader: ProviderToken<Uploader>): Promise<void> {
    [server, sql] = [newServer, openTestSql()];
    const router = importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true }));
    // Only the uploader under test is provided, and it is looked up late, once the test app
    // exists.
    const uploaders = { provide: UPLOADERS, useFactory: () => [TestBed.inject(uploader)] };
    startPhone(sql, server, new Map(), { providers: [router, uploaders] });
    await TestBed.inject(StateService).go('member.home');
    vi.spyOn(TestBed.inject(ModalService), 'openSyncModal').mockImplementation(() => {
      const [dialog, opened] = [new DialogHandle(), Date.now()];
      void dialog.result.then(() => (covered = Date.now() - opened));
      return dialog;
    });
    // Closed before it is given back, so that code waiting for an answer goes on without a user.
    vi.spyOn(TestBed.inject(ModalService), 'openErrorModal').mockImplementation(() => {
      const dialog = new DialogHandle<void>();
      dialog.close();
      return dialog;
    });
    // A save does so by itself, while time goes on.
    await import('@/offline/requestReplay');
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    // Comes last: the navigation and the import above are awaited while nobody moves the clock.
    vi.useFakeTimers();
  }
  beforeEach(() => start(new TicketServer(), TicketSyncService));
  afterEach(() => void vi.useRealTimers());

  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  /** How long it takes. */
  async function timeOf(work: Promise<unknown>): Promise<number> {
    const start = Date.now();
    let end = 0;
    void work.finally(() => (end = Date.now()));
    // The clock moves only in these steps of 100 ms, so a result is rounded up to the next step:
    // work of 250 ms counts as 300. `end` can serve as the flag because `Date.now()` is never 0
    // here.
    while (!end) await pass(second / 10);
    return end - start;
  }
  /** Gives how long its dialog covers the app. */
  async function sync(): Promise<number> {
    await timeOf(TestBed.inject(SyncService).sync(true));
    return covered;
  }

  /** An action on a room, which is known by its number. */
  const change = (n: number, id = String(n), name = 'setRoom'): [string, object, string[]] => [
    `Janitorial/Users_areaRoom/${name}`,
    { id, n },
    ['id'],
  ];
  const numbers = (bodies: string[]) => bodies.map((body) => (JSON.parse(body) as { n?: number }).n);
  const made = () => numbers(server.made);
  // Each call replaces the rule before it, and `fail(undefined)` makes the server well again. A
  // body that isn't a JSON object, or has no `n`, is never troubled.
  const fail = (trouble: Trouble, isMeant: (n: number) => boolean = () => true) =>
    (server.trouble = (_, body) => {
      const [n] = body.startsWith('{') ? numbers([body]) : [];
      return n !== undefined && isMeant(n) ? trouble : undefined;
    });

  it('costs a phone with 15 photos a few MB an hour, also when the signal comes and goes', async () => {
    setSignal(server, false);
    await addPhotos({ id: '5' }, ...Array.from({ length: 15 }, (_, n) => `photo ${n}`));
    setSignal(server, true);
    let uploads = 0;
    // The comma expression counts the upload and then answers it with status 500.
    server.mishap = (call) => (call === 'POST saveImage.php' ? (uploads++, 500) : undefined);
    await sync();
    expect(uploads).toBe(15);
    await sync();
    await sync();
    // The first sync tries all 15. The two after it may add 6 together, since `PhotoUpload` passes
    // over resting photos once enough uploads of the run have failed.
    expect(uploads).toBeLessThanOrEqual(21);
    // Counted afresh for the hour alone: at most 24 uploads, which is 24 × 400 kB = 9.6 MB.
    uploads = 0;
    await pass(hour);
    // Of 400 kB each.
    expect(uploads).toBeLessThan(25);
    await pass(7 * hour);

    // After more than eight hours of failures, the next try may still be no further off than ten
    // minutes.
    server.mishap = () => undefined;
    await pass(10 * minute);
    expect(await countWaiting(sql)).toBe(0);
  });

  it('makes a room a few times on a server that stores it, fails and ignores request keys', async () => {
    server.knowsKeys = false;
    await writeOffline(server, change(1));
    fail('gateway');
    for (let signal = 0; signal < 3; signal++) await sync();
    await pass(8 * hour);
    // Without request keys each try that is stored makes another room, so the number of rooms is
    // the number of tries.
    const tries = server.made.length;
    expect(tries).toBeLessThanOrEqual(15);
    fail(undefined);
    await pass(2 * hour);
    // Exactly one more: the first success has to take the change out of the queue, or two hours
    // would bring further copies.
    expect(server.made).toHaveLength(tries + 1);
  });

  it.each([
    [1, false],
    [4, false],
    [4, true],
  ])('holds up a save by no more than 35 s behind %i that hang (itself too: %s)', async (count, hangs) => {
    // All are changes of record 5, each under an action of its own, `set0` to `set3` for a count
    // of 4. The save of `n` = 9 below therefore has them all ahead of it.
    await writeOffline(server, ...Array.from({ length: count }, (_, n) => change(n, '5', `set${n}`)));
    fail(503);
    for (let signal = 0; signal < 3 * count; signal++) await sync();
    await pass(hour);
    fail('hang', (n) => hangs || n < 9);
    for (let save = 0; save < 2; save++) {
      // The limit is the same behind one change as behind four, so the waits for older changes
      // must not add up.
      expect(await timeOf(write(...change(9, '5')))).toBeLessThanOrEqual(35 * second);
    }
    expect(made()).toEqual(hangs ? [] : [9, 9]);
  });

  it.each([1, 3])(
    'saves at once behind an older change of the record that had hung in %i syncs',
    async (syncs) => {
      await writeOffline(server, change(1, '5', 'setAll'));
      fail('hang');
      for (let signal = 0; signal < syncs; signal++) await sync();
      await pass(4 * minute);
      fail(undefined);
      // With steps of 100 ms this allows 900 ms at most, in which the older change also has to go
      // out first.
      expect(await timeOf(write(...change(2, '5')))).toBeLessThan(second);
      expect(made()).toEqual([1, 2]);
    },
  );

  it('covers the app for a minute at most while a table hangs, and sends what others take', async () => {
    // Its `n` of 300 lies just outside the 0 to 299 that hang, and its path belongs to another
    // table.
    const customer: [string, object] = ['Janitorial/Customer/7', { n: 300 }];
    await writeOffline(server, ...Array.from({ length: 300 }, (_, n) => change(n)), customer);
    fail('hang', (n) => n < 300);
    for (let signal = 0; signal < 3; signal++) {
      expect(await sync()).toBeLessThanOrEqual(70 * second);
      await pass(2 * minute);
      expect(made()).toEqual([300]);
    }
    const before = server.arrived.length;
    await pass(hour);
    // With 300 changes waiting, fewer than 30 requests an hour means that they are not each tried
    // again.
    expect(server.arrived.length - before).toBeLessThan(30);
    fail(undefined);
    await pass(10 * minute);
    expect(server.made).toHaveLength(301);
  });

  it('covers the app for no longer while pictures hang, which are given more time', async () => {
    setSignal(server, false);
    await addPhotos({ id: '5' }, 'a', 'b');
    setSignal(server, true);
    // A promise that never settles: only the app's own time limit can end such an upload.
    server.mishap = (call) => (call === 'POST saveImage.php' ? new Promise(() => undefined) : undefined);
    const time = await timeOf(TestBed.inject(SyncService).sync(true));
    // Who waits for it goes on too.
    expect(Math.max(time, covered)).toBeLessThanOrEqual(70 * second);
  });

  it('ends with all changes of a record in their order, however long each has been failing', async () => {
    await writeOffline(server, change(1, '5'));
    fail(503);
    for (let signal = 0; signal < 3; signal++) await sync();
    await pass(4 * hour);
    await writeOffline(server, change(2, '5', 'setAll'));
    for (let signal = 0; signal < 3; signal++) await sync();
    await pass(10 * minute);
    fail(undefined);
    await pass(hour);
    // Change 1 has failed for over four hours and change 2 for minutes, yet the older must arrive
    // first, whichever is due sooner.
    expect(made()).toEqual([1, 2]);
  });

  it('sends a newer change of a record though an older one fails for ever', async () => {
    await writeOffline(server, change(1, '5'), change(2, '5', 'setAll'));
    fail(503);
    for (let signal = 0; signal < 3; signal++) await sync();
    await pass(4 * hour);
    // Now only the older change still fails, and it must not hold back the newer one as it would
    // while both could succeed.
    fail(503, (n) => n === 1);
    await pass(2 * hour);
    expect(made()).toEqual([2]);
  });

  const outages = ([503, 500, 'hang'] as const).flatMap((trouble) =>
    [4, 10, 30, 60, 120, 300].map((minutes) => [trouble, minutes] as const),
  );
  /** The signal returns each minute until all has been set aside, and the server is well again after `minutes`. */
  async function sitOut(minutes: number): Promise<void> {
    // The six rounds last at least six minutes by themselves. An outage of 4 minutes thus runs
    // longer than asked, and `Math.max` keeps the rest from going below zero.
    const end = Date.now() + minutes * minute;
    for (let signal = 0; signal < 6; signal++) {
      await sync();
      await pass(minute);
    }
    await pass(Math.max(0, end - Date.now()));
  }

  it.each(outages)('adds up the rooms only when all have arrived after %s for %i min', async (...outage) => {
    const [trouble, minutes] = outage;
    const rooms = [0, 1, 2].map((n): Change => ['Janitorial/Users_areaRoom/addRoom', { n }, adds]);
    await writeOffline(server, ...rooms, ['Janitorial/Users_areaRoom/calculateItemCounts', { n: 3 }, sumsUp]);
    fail(trouble);
    await sitOut(minutes);
    fail(undefined);
    await pass(2 * hour);
    // The rooms may arrive in any order. Four in all means none lost or doubled, and the sum, `n`
    // = 3, has to be last.
    expect([made().length, made().at(-1)]).toEqual([4, 3]);
  });

  it.each(outages)(
    'has a ticket made only of all inspects that %s held back for %i min',
    async (...outage) => {
      const [trouble, minutes] = outage;
      // `beforeEach` has already faked the clock, and `start` needs the real one for its
      // navigation.
      vi.useRealTimers();
      await start(new InspectionServer(), InspectionSyncService);
      const [area] = await TestBed.inject(InspectStore).load('57');
      setSignal(server, false);
      for (const name of ['Lobby 2', 'Lobby 3']) await TestBed.inject(InspectStore).create(area, name);
      await TestBed.inject(InspectionTicketRequests).request({ id: '57' }, { byUser: false });
      setSignal(server, true);
      server.mishap = () => (trouble === 'hang' ? new Promise(() => undefined) : trouble);
      await sitOut(minutes);
      server.mishap = () => undefined;
      // Tries during the outage are in `addresses` too, so only calls after this point count.
      const before = server.addresses.length;
      await pass(2 * hour);
      const [inspect, ticket] = ['POST InspectionInspect', 'POST Ticket/createInspectionTicket'];
      const made = server.addresses.slice(before).filter((call) => call === inspect || call === ticket);
      expect(made).toEqual([inspect, inspect, ticket]);
    },
  );

  it.each([500, 'hang'] as const)(
    'adds up the rooms within the hour though one meets %s for ever',
    async (trouble) => {
      await writeOffline(
        server,
        ['Janitorial/Users_areaRoom/addRoom', { n: 0 }, adds],
        ['Janitorial/Users_areaRoom/calculateItemCounts', { n: 1 }, sumsUp],
      );
      fail(trouble);
      await sitOut(60);
      // The room never gets through, so the sum has to stop waiting for it and go out alone.
      fail(trouble, (n) => n === 0);
      await pass(hour);
      expect(made()).toEqual([1]);
    },
  );

  it.each([
    [1, 500, 1],
    [20, 500, 2],
    [20, 'hang', 3],
  ] as const)(
    'is over for all others of a table though %i of them meet %s for ever',
    async (count, trouble, hours) => {
      // For a count of 20 these are 0 to 21: the first 20 keep failing, while 20 and 21 recover.
      const all = Array.from({ length: count + 2 }, (_, n) => change(n));
      await writeOffline(server, ...all);
      fail(trouble);
      for (let signal = 0; signal < 3; signal++) await sync();
      await pass(4 * hour);
      fail(trouble, (n) => n < count);
      const fresh = change(100);
      await writeOffline(server, fresh);
      await sync();
      await pass(minute);
      expect(made()).toContain(100);
      await pass(hours * hour);
      // Sets, because neither the order nor a repeated arrival matters here.
      expect(new Set(made())).toEqual(new Set([count, count + 1, 100]));
    },
  );
});
