/*
 * Runs the queue against a fake server and a test database, to pin down what a sync sends, in
 * which order, and what it holds back, repeats, drops or reports. A test queues changes while
 * offline, chooses the trouble that the server meets them with, and runs full or quiet syncs. It
 * then compares the bodies that arrived, the bodies that were made, the rows still waiting and the
 * reasons not yet told. Trouble lasts until it is replaced, so a test lifts it before the sync
 * that is to succeed. Server, database and app are made anew for each test.
 */
import { TestBed } from '@angular/core/testing';
import { SignedInUser } from '@/common/Account/signedInUser';
import { TokenService } from '@/common/Account/tokenService';
import { Changes } from '@/common/Requests/changes';
import { ServerClient } from '@/common/Requests/serverClient';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { SendFailures } from './sendFailures';
import {
  FakeServer,
  sendQueue,
  setSignal,
  signIn,
  startApp,
  untold,
  write,
  writeOffline,
  type Trouble,
} from './testing/fakePhone';

/**
 * The bare table adds a record, an id behind it changes that record, and a word behind it is an
 * action, whose record can be told only from its body.
 */
const create = 'Janitorial/Customer';
const [a, b, c] = [1, 2, 3].map((id) => `Janitorial/Customer/${id}`);
const action = 'Janitorial/Customer/setNote';
const addRoom = 'Carpet/Report_Area_Room/addRoom';

