import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import type { RequestReplay } from './requestReplay';
import { FakeServer, startApp, write, type Trouble } from './testing/fakePhone';

/** Notes, of which a second one would show, between saves of three records, of which only the last may win. */
const changes = Array.from({ length: 50 }, (_, n) => ({
  path: n % 5 === 0 ? 'Tickets/TicketHistory/addNote' : `Janitorial/Customer/${n % 3}`,
  body: `{"n":${n}}`,
}));
const bodiesOf = (table: string) =>
  changes.filter(({ path }) => path.includes(table)).map(({ body }) => body);
const notes = bodiesOf('TicketHistory');
const saves = bodiesOf('Customer');

async function syncUntilSent(replay: RequestReplay): Promise<void> {
  for (let round = 0; round < 100; round++) if ((await replay.syncRequests()) === 'allSent') return;
  throw new Error('The queue never got empty');
}

/**
 * Stops the app before and after each statement and each request of a sync in turn, starts it again and lets it
 * finish. Gives how often it was stopped.
 */
async function afterEveryStop(
  newServer: () => FakeServer,
  check: (server: FakeServer) => void,
): Promise<number> {
  const sql: SqlDatabase = openTestSql();
  startApp(sql, Object.assign(new FakeServer(), { reachable: false }));
  for (const { path, body } of changes) await write(path, JSON.parse(body) as object);
  await sql.execute('CREATE TABLE DaysWork AS SELECT * FROM Requests');

  for (let stops = 0; ; stops++) {
    const server = newServer();
    const first = startApp(sql, server, { stepsToLive: stops / 2 });
    const end = await Promise.race([syncUntilSent(first.replay), first.death]);
    await syncUntilSent(startApp(sql, server).replay);

    check(server);
    expect([...server.records.values()].sort()).toEqual(saves.slice(-3));
    expect((await sql.execute('SELECT id FROM Requests')).rows).toEqual([]);
    if (end !== 'killed') return stops;
    await sql.execute('INSERT INTO Requests SELECT * FROM DaysWork');
  }
}

describe('a sync of 50 changes that is stopped after any step', () => {
  it('loses none, doubles none and keeps the order of each table, whatever the server does', async () => {
    const troubles: Trouble[] = ['lost reply', 500, 'late', 'Wi-Fi page', 'down'];
    const trouble = (n: number) => (n % 4 === 1 ? troubles[n % troubles.length] : undefined);
    const stops = await afterEveryStop(
      () => Object.assign(new FakeServer(), { trouble }),
      ({ made }) => {
        expect(made.filter((body) => notes.includes(body))).toEqual(notes);
        expect(made.filter((body) => saves.includes(body))).toEqual(saves);
      },
    );
    // Each change is read, sent and removed, and the app is stopped before and after each of the three.
    expect(stops).toBeGreaterThan(changes.length * 6);
  }, 120_000);

  it('repeats only the one change under way to a server that ignores request keys', async () => {
    await afterEveryStop(
      () => Object.assign(new FakeServer(), { knowsKeys: false }),
      ({ made }) => {
        expect([...new Set(made)]).toEqual(changes.map(({ body }) => body));
        expect(made.length).toBeLessThanOrEqual(changes.length + 1);
      },
    );
  }, 120_000);
});
