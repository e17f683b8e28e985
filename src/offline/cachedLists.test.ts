/*
 * Checks that lists and records read without a signal show the user's own changes, whether these
 * still wait in the queue, were sent, or arrived while a read was under way. The tests run the app
 * on a fake server and a test SQL database. Starting it again on the same database stands for a
 * restart: what was in memory is gone, what was stored remains. Services are therefore injected
 * anew after a start, and the signal is switched off before the final reads, so that the answers
 * must come from the cache.
 */
import { HttpResponse, type HttpRequest } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { mobileAppConst } from '@/wiring/storageKeys';
import { CachedLists } from './cachedLists';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestTable } from './requestTable';
import { FakeServer, sendQueue, setSignal, signIn, startApp } from './testing/fakePhone';

interface Supply {
  id: string;
  name: string;
  stock: string;
}

/** Declared as any new subject would be. */
@Injectable({ providedIn: 'root' })
class SupplyService extends Resource<Supply> {
  constructor() {
    super('Supplies/Supply', ['id', 'name', 'stock']);
  }

  readonly getSupplies = this.list<{ userId: string }>('getSupplies');
}

const account = { userId: '41' };
const mop = { id: '1', name: 'Mop', stock: '4' };
const soap = { id: '2', name: 'Soap', stock: '9' };

/**
 * Gives a phone without a signal that has three cached answers: the list and both records. They
 * are stored under the URL and body that the reads themselves would use, or the reads would not
 * find them.
 */
async function startWithSupplies() {
  const server = new FakeServer();
  const sql = openTestSql();
  startApp(sql, server);
  setSignal(server, false);
  const supplies = TestBed.inject(SupplyService);
  const calls = [
    [supplies.getSupplies.call(account), [mop, soap]],
    [supplies.get.call('1'), mop],
    [supplies.get.call('2'), soap],
  ] as const;
  // An answer is kept as it came, with the ids as the server's database gives them.
  const asSent = (answer: unknown) => JSON.stringify(answer).replace(/"id":"(\d+)"/g, '"id":$1');
  for (const [{ url, body = null }, answer] of calls)
    await TestBed.inject(RequestTable).saveAnswer(url, body, asSent(answer));
  return { server, sql, supplies };
}

async function shown() {
  const supplies = TestBed.inject(SupplyService);
  return {
    list: await supplies.getSupplies(account),
    records: [await supplies.get('1'), await supplies.get('2')],
  };
}

it.each(['waits', 'was sent', 'was sent before the list was asked for'])(
  "shows each change in the table's own reads while it %s",
  async (state) => {
    const { server, sql, supplies } = await startWithSupplies();
    await supplies.save('1', { name: 'Flat mop' });
    await supplies.save('1', { stock: '3' });
    await supplies.remove('2');

    if (state !== 'waits') {
      // Here the new app sends the queue before SupplyService exists in it, so no rule for its
      // reads is registered yet when the changes are taken.
      if (state !== 'was sent') startApp(sql, server);
      setSignal(server, true);
      await sendQueue();
      // Two saves and one removal have really reached the server, so what follows no longer rests
      // on waiting changes.
      expect(server.made).toHaveLength(3);
      setSignal(server, false);
    }
    const changed = { id: '1', name: 'Flat mop', stock: '3' };
    // Both saves add up in record 1. The removed soap leaves the list, while the read of the
    // record itself still gives its old answer.
    expect(await shown()).toEqual({ list: [changed], records: [changed, soap] });
  },
);

/** Shows supplies too, unless there are too many. */
@Injectable({ providedIn: 'root' })
class ShelfService extends Resource<{ id: string }> {
  constructor() {
    super('Supplies/Shelf', ['id']);
  }

  readonly getShelves = inject(CachedLists).follow(this.read<{ userId: string }, string[]>('getShelves'), {
    tables: [`${api}/Supplies/Supply`],
    // Adds the name of a change to the end, so a change applied twice would show up as a name
    // listed twice.
    apply: (names, { fields }) => {
      // Stands for a change that a cached answer can't take. It has to be left out without holding
      // up the changes after it.
      if (fields['stock'] === 'too much') throw new Error('It breaks');
      return [...names, String(fields['name'])];
    },
  });
}

it('shows a change in the lists of a service that was not there when it was sent, without one that it can’t take', async () => {
  const { server, sql, supplies } = await startWithSupplies();
  const { url, body } = TestBed.inject(ShelfService).getShelves.call(account);
  await TestBed.inject(RequestTable).saveAnswer(url, body!, '["Mop"]');
  vi.spyOn(console, 'error').mockReturnValue();
  await supplies.save('1', { stock: 'too much' });
  await supplies.save('1', { name: 'Flat mop' });
  startApp(sql, server);
  setSignal(server, true);
  await sendQueue();
  setSignal(server, false);
  // The first visit works "Flat mop" into the cached ["Mop"]. The second would give it twice if
  // the stored answer didn't note up to which change it is current.
  for (let visit = 0; visit < 2; visit++)
    expect(await TestBed.inject(ShelfService).getShelves(account)).toEqual(['Mop', 'Flat mop']);
});

it('shows a change wherever the sync that sends it is stopped', async () => {
  // Every round starts afresh and lets the app live half a step longer than the last: 0, 0.5, 1
  // and so on. The loop ends with the first round in which the sync finishes before the app is
  // killed.
  for (let steps = 0, isDone = false; !isDone; steps++) {
    const { server, sql, supplies } = await startWithSupplies();
    await supplies.save('1', { name: 'Flat mop' });
    const { death } = startApp(sql, server, { stepsToLive: steps / 2 });
    setSignal(server, true);
    isDone = (await Promise.race([sendQueue(), death])) !== 'killed';
    startApp(sql, server);
    setSignal(server, false);
    // Wherever the sync stopped, the change must be found after the restart, either still waiting
    // or noted as taken.
    expect((await shown()).records[0]).toEqual({ ...mop, name: 'Flat mop' });
  }
});

