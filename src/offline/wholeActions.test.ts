/*
 * Sends actions whose bodies are completed from a read, with FakeServer as the other side. A save
 * reads what is stored, puts the user's values over it and sends the whole. The reads are answered
 * from `stored` or with `readTrouble`, both looked up at each request, so a test can change them
 * between a save and its sync.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import { ServerActions } from '@/common/Requests/serverActions';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { press, shownDialog } from '@/testing/dialogs';
import { FakeServer, sendQueue, setSignal, startApp, type Trouble } from './testing/fakePhone';

interface Price {
  bid: string;
  wage: string;
  units: string;
}

interface Line {
  id: string;
  area: string;
}

@Injectable({ providedIn: 'root' })
class PriceService extends ServerActions {
  readonly getPrice = this.read<{ bid: string }, Partial<Price>>('/Moving/Price/getPrice');
  /**
   * The callback reads what the body is filled with. `db` goes into the URL and stays in the body
   * too, as `whole` shows.
   */
  readonly setPrice = this.writeWhole<Price>('/:db/Price/setPrice', ['bid'], ({ bid = '' }, options) =>
    this.getPrice.liveOnly({ bid }, options),
  );
  private readonly getLines = this.read<object, Line[]>('/Moving/Price/getLines');
  readonly setLines = this.writeWhole<{ lines: readonly Line[] }>(
    '/Moving/Price/setLines',
    ['lines.id'],
    async (_, options) => ({ lines: await this.getLines.liveOnly({}, options) }),
  );
  readonly setFee = this.writeWhole<{ fee: { id?: string; taskid: number } }>(
    '/Moving/Price/setFee',
    ['fee.id'],
    async () => ({}),
  );
}