describe('the queue in a sync', () => {
  let server: FakeServer;
  let sql: SqlDatabase;
  let app: ReturnType<typeof startApp>;

  /** The n-th change has the body {"n": n}. */
  const queue = (...paths: string[]) =>
    writeOffline(server, ...paths.map((path, n): [string, object] => [path, { n }]));
  const numbers = (bodies: string[]) => bodies.map((body) => (JSON.parse(body) as { n: number }).n);
  // Goes by the number in the body, not by the order of arrival, so a row that is sent again meets
  // the same trouble. Changes that aren't listed succeed, and `fail(undefined)` lifts all trouble.
  const fail = (trouble: Trouble, ...changes: number[]) =>
    (server.trouble = (_, body) => (changes.includes(numbers([body])[0]) ? trouble : undefined));
  // Counts the rows of all users, those set aside included.
  const waiting = async () => (await sql.execute('SELECT id FROM Requests WHERE synced = 0')).rows.length;

  beforeEach(() => {
    server = new FakeServer();
    sql = openTestSql();
    app = startApp(sql, server);
  });

  it('goes out once and in its order, equal changes too', async () => {
    // The first and the last are equal on purpose: dropping one as a duplicate would leave the
    // record at 2 instead of 1.
    await writeOffline(server, [a, { n: 1 }], [a, { n: 2 }], [a, { n: 1 }]);
    await Promise.all([sendQueue(), sendQueue()]);
    await sendQueue();
    expect(numbers(server.arrived)).toEqual([1, 2, 1]);
  });

  it.each<Trouble>([500, 'down', 'Wi-Fi page', 'proxy', 429])(
    'holds only its own record behind a row that meets %s, and after three full syncs nothing',
    async (trouble) => {
      // By number: 0 and 2 change the same record, 1 changes another, and 3 adds one. So only 2
      // has to wait for 0.
      await queue(a, b, a, create);
      fail(trouble, 0);
      // Two of these four are full syncs, one too few to set a row aside; the quiet ones don't
      // count towards that.
      for (const kind of ['full', 'quiet', 'quiet', 'full'] as const) {
        expect((await sendQueue(kind)).needsRetry).toBe(true);
      }
      expect([numbers(server.made), await untold()]).toEqual([[1, 3], []]);
      expect(server.logged).toContain('Error: Bad POST request');

      // The third full sync sets 0 aside, which lets 2 go. As 2 sets `n` as well, nothing of 0 is
      // left to send and the table ends empty, but its author still has to be told.
      expect((await sendQueue()).needsRetry).toBe(true);
      expect([numbers(server.made), (await untold()).length, await waiting()]).toEqual([[1, 3, 2], 1, 0]);
    },
  );

  it('has quiet retries send what was set aside after server errors, before what is newer', async () => {
    await writeOffline(server, [action, { id: '1', n: 0 }, ['id']]);
    fail(503, 0);
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    // Another action on the same record. It must not overtake the one set aside, nor take its
    // place.
    await writeOffline(server, [`${action}s`, { id: '1', n: 1 }, ['id']]);
    fail(undefined);
    // A quiet sync is enough here because the row met server errors; one that the server refused
    // waits for a full sync.
    expect((await sendQueue('quiet')).needsRetry).toBe(false);
    expect(numbers(server.made)).toEqual([0, 1]);
  });

  it('undoes no newer value, whose reply was lost, in a quiet retry either', async () => {
    await writeOffline(server, [a, { notes: 'Key', city: 'Salem' }]);
    server.trouble = () => 503;
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    await writeOffline(server, [a, { city: 'Bend' }]);
    // The older save fails once more, while the newer one goes out without the phone learning what
    // became of it.
    server.trouble = (_, body) => (body.includes('Key') ? 503 : 'lost reply');
    await sendQueue('quiet');
    server.trouble = () => undefined;
    // By now a colleague may have set another city.
    await sendQueue('quiet');
    // Bend is made once although it was sent twice, and only `notes` is left of the older save.
    // Its city would have put Salem back.
    expect(server.made.map((body) => JSON.parse(body))).toEqual([{ city: 'Bend' }, { notes: 'Key' }]);
  });

  it('holds no new record back behind another of its table', async () => {
    await queue(create, create);
    fail(500, 0);
    await sendQueue();
    expect(numbers(server.made)).toEqual([1]);
  });

  it('has a refused row tried by every full sync, until it is taken', async () => {
    await queue(create, create);
    fail(422, 0);
    for (const kind of ['full', 'quiet', 'full'] as const) await sendQueue(kind);
    // The quiet sync in the middle sends nothing: 0 and 1 arrive in the first full sync, and 0
    // again in the second. Two refusals still make one reason to tell.
    expect([numbers(server.arrived), await untold()]).toEqual([[0, 1, 0], ['No']]);
    fail(undefined);
    await sendQueue();
    expect([numbers(server.made), await waiting()]).toEqual([[1, 0], 0]);
  });

  it('drops a refused action only for a newer one that names the same record', async () => {
    await writeOffline(
      server,
      [action, { id: '1', n: 0 }, ['id']],
      [action, { id: '2', n: 1 }, ['id']],
      [action, { id: '2', n: 2 }, ['id']],
    );
    fail(422, 0, 1);
    await sendQueue();
    fail(undefined);
    await sendQueue();
    // Change 1 is gone, since 2 is the same action on the same record. Change 0 is about record 1,
    // so it stays and is made later.
    expect(numbers(server.made)).toEqual([2, 0]);
  });

  it('holds back only the record that an action names, and no new one', async () => {
    await writeOffline(
      server,
      ...[1, 2, 1].map((id, n): [string, object, string[]] => [action, { id, n }, ['id']]),
      ...[3, 4].map((n): [string, object, string[]] => [addRoom, { areaId: '5', n }, []]),
    );
    // 0 and 2 are about record 1, and 1 is about record 2. 3 and 4 add rooms and name no record,
    // so 4 need not wait for 3 although they share a URL.
    fail(503, 0, 3);
    for (let sync = 0; sync < 2; sync++) await sendQueue();
    expect(numbers(server.made)).toEqual([1, 4]);
    fail(undefined);
    await sendQueue('quiet');
    // The three that are left go in the order they were queued, so 2 still follows 0.
    expect(numbers(server.made)).toEqual([1, 4, 0, 2, 3]);
  });

  it('holds back every action on a record, under whatever name they give its id', async () => {
    // The id is found at the path given with each action, or in the URL, and the number 5 and the
    // text "5" mean the same room.
    const room = 'Carpet/Report_Area_Room';
    await writeOffline(
      server,
      [`${room}/saveRoom`, { roomInfo: { id: 5 }, n: 0 }, ['roomInfo.id']],
      [`${room}/deleteRoom`, { roomid: '5', n: 1 }, ['roomid']],
      [`${room}/5`, { n: 2 }],
      [`${room}/deleteRoom`, { roomid: '6', n: 3 }, ['roomid']],
    );
    fail(503, 0);
    await sendQueue();
    expect(numbers(server.made)).toEqual([3]);
    // The phone is online here, so the write first tries to send what is older. That still fails,
    // and the write is turned down instead of queued, which is why 4 is never made.
    expect(await write(`${room}/deleteRoom`, { roomid: '5', n: 4 }, ['roomid'])).toMatchObject({
      failure: { kind: 'heldBack' },
    });
    fail(undefined);
    // No sync is needed: the write itself sends 0, 1 and 2 ahead and then goes out.
    await write(`${room}/deleteRoom`, { roomid: '5', n: 5 }, ['roomid']);
    expect(numbers(server.made)).toEqual([3, 0, 1, 2, 5]);
  });

  it.each(['gateway', 'lost reply', 503] as const)(
    'sends no save of several lines before an older one that met %s, nor what follows it',
    async (trouble) => {
      // One body sets values of several records, each named by the id of its line.
      const prices = (n: number, ...lines: object[]): [string, object, string[]] => [
        'Carpet/Report_Worktype/updateWorktype',
        { n, lines },
        ['lines.id'],
      ];
      await writeOffline(
        server,
        prices(0, { id: '1', price: 400 }),
        prices(1, { id: '1', price: 420 }, { id: '2', price: 250 }),
        prices(2, { id: '2', price: 280 }),
        prices(3, { id: '3', price: 100 }),
      );
      fail(trouble, 0);
      await sendQueue();
      // 1 shares record 1 with 0, and 2 shares record 2 with 1. So 2 waits as well, though it has
      // nothing in common with 0 itself; 3 stands alone and goes.
      expect(numbers(server.arrived)).toEqual([0, 3]);
      fail(undefined);
      await sendQueue('quiet');
      expect(numbers(server.arrived)).toEqual([0, 3, 0, 1, 2]);
    },
  );

  it('loses none of several rooms of one area to a server that is down for long', async () => {
    await writeOffline(
      server,
      ...[0, 1, 2].map((n): [string, object, string[]] => [addRoom, { areaId: '5', n }, []]),
    );
    fail(503, 0, 1, 2);
    // One sync more than it takes to set a row aside.
    for (let sync = 0; sync < 4; sync++) await sendQueue();
    fail(undefined);
    await sendQueue();
    // The rooms share a URL and an area but name no record of their own, so a newer one must not
    // take the place of an older one.
    expect([numbers(server.made), await waiting()]).toEqual([[0, 1, 2], 0]);
  });

  it('works nothing out before the server has all that it is worked out from', async () => {
    // The `*` makes it depend on its whole table instead of on one record.
    const count: [string, object, string[]] = [
      'Carpet/Report_Area_Room/count',
      { reportId: '1', n: 2 },
      ['*'],
    ];
    await writeOffline(server, [addRoom, { n: 0 }, []], [addRoom, { n: 1 }, []], count, [c, { n: 3 }]);
    fail(503, 0);
    await sendQueue();
    // Room 1 doesn't wait for room 0, and the customer is in another table. Only the count stays
    // behind, as it would miss room 0.
    expect(numbers(server.made)).toEqual([1, 3]);
    fail(undefined);
    await sendQueue('quiet');
    expect(numbers(server.made)).toEqual([1, 3, 0, 2]);
  });

  it('keeps of a refused save what newer ones of its record have not set', async () => {
    await writeOffline(server, [a, { notes: 'Key', city: 'Salem', zip: '1' }], [a, { city: 'Bend' }]);
    server.trouble = (_, body) => (body.includes('Key') ? 422 : undefined);
    await sendQueue();
    // A write outside a sync trims the row set aside too. Bend has taken its city already, and
    // this takes its zip, which leaves `notes`.
    await write(a, { zip: '2' });
    server.trouble = () => undefined;
    await sendQueue();
    expect(server.made.map((body) => JSON.parse(body))).toEqual([
      { city: 'Bend' },
      { zip: '2' },
      { notes: 'Key' },
    ]);
  });

  it('sends of a refused save only what a newer one, whose reply was lost, has not set', async () => {
    await writeOffline(server, [a, { notes: 'Key', city: 'Salem' }], [a, { city: 'Bend' }]);
    // Here trouble goes by the order of arrival: the first request is refused, the second loses
    // its reply, and later ones find no entry in the list and succeed.
    server.trouble = (n) => [422, 'lost reply' as const][n];
    await sendQueue();
    // By now a colleague may have set another city.
    await sendQueue();
    expect(server.made.map((body) => JSON.parse(body))).toEqual([{ city: 'Bend' }, { notes: 'Key' }]);
  });

  it('undoes no newer value whose reply was lost with the signal', async () => {
    await writeOffline(server, [a, { notes: 'Key', city: 'Salem' }]);
    server.trouble = () => 422;
    await sendQueue();
    // The signal goes while the request is on its way. `write` then finds the phone offline and
    // queues the change with `wasSent` set, as the server may have it already.
    server.trouble = () => (setSignal(server, false), 'lost reply');
    expect(await write(a, { city: 'Bend' })).toEqual({ outcome: 'queued' });
    server.trouble = () => undefined;
    setSignal(server, true);
    await sendQueue();
    expect(server.made.map((body) => JSON.parse(body))).toEqual([{ city: 'Bend' }, { notes: 'Key' }]);
  });

  it.each<Trouble>(['down', 'Wi-Fi page'])(
    'stops, and blames no row, while all requests meet %s',
    async (trouble) => {
      await queue(a, b, c);
      server.trouble = () => trouble;
      // The server's check fails like the rows do, which tells a bad connection from a bad row.
      server.checkTrouble = trouble;
      for (let sync = 0; sync < 4; sync++) expect((await sendQueue()).needsRetry).toBe(true);
      // Each sync gives up after its first request, and even four full ones set nothing aside.
      expect([numbers(server.arrived), await untold()]).toEqual([[0, 0, 0, 0], []]);
    },
  );

  it.each<Trouble>(['gateway', 'lost reply'])(
    'after %s is repeated quietly, and made once',
    async (trouble) => {
      await queue(create, c, b, a, action);
      fail(trouble, 0, 4);
      await sendQueue();
      fail(undefined);
      expect((await sendQueue('quiet')).needsRetry).toBe(false);
      // The first sync sent all five, so what follows them is the second sync, which repeats only
      // the two without a clear answer.
      expect(numbers(server.arrived.slice(5))).toEqual([0, 4]);
      // Sorted, because the order in which they are made depends on whether the server had taken 0
      // and 4 the first time.
      expect(numbers(server.made).sort()).toEqual([0, 1, 2, 3, 4]);
    },
  );

  // An empty or odd answer still confirms the change if it is whole. JSON that breaks off, or a
  // web page, doesn't, and the row stays for another try.
  it.each([
    [create, '{"data":{}}', 0],
    [create, '[]', 0],
    [a, null, 0],
    [action, 'true', 0],
    [action, '[{"id"', 1],
    [create, '<h1>Oops</h1>', 1],
  ])('after a 2xx to %s with %s holds %i rows', async (path, reply, rows) => {
    await queue(path);
    fail({ reply }, 0);
    await sendQueue();
    expect(await waiting()).toBe(rows);
  });

  it('is left as it is by a 403 for the token, which logs the user out', async () => {
    await queue(create, create, create);
    server.trouble = () => 403;
    // The check is refused too, so the fault lies with the token and not with the row.
    server.checkTrouble = 403;
    await sendQueue();
    expect([server.arrived.length, await untold()]).toEqual([1, []]);
    expect(app.forceLogout).toHaveBeenCalledOnce();
    fail(undefined);
    await sendQueue('quiet');
    expect(numbers(server.made)).toEqual([0, 1, 2]);
  });

  it.each([400, 500])('is left as it is by a %i for a token that has run out', async (refusal) => {
    await queue(create, create);
    const tokens = TestBed.inject(TokenService);
    tokens.setExpired(true);
    server.trouble = () => refusal;
    server.checkTrouble = refusal;
    for (let sync = 0; sync < 3; sync++) expect((await sendQueue()).needsRetry).toBe(true);
    // One request in each of three syncs. Counted against the row, the 400 would have been
    // reported at once and the 500 after the third.
    expect([server.arrived.length, await untold()]).toEqual([3, []]);

    tokens.setExpired(false);
    fail(undefined);
    await sendQueue('quiet');
    expect(numbers(server.made)).toEqual([0, 1]);
  });

  // In each case: the first refusal, what the second try meets, the changes made, and how many are
  // to be told.
  it.each<[number, Trouble, number[], number]>([
    [400, undefined, [0, 1], 0],
    [403, undefined, [0, 1], 0],
    [403, 403, [1], 1],
  ])(
    'tries a row again whose %i came with a new token, which then meets %s',
    async (refusal, next, made, refused) => {
      await queue(a, b);
      let tokens = 0;
      server.trouble = (_, body) => {
        if (numbers([body])[0]) return undefined;
        // One that lives for less than an hour is exchanged at each request.
        TestBed.inject(SignedInUser).update({ token: `fresh ${++tokens}` });
        // The first try of change 0 leaves `tokens` at 1 and gets the refusal; the second makes it
        // 2 and gets `next`. In the last case that is a 403 again, which then counts as the row's
        // own.
        return tokens > 1 ? next : refusal;
      };
      await sendQueue();
      expect([numbers(server.made), (await untold()).length]).toEqual([made, refused]);
    },
  );

  it('ends no session for one forbidden row, however often that is tried', async () => {
    await queue(a, b);
    fail(403, 0);
    for (let sync = 0; sync < 2; sync++) await sendQueue();
    // The check succeeds here, so the 403 is put down to the row: 1 goes out all the same, and 0
    // is tried again by the second full sync.
    expect([numbers(server.arrived), (await untold()).length]).toEqual([[0, 1, 0], 1]);
    expect(app.forceLogout).not.toHaveBeenCalled();
  });

  it.each<[Trouble, string]>([
    [404, 'It was deleted, or you may no longer see it'],
    [403, 'You are not allowed to do this'],
    [409, 'No'],
    [500, 'The server did not confirm it'],
    ['proxy', 'The server did not confirm it'],
    ['down', 'The server could not be reached'],
  ])('tells the author of a change that meets %s why it was set aside', async (trouble, reason) => {
    await queue(a);
    fail(trouble, 0);
    // A refusal is settled by the first sync, but the last three cases need all three before the
    // row is set aside.
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    expect(await untold()).toEqual([reason]);
  });

  it('tells the author of a change that was set aside also why the server refuses it at last', async () => {
    await queue(a);
    fail(500, 0);
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    const failures = TestBed.inject(SendFailures);
    // Without this the first reason would still be untold, and the test couldn't show that the
    // refusal is told anew.
    await failures.markTold(await failures.untold());
    fail(409, 0);
    await sendQueue('quiet');
    expect(await untold()).toEqual(['No']);
  });

  it('goes out only with the user who made it, even when another signs in meanwhile', async () => {
    await queue(a, b);
    // The other user signs in while change 0 is at the server. `void` makes the result undefined,
    // so that request itself succeeds.
    server.trouble = () => void signIn('8');
    await sendQueue();
    await sendQueue();
    expect(numbers(server.arrived)).toEqual([0]);
    signIn('7');
    await sendQueue();
    expect(numbers(server.arrived)).toEqual([0, 1]);
  });

  it('holds a save that is made while an older one is being removed until that is gone', async () => {
    await queue(a);
    const client = TestBed.inject(ServerClient);
    let save: Promise<unknown> | undefined;
    let arrivedEarly: number[] = [];
    // The listener runs while change 0 is being removed, and so keeps that removal open for as
    // long as it takes.
    TestBed.inject(Changes).listen([`${api}/${create}`], async () => {
      if (save) return;
      // Not awaited here: the save is to wait for the removal, which waits for this listener. The
      // check above keeps the save's own change from starting another.
      save = client.write({ method: 'POST', url: `${api}/${a}`, body: '{"n":9}' });
      // Gives the save time to reach the server if nothing held it back; read at once, the list
      // would prove nothing.
      await new Promise((done) => setTimeout(done, 20));
      arrivedEarly = numbers(server.arrived);
    });
    await sendQueue();
    await save;
    expect([arrivedEarly, numbers(server.arrived), await waiting()]).toEqual([[0], [0, 9], 0]);
  });

  it('keeps the query of an action, and takes a 204 for a delete', async () => {
    const client = TestBed.inject(ServerClient);
    server.reachable = false;
    await client.write({ method: 'POST', url: `${api}/${action}`, query: 'id=5', body: '{"id":"5"}' });
    await client.write({ method: 'DELETE', url: `${api}/${a}` });
    server.reachable = true;
    server.trouble = () => ({ reply: null });
    await sendQueue();
    expect([server.addresses, await waiting()]).toEqual([[`${action}?id=5`, a], 0]);
  });
});
