import { inject, Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Resource } from '@/common/Requests/resource';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { CachedLists } from './cachedLists';
import { RequestTable } from './requestTable';
import { FakeServer, sendQueue, setSignal, startApp } from './testing/fakePhone';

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
      if (state !== 'was sent') startApp(sql, server);
      setSignal(server, true);
      await sendQueue();
      expect(server.made).toHaveLength(3);
      setSignal(server, false);
    }
    const changed = { id: '1', name: 'Flat mop', stock: '3' };
    expect(await shown()).toEqual({ list: [changed], records: [changed, soap] });
  },
);

/** Shows supplies too, and exists earlier than their own service. */
@Injectable({ providedIn: 'root' })
class ShelfService extends Resource<{ id: string }> {
  constructor() {
    super('Supplies/Shelf', ['id']);
  }

  readonly getShelves = inject(CachedLists).follow(this.read<{ userId: string }, unknown[]>('getShelves'), {
    tables: [`${api}/Supplies/Supply`],
    apply: (rows) => rows,
  });
}

it('shows a change that was sent while only another service that follows the table was there', async () => {
  const { server, sql, supplies } = await startWithSupplies();
  await supplies.save('1', { name: 'Flat mop' });
  startApp(sql, server);
  TestBed.inject(ShelfService);
  setSignal(server, true);
  await sendQueue();
  setSignal(server, false);
  expect((await shown()).records[0]).toEqual({ ...mop, name: 'Flat mop' });
});
