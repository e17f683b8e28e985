import { TestBed } from '@angular/core/testing';
import { NetworkService } from '@/common/Utils/networkService';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import type { RequestReplay } from './requestReplay';
import { FakeServer, signIn, startApp, write } from './testing/fakePhone';

async function makeChangesOffline(server: FakeServer, count: number): Promise<void> {
  server.reachable = false;
  for (let n = 0; n < count; n++) {
    const path = n % 5 === 0 ? 'Tickets/TicketHistory/addNote' : `Janitorial/Customer/${n % 3}`;
    expect(await write(path, { n })).toEqual({ outcome: 'queued' });
  }
  server.reachable = true;
}

const notesOf = (count: number) =>
  Array.from({ length: count }, (_, n) => n)
    .filter((n) => n % 5 === 0)
    .map((n) => `{"n":${n}}`);

/** The server fails every few requests, so one sync is not enough. */
async function syncUntilSent(replay: RequestReplay): Promise<void> {
  for (let round = 0; round < 40; round++) await replay.syncRequests();
}

describe('requests that wait for a connection', () => {
  let server: FakeServer;
  let sql: SqlDatabase;

  beforeEach(() => {
    server = new FakeServer();
    sql = openTestSql();
  });

  it('arrive once and in their order, equal ones too', async () => {
    const { replay } = startApp(sql, server);
    server.reachable = false;
    for (const state of ['Clean', 'Dirty', 'Clean']) await write('Janitorial/Customer/1', { state });
    server.reachable = true;
    await Promise.all([replay.syncRequests(), replay.syncRequests()]);
    await replay.syncRequests();
    expect(server.arrived).toEqual(['{"state":"Clean"}', '{"state":"Dirty"}', '{"state":"Clean"}']);
  });

  it('lose and double nothing, wherever the app is killed and whatever the server does', async () => {
    const count = 50;
    // Every single step takes half a minute; this stride meets each kind of step many times.
    for (let stepsToLive = 0.5; ; stepsToLive += 4.5) {
      server = new FakeServer();
      sql = openTestSql();
      startApp(sql, server);
      await makeChangesOffline(server, count);
      const troubles = ['lost reply', undefined, undefined, 'down', 500, undefined, undefined] as const;
      server.trouble = (n) => troubles[(n + Math.floor(stepsToLive)) % 7];

      const first = startApp(sql, server, { stepsToLive });
      const end = await Promise.race([syncUntilSent(first.replay), first.death]);

      const { replay } = startApp(sql, server);
      await syncUntilSent(replay);

      expect(server.notes).toEqual(notesOf(count));
      expect([...server.records.values()].sort()).toEqual(['{"n":47}', '{"n":48}', '{"n":49}']);
      expect((await sql.execute('SELECT id FROM Requests WHERE synced = 0')).rows).toEqual([]);
      if (end !== 'killed') break;
    }
  }, 60_000);

  it('hold back what came after them in the same table, and a new change too', async () => {
    const { replay } = startApp(sql, server);
    await makeChangesOffline(server, 3);
    server.trouble = (n) => (n === 1 ? 500 : undefined);
    await replay.syncRequests();
    expect(server.arrived).toEqual(['{"n":0}', '{"n":1}']);

    TestBed.inject(NetworkService).setOnline(true);
    expect(await write('Janitorial/Customer/1', { n: 'new' })).toEqual({ outcome: 'queued' });
    await replay.syncRequests();
    expect(server.arrived.slice(2)).toEqual(['{"n":1}', '{"n":2}', '{"n":"new"}']);
  });

  it('stay with their reason when the server refuses them, and hold up nothing', async () => {
    const { replay } = startApp(sql, server);
    await makeChangesOffline(server, 3);
    server.trouble = (n) => (n === 1 ? 422 : undefined);
    await replay.syncRequests();
    await replay.syncRequests();
    expect(server.arrived).toHaveLength(3);
    const { rows } = await sql.execute('SELECT params, refusal FROM Requests WHERE synced = 0');
    expect(rows).toEqual([{ params: '{"n":1}', refusal: 'No' }]);
  });

  it('go out only with the user who made them', async () => {
    const { replay } = startApp(sql, server);
    await makeChangesOffline(server, 2);
    signIn('8');
    await replay.syncRequests();
    expect(server.arrived).toEqual([]);
    signIn('7');
    await replay.syncRequests();
    expect(server.arrived).toHaveLength(2);
  });
});
