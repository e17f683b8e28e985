import { importProvidersFrom } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { StateService, UIRouterModule } from '@uirouter/angular';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { addPhotos, countWaiting, TicketServer } from '@/domain/Tickets/offline/testing/ticketPhone';
import { TicketSyncService } from '@/domain/Tickets/offline/ticketSyncService';
import { setSignal, write, writeOffline, type Trouble } from '@/offline/testing/fakePhone';
import { startPhone } from './testing/recordPhone';
import { SyncService } from './syncService';
import { UPLOADERS } from './uploader';

const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
const states = [{ name: 'member' }, { name: 'member.home' }];

describe('an outage of hours', () => {
  let server: TicketServer;
  let sql: SqlDatabase;
  let covered: number;

  beforeEach(async () => {
    [server, sql] = [new TicketServer(), openTestSql()];
    const router = importProvidersFrom(UIRouterModule.forRoot({ states, useHash: true }));
    const uploaders = { provide: UPLOADERS, useFactory: () => [TestBed.inject(TicketSyncService)] };
    startPhone(sql, server, new Map(), { providers: [router, uploaders] });
    await TestBed.inject(StateService).go('member.home');
    vi.spyOn(TestBed.inject(ModalService), 'openSyncModal').mockImplementation(() => {
      const [dialog, opened] = [new DialogHandle(), Date.now()];
      void dialog.result.then(() => (covered = Date.now() - opened));
      return dialog;
    });
    vi.spyOn(TestBed.inject(ModalService), 'openErrorModal').mockImplementation(() => {
      const dialog = new DialogHandle<void>();
      dialog.close();
      return dialog;
    });
    // A save does so by itself, while time goes on.
    await import('@/offline/requestReplay');
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    vi.useFakeTimers();
  });
  afterEach(() => void vi.useRealTimers());

  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  /** How long it takes. */
  async function timeOf(work: Promise<unknown>): Promise<number> {
    const start = Date.now();
    let end = 0;
    void work.finally(() => (end = Date.now()));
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
    server.mishap = (call) => (call === 'POST saveImage.php' ? (uploads++, 500) : undefined);
    await sync();
    expect(uploads).toBe(15);
    await sync();
    await sync();
    expect(uploads).toBeLessThanOrEqual(21);
    uploads = 0;
    await pass(hour);
    // Of 400 kB each.
    expect(uploads).toBeLessThan(25);
    await pass(7 * hour);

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
    const tries = server.made.length;
    expect(tries).toBeLessThanOrEqual(15);
    fail(undefined);
    await pass(2 * hour);
    expect(server.made).toHaveLength(tries + 1);
  });

  it.each([
    [1, false],
    [4, false],
    [4, true],
  ])('holds up a save by no more than 35 s behind %i that hang (itself too: %s)', async (count, hangs) => {
    await writeOffline(server, ...Array.from({ length: count }, (_, n) => change(n, '5', `set${n}`)));
    fail(503);
    for (let signal = 0; signal < 3 * count; signal++) await sync();
    await pass(hour);
    fail('hang', (n) => hangs || n < 9);
    for (const longest of [35 * second, 30 * second]) {
      expect(await timeOf(write(...change(9, '5')))).toBeLessThanOrEqual(longest);
    }
    expect(made()).toEqual(hangs ? [] : [9, 9]);
  });

  it('saves at once what the server takes again, though an older change of the record has hung until then', async () => {
    await writeOffline(server, change(1, '5'));
    fail('hang');
    await sync();
    await pass(3 * minute);
    fail(undefined);
    expect(await timeOf(write(...change(2, '5')))).toBeLessThan(second);
    expect(made()).toEqual([1, 2]);
  });

  it('covers the app for a minute at most while a table hangs, and sends what others take', async () => {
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
    expect(server.arrived.length - before).toBeLessThan(30);
    fail(undefined);
    await pass(10 * minute);
    expect(server.made).toHaveLength(301);
  });

  it('covers the app for no longer while pictures hang, which are given more time', async () => {
    setSignal(server, false);
    await addPhotos({ id: '5' }, 'a', 'b');
    setSignal(server, true);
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
    expect(made()).toEqual([1, 2]);
  });

  it('sends a newer change of a record though an older one fails for ever', async () => {
    await writeOffline(server, change(1, '5'), change(2, '5', 'setAll'));
    fail(503);
    for (let signal = 0; signal < 3; signal++) await sync();
    await pass(4 * hour);
    fail(503, (n) => n === 1);
    await pass(2 * hour);
    expect(made()).toEqual([2]);
  });

  it.each([
    [1, 500, 1],
    [20, 500, 2],
    [20, 'hang', 3],
  ] as const)(
    'is over for all others of a table though %i of them meet %s for ever',
    async (count, trouble, hours) => {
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
      expect(new Set(made())).toEqual(new Set([count, count + 1, 100]));
    },
  );
});
