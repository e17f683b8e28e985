/*
 * Cuts a sync short at one step after another and checks that the server still ends up with what
 * was done offline. `afterEveryStop` queues the changes once, lets a sync run against a new
 * `FakeServer` until its steps are used up, then starts the app again on the same database and
 * server to send the rest. Between rounds the queue is filled again from a copy. The last test
 * does the same with two changes to one record, the older of which is refused.
 */
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { FakeServer, sendQueue, startApp, writeOffline, type Trouble } from './testing/fakePhone';

/** Creates and notes, of which a second one would show, between saves of three records, of which the last must win. */
const paths = [
  'Tickets/TicketHistory/addNote',
  'Janitorial/Customer/1',
  'Janitorial/Customer/2',
  'Janitorial/Customer',
  'Janitorial/Customer/3',
];
/**
 * Of the five paths, `Janitorial/Customer/1` gets the changes 1, 6, 11 and so on up to 36. The
 * number makes each body unique, so a body alone tells which change arrived.
 */
const changes = Array.from({ length: 40 }, (_, n): [string, object] => [paths[n % paths.length], { n }]);
const all = changes.map(([, body]) => JSON.stringify(body));
const bodiesOf = (path: string) => all.filter((_, n) => changes[n][0] === path);
const ordered = paths.filter((path) => path !== 'Janitorial/Customer');

const rowsOf = async (sql: SqlDatabase) =>
  (await sql.execute('SELECT id FROM Requests WHERE synced = 0')).rows;

/** Full syncs, each with its quiet retries. */
async function syncUntilSent(sql: SqlDatabase): Promise<void> {
  // The limit turns a change that never gets through into a failed test instead of an endless
  // loop.
  for (let round = 0; round < 100; round++) {
    let run = await sendQueue('full');
    while (run.needsRetry) run = await sendQueue('quiet');
    if (!(await rowsOf(sql)).length) return;
  }
  throw new Error('The queue never got empty');
}

/**
 * Stops the app before and after each statement and each request of a sync in turn, starts it again and lets it
 * finish. Gives how often it was stopped.
 */
async function afterEveryStop(newServer: () => FakeServer, check: (made: string[]) => void): Promise<number> {
  const sql: SqlDatabase = openTestSql();
  const noServer = new FakeServer();
  startApp(sql, noServer);
  await writeOffline(noServer, ...changes);
  await sql.execute('CREATE TABLE DaysWork AS SELECT * FROM Requests');

  for (let stops = 0; ; stops++) {
    const server = newServer();
    const { death } = startApp(sql, server, { stepsToLive: stops / 2 });
    const end = await Promise.race([syncUntilSent(sql), death]);
    // Only the database and the server carry over; what the stopped app held in memory is gone.
    startApp(sql, server);
    await syncUntilSent(sql);

    check(server.made);
    for (const path of ordered) {
      // The set keeps the first arrival of each body, so a change that was sent twice doesn't
      // upset the comparison of the order.
      expect([...new Set(server.made)].filter((body) => bodiesOf(path).includes(body))).toEqual(
        bodiesOf(path),
      );
      expect(server.records.get(`${api}/${path}`)).toBe(bodiesOf(path).at(-1));
    }
    // This sync got to its end within its steps, so there is no later point left to stop at.
    if (end !== 'killed') return stops;
    await sql.execute('INSERT INTO Requests SELECT * FROM DaysWork');
    // A leftover entry would bring its failed syncs into the next round, and three of them set a
    // change aside.
    await sql.execute('DELETE FROM SendFailures');
  }
}

/** Every fourth change meets one of these the first time that it arrives. */
function everyFourth(...troubles: Trouble[]): FakeServer['trouble'] {
  const seen = new Set<string>();
  return (_, body) => {
    // Changes 1, 5 and 9 get the first three troubles. A body that is none of the changes gives -1
    // and meets no trouble.
    const n = all.indexOf(body);
    if (n % 4 !== 1 || seen.has(body)) return undefined;
    seen.add(body);
    return troubles[Math.floor(n / 4) % troubles.length];
  };
}

describe('a sync of 40 changes that is stopped after any step', () => {
  it('loses none, doubles none and keeps the order of each record, whatever the server does', async () => {
    const troubles: Trouble[] = ['lost reply', 500, 'late', 'Wi-Fi page', 'gateway', 'down'];
    const stops = await afterEveryStop(
      () => Object.assign(new FakeServer(), { trouble: everyFourth(...troubles) }),
      (made) => expect([...made].sort()).toEqual([...all].sort()),
    );
    // Each change is sent and removed, and the app is stopped before and after both.
    expect(stops).toBeGreaterThan(changes.length * 4);
  }, 120_000);

  it('loses none to a server that ignores request keys, and doubles only the one under way', async () => {
    await afterEveryStop(
      () =>
        Object.assign(new FakeServer(), {
          knowsKeys: false,
          trouble: everyFourth(500, 'Wi-Fi page', 'down'),
        }),
      (made) => {
        expect([...new Set(made)].sort()).toEqual([...all].sort());
        // The one more is a change that the server had taken when the app stopped, before the app
        // could note it: 41 at most.
        expect(made.length).toBeLessThanOrEqual(all.length + 1);
      },
    );
  }, 120_000);

  it.each(['full', 'quiet'] as const)(
    'undoes no newer value, taken by a %s one, with an older row that was set aside',
    async (kind) => {
      const record = 'Janitorial/Customer/1';
      for (let stops = 0, end: unknown = 'killed'; end === 'killed'; stops++) {
        const [sql, server] = [openTestSql(), new FakeServer()];
        startApp(sql, server);
        await writeOffline(server, [record, { notes: 'old', city: 'Salem' }], [record, { notes: 'new' }]);
        server.trouble = (n, body) =>
          body.includes('old') ? 422 : kind === 'quiet' && n < 2 ? 503 : undefined;
        if (kind === 'quiet') await sendQueue();
        const { death } = startApp(sql, server, { stepsToLive: stops / 2 });
        end = await Promise.race([sendQueue(kind), death]);
        server.trouble = () => undefined;
        startApp(sql, server);
        await syncUntilSent(sql);
        // When nothing came after the new value, `at` gives undefined, which counts as an empty
        // body.
        expect(server.made.at(server.made.indexOf('{"notes":"new"}') + 1) ?? '').not.toContain('old');
        expect(server.made.join()).toContain('Salem');
      }
    },
  );
});