it('opens no database on the web site, which has no cache', async () => {
  startApp(openTestSql(), new FakeServer());
  TestBed.inject(LocalStorageService).remove(mobileAppConst);
  // The spy is in place before the services are created, so that opening the database in a
  // constructor would count too.
  const open = vi.spyOn(TestBed.inject(OfflineDatabaseService), 'open');
  const [{ getSupplies }, lists] = [TestBed.inject(SupplyService), TestBed.inject(CachedLists)];
  await lists.seed(getSupplies, account, [mop]);
  await lists.patch(getSupplies, account, (rows) => rows);
  expect(open).not.toHaveBeenCalled();
});

/** Its colleagues change the rows too. */
class SupplyServer extends FakeServer {
  /**
   * Copies, because saves are merged into these rows and would otherwise change the constants that
   * the tests compare with.
   */
  readonly rows = [{ ...mop }, { ...soap }];
  /** For each reply to come: until when it is under way. */
  readonly delays: Promise<unknown>[] = [];

  override async answer(request: HttpRequest<unknown>): Promise<HttpResponse<string>> {
    const target = request.url.split('/').at(-1);
    if (this.reachable && target === 'getSupplies') {
      // The body is put together before the wait, so a delayed reply tells of the rows as they
      // were when the request came in, without later saves.
      const body = JSON.stringify({ data: this.rows });
      // With no delay left, shift gives undefined and the reply goes out at once.
      await this.delays.shift();
      return new HttpResponse({ body });
    }
    const reply = await super.answer(request);
    const row = this.rows.find(({ id }) => id === target);
    // Reached when the base class has answered without failing, so a save that didn't get through
    // leaves the row alone.
    if (row) Object.assign(row, JSON.parse(String(request.body)));
    return reply;
  }
}

describe('without a signal, a list that was read with one', () => {
  let server: SupplyServer;
  let sql: SqlDatabase;

  const supplies = () => TestBed.inject(SupplyService);
  const read = () => supplies().getSupplies(account);
  const rename = (name: string) => supplies().save('1', { name });
  // SQLite then refuses writes but still reads, as on a phone whose storage is full.
  const fill = (isFull = true) => sql.execute(`PRAGMA query_only = ${isFull ? 'ON' : 'OFF'}`);
  const start = (database = sql) => {
    startApp(database, server);
    setSignal(server, true);
  };
  /** Reads the list, whose reply arrives when the function given is called. */
  const startReading = () => {
    let arrive = () => {};
    // Queued before the read begins, so that this read takes the delay and a later one overtakes
    // it.
    server.delays.push(new Promise<void>((resolve) => (arrive = resolve)));
    const reading = read();
    return () => (arrive(), reading);
  };

  it.each<[string, () => Promise<unknown>, string]>([
    [
      'has what its user has changed while it was under way',
      async () => {
        const end = startReading();
        await rename('Flat mop');
        await end();
      },
      'Flat mop',
    ],
    [
      'has that too when a later reply has overtaken it',
      async () => {
        const end = startReading();
        await rename('Flat mop');
        // The late reply to the first read must not put "Mop" back over this newer answer.
        await read();
        await end();
      },
      'Flat mop',
    ],
    [
      'keeps what a colleague has changed after its user',
      async () => {
        await rename('Flat mop');
        // The answer read next is newer than the user's rename, so applying that rename again
        // would wrongly hide "Broom".
        server.rows[0].name = 'Broom';
        await read();
      },
      'Broom',
    ],
    [
      'has what its user has changed since a restart',
      async () => {
        await rename('Flat mop');
        await read();
        start();
        // The stored list already counts the first rename. If the numbering of changes began anew
        // after a restart, "Broom" could pass for one that the list has.
        await rename('Broom');
      },
      'Broom',
    ],
    [
      'has it too when the phone was full before, and has kept only the list',
      async () => {
        await fill();
        // This change can't be stored, and its number is lost with the memory at the restart. The
        // list read afterwards still carries it, so the number of "Broom" has to come after the
        // one in the list.
        await rename('Flat mop');
        await fill(false);
        await read();
        start();
        await rename('Broom');
      },
      'Broom',
    ],
    [
      'has what was changed before the database could be opened',
      async () => {
        await read();
        let isInUse = true;
        // Transactions fail until the rename is done, while the other calls go to the real
        // database.
        const transaction: SqlDatabase['transaction'] = (work) =>
          isInUse ? Promise.reject(new Error('It is in use')) : sql.transaction(work);
        start({ ...sql, transaction });
        await rename('Broom');
        isInUse = false;
      },
      'Broom',
    ],
    [
      'has nothing that another user of the phone has changed',
      async () => {
        await read();
        // Both users read with the same account argument, hence the same URL and body. Just the
        // owner of the cache tells their changes apart.
        signIn('8');
        await rename('Flat mop');
        signIn('7');
      },
      'Mop',
    ],
  ])('%s', async (_, work, name) => {
    server = new SupplyServer();
    sql = openTestSql();
    start();
    await work();
    setSignal(server, false);
    // Asked again after a restart below, because the first answer could still owe something to
    // memory.
    expect(await read()).toMatchObject([{ name }, soap]);
    startApp(sql, server);
    expect(await read()).toMatchObject([{ name }, soap]);
  });
});