/** An action that sets a whole record, of which the user has changed the wage. */
describe('an action whose body is made whole', () => {
  let server: FakeServer;
  let sql: SqlDatabase;
  let stored: Partial<Price>;
  let readTrouble: Trouble;

  beforeEach(() => {
    [server, sql, stored, readTrouble] = [new FakeServer(), openTestSql(), {}, undefined];
    // FakeServer pushes the address before it asks for the trouble, so `addresses[n]` is that of
    // the request in hand.
    server.trouble = (n) =>
      server.addresses[n].includes('getPrice')
        ? (readTrouble ?? { reply: JSON.stringify({ data: stored }) })
        : undefined;
    startApp(sql, server);
    setSignal(server, true);
  });

  // The form shows 1 unit while the tests store 4 or 9, so the units in a body tell whether they
  // came from the read or from the screen.
  const save = (wage: string) =>
    TestBed.inject(PriceService).setPrice({ db: 'Moving', bid: '5', wage } as Partial<Price>, {
      shown: { bid: '5', wage, units: '1' },
    });
  const made = () => server.made.map((body) => JSON.parse(body) as Price);
  const whole = { db: 'Moving', bid: '5', wage: '20', units: '4' };

  it('goes out with what is stored by then, at once or from the queue', async () => {
    stored = { wage: '15', units: '4' };
    expect(await save('20')).toMatchObject({ outcome: 'saved' });
    setSignal(server, false);
    expect(await save('21')).toEqual({ outcome: 'queued' });
    // Changed after the save was queued: the sync must send 9 units instead of 4, while the queued
    // wage of 21 wins over the stored 15.
    stored = { wage: '15', units: '9' };
    setSignal(server, true);
    await sendQueue();
    expect(made()).toEqual([whole, { ...whole, wage: '21', units: '9' }]);
  });

  it('goes out as shown where nothing is stored', async () => {
    await save('20');
    expect(made()).toEqual([{ ...whole, units: '1' }]);
  });

  it.each<Trouble>([500, 'Wi-Fi page', 'down'])('never goes out when the read meets %s', async (trouble) => {
    readTrouble = trouble;
    const result = await save('20');
    if (result.outcome !== 'failed') throw new Error(`It was ${result.outcome}`);
    // The write itself was not sent, so there is no doubt about whether the change was made.
    expect(result.failure.isUnclear).toBe(false);
    TestBed.inject(OnlineGuard).showFailure(result.failure, 'Not saved');
    await shownDialog('Not saved');
    await press('OK');

    setSignal(server, false);
    await save('20');
    setSignal(server, true);
    await sendQueue();
    expect(made()).toEqual([]);
    [readTrouble, stored] = [undefined, { units: '4' }];
    await sendQueue();
    expect(made()).toEqual([whole]);
  });

  it('ends a sync at the second read that gets no reply', async () => {
    setSignal(server, false);
    for (const bid of ['5', '6', '7']) {
      await TestBed.inject(PriceService).setPrice({ bid } as Partial<Price>, { shown: {} });
    }
    setSignal(server, true);
    readTrouble = 'hang';
    // Faked after the queuing but before the sync, so that its time limits run on this clock. Two
    // limits pass for two hanging reads, and the third change is not tried.
    vi.useFakeTimers();
    const sync = sendQueue();
    await vi.advanceTimersByTimeAsync(2 * requestTimeLimit);
    vi.useRealTimers();
    expect([(await sync).isOver, server.arrived.length]).toEqual([true, 2]);
  });

  it('waits for another that sets other rows of the same list', async () => {
    const lines: Line[] = ['1', '2'].map((id) => ({ id, area: '900' }));
    server.trouble = (n) => {
      // A read gives the list as it was last written. Had both changes read it before either
      // wrote, the later one would set the other's row back to 900.
      const data = server.made.length ? (JSON.parse(server.made.at(-1)!) as { lines: Line[] }).lines : lines;
      return server.addresses[n].includes('getLines') ? { reply: JSON.stringify({ data }) } : undefined;
    };
    const change = (id: string) =>
      TestBed.inject(PriceService).setLines({ lines: [{ id, area: '50' }] }, { shown: { lines } });
    setSignal(server, false);
    await change('1');
    setSignal(server, true);
    await Promise.all([sendQueue('quiet'), change('2')]);
    expect(JSON.parse(server.made.at(-1)!)).toEqual({ lines: lines.map(({ id }) => ({ id, area: '50' })) });
  });

  it('sets its values anew when it is repeated after a lost reply', async () => {
    // Request 0 is the read and request 1 the write, which the server makes although the app sees
    // a failure.
    server.trouble = (n) => (n === 1 ? 'lost reply' : { reply: JSON.stringify({ data: stored }) });
    expect(await save('20')).toMatchObject({ outcome: 'failed' });
    stored = { wage: '35', units: '4' };
    server.trouble = (n) => (n === 2 ? { reply: JSON.stringify({ data: stored }) } : undefined);
    expect(await save('20')).toMatchObject({ outcome: 'saved' });
    expect(made().at(-1)).toEqual(whole);
    // FakeServer skips a key that it has met, so two changes mean that the repeat had a new one.
    expect(made()).toHaveLength(2);
  });

  it('is made once when it adds a record, though it is repeated after a lost reply', async () => {
    server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
    const add = () => TestBed.inject(PriceService).setFee({ fee: { taskid: 5 } }, { shown: {} });
    expect(await add()).toMatchObject({ outcome: 'failed' });
    // With no id in `fee`, a second change would add a second record. The repeat must carry the
    // first key, by which the server recognises it.
    expect(await add()).toMatchObject({ outcome: 'saved' });
    expect(made()).toEqual([{ fee: { taskid: 5 } }]);
  });

  it('is made whole too when an earlier version has queued it', async () => {
    stored = { units: '4' };
    setSignal(server, false);
    await save('20');
    await sql.execute('UPDATE Requests SET rest = NULL');
    setSignal(server, true);
    await sendQueue();
    expect(made()).toEqual([whole]);
  });
});
