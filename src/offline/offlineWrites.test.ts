/*
 * Checks in which order the changes of the phone app reach the server, and what becomes of a new
 * one while older ones are still queued. The tests queue changes without a signal, choose with
 * `server.trouble` how the server fails, then sync or write online. `server.arrived` has each body
 * that reached the server and `server.made` those it carried out, so a lost reply shows as a
 * difference between them. The first argument of `trouble` counts arrivals from 0; the `n` in a
 * body is only a label by which to read the order.
 */
import { TestBed } from '@angular/core/testing';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { requestTimeLimit } from '@/common/Requests/requestContext';
import type { SaveResult } from '@/common/Requests/saveResult';
import { ServerClient } from '@/common/Requests/serverClient';
import { adds, sumsUp } from '@/common/Requests/subject';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { press, shownDialog } from '@/testing/dialogs';
import { api } from '@/wiring/settings';
import { offlineTextConst } from '@/wiring/offlineTextConst';
import { FakeServer, sendQueue, setSignal, startApp, write, writeOffline } from './testing/fakePhone';

const create = 'Janitorial/Customer';
/**
 * Two records told apart by their address. `create` and `action` have no id there, so what they
 * touch is known only from the third argument of a write, such as `['id']`, which says where the
 * body names it.
 */
const [a, b] = [1, 2].map((id) => `Janitorial/Customer/${id}`);
const action = 'Janitorial/Customer/addNote';
const saved = { outcome: 'saved' };

describe('a write of the phone app', () => {
  let server: FakeServer;
  let sql: SqlDatabase;

  beforeEach(() => {
    server = new FakeServer();
    sql = openTestSql();
    startApp(sql, server);
    setSignal(server, true);
  });
  afterEach(() => vi.useRealTimers());

  // Goes by the words that the user gets to see. The dialog is closed again, so that it can't be
  // taken for that of a later step.
  async function expectToSay(result: SaveResult, text: string): Promise<void> {
    if (result.outcome !== 'failed') throw new Error(`It was ${result.outcome}`);
    TestBed.inject(OnlineGuard).showFailure(result.failure, 'Not saved');
    await shownDialog(text);
    await press('OK');
  }

  it('online sends the older row of its record first, and fails in words while that won’t go', async () => {
    await writeOffline(server, [a, { n: 0 }], [create, { n: 0 }]);
    server.trouble = (_, body) => (body === '{"n":0}' ? 500 : undefined);
    // `b` is another record and `create` names none, so neither has to wait for the two queued
    // rows, which both fail with 500.
    expect([await write(b, { n: 1 }), await write(create, { n: 2 })]).toMatchObject([saved, saved]);
    await expectToSay(await write(a, { n: 3 }), 'An earlier change');

    server.trouble = () => undefined;
    expect(await write(a, { n: 4 })).toMatchObject(saved);
    // 3 is missing because it was held back and never sent. The single 0 is that of `a`, sent just
    // ahead of 4; the queued `create` still waits for a sync.
    expect(server.made).toEqual(['{"n":1}', '{"n":2}', '{"n":0}', '{"n":4}']);
  });

  it('adds up only what has all arrived, though the signal is back while it still waits', async () => {
    const [add, sum] = ['Janitorial/Users_areaRoom/addRoomToArea', 'Janitorial/Users_areaRoom/countItems'];
    await writeOffline(server, [add, { n: 0 }, adds], [add, { n: 1 }, adds]);
    // Deliberately not awaited: the sum is asked for while the sync is still sending, and must
    // come after both rooms, or it would count too few.
    const sync = sendQueue();
    expect(await write(sum, { n: 2 }, sumsUp)).toMatchObject(saved);
    await sync;
    expect(server.made).toEqual(['{"n":0}', '{"n":1}', '{"n":2}']);

    await writeOffline(server, [add, { n: 3 }, adds]);
    server.trouble = (_, body) => (body === '{"n":3}' ? 500 : undefined);
    expect(await write(sum, { n: 4 }, sumsUp)).toMatchObject({ failure: { kind: 'heldBack' } });
  });

  it('goes without an older one that fails for ever, though a steady signal brings no full sync', async () => {
    // Only the clock is faked. Timers stay real, so that requests and dialogs go on by themselves.
    vi.useFakeTimers({ toFake: ['Date'] });
    const [save, sum] = ['Janitorial/Users_areaRoom/saveRoom', 'Janitorial/Users_areaRoom/countItems'];
    await writeOffline(server, [save, { id: '1', n: 0 }, ['id']]);
    server.trouble = (_, body) => (body.includes('"n":0') ? 500 : undefined);
    await sendQueue();
    // A short outage lets nothing overtake it, however often it is tried.
    for (let tap = 0; tap < 4; tap++)
      expect(await write(sum, { n: 1 }, sumsUp)).toMatchObject({ failure: { kind: 'heldBack' } });
    // Repeated taps alone don't make the app give up the older row; it must also have failed over
    // a longer time. The first attempt after eleven minutes is still held back, and only the next
    // one goes. Neither 0 nor any write of 1 is ever made.
    vi.setSystemTime(Date.now() + 11 * 60_000);
    expect(await write(sum, { n: 1 }, sumsUp)).toMatchObject({ failure: { kind: 'heldBack' } });
    expect(await write(sum, { n: 2 }, sumsUp)).toMatchObject(saved);
    await shownDialog('This change could not be saved');
    await press('OK');
    expect(server.made).toEqual(['{"n":2}']);
  });

  it('replaces an older row that the server refuses, and its author is told', async () => {
    await writeOffline(server, [a, { n: 0 }]);
    // The first to arrive is the queued row. A 422 is a refusal, not an outage, so the new write
    // needn't wait, and the later sync must not bring the old values back.
    server.trouble = (n) => (n === 0 ? 422 : undefined);
    expect(await write(a, { n: 1 })).toMatchObject(saved);
    await shownDialog('This change could not be saved');
    await press('OK');
    await sendQueue();
    expect(server.made).toEqual(['{"n":1}']);
  });

  // After three syncs with a 503, both rows are set aside. The new write to `a` sets `n` but not
  // `name`, so dropping the old row would lose the "A"; it is sent first. The write to `b` sets
  // all that its old row did, so 1 is never made.
  it('sends ahead an older save that was set aside after server errors, unless it sets all of that anew', async () => {
    await writeOffline(server, [a, { n: 0, name: 'A' }], [b, { n: 1 }]);
    server.trouble = () => 503;
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    server.trouble = () => undefined;
    expect([await write(a, { n: 2 }), await write(b, { n: 3 })]).toMatchObject([saved, saved]);
    expect(server.made).toEqual(['{"n":0,"name":"A"}', '{"n":2}', '{"n":3}']);
  });

  it('sends ahead what was set aside after server errors, and goes all the same if that fails again', async () => {
    const [ofAll, ofOne] = [`${action}ToAll`, action];
    await writeOffline(server, [ofAll, { id: '1', n: 0 }, ['id']], [ofAll, { id: '2', n: 1 }, ['id']]);
    // Lets only 2 through. The row set aside for id 1 is tried ahead of it and fails once more,
    // but 2 goes nevertheless. For id 2 the server has recovered, so 1 is made before 3.
    server.trouble = (_, body) => (body.includes('"n":2') ? undefined : 503);
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    expect(await write(ofOne, { id: '1', n: 2 }, ['id'])).toMatchObject(saved);
    server.trouble = () => undefined;
    expect(await write(ofOne, { id: '2', n: 3 }, ['id'])).toMatchObject(saved);
    const numbers = server.made.map((body) => (JSON.parse(body) as { n: number }).n);
    expect(numbers).toEqual([2, 1, 3]);
  });

  it('adds a record after an older change that sets values of all these, but doesn’t wait for it', async () => {
    // The entry with a slash names an action whose records this change sets as well. An added
    // record has no id yet to compare, so this is what links the two.
    await writeOffline(server, [`${action}ToAll`, { id: '1', n: 0 }, ['id', `/${action}`]]);
    server.trouble = (_, body) => (body.includes('"n":0') ? 503 : undefined);
    expect(await write(action, { n: 1 }, [])).toMatchObject(saved);
    server.trouble = () => undefined;
    expect(await write(action, { n: 2 }, [])).toMatchObject(saved);
    expect(server.made).toEqual(['{"n":1}', '{"id":"1","n":0}', '{"n":2}']);
  });

  it('is not undone by what was set aside of an action that names no record', async () => {
    await writeOffline(server, [action, { n: 0 }]);
    server.trouble = () => 503;
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    server.trouble = () => undefined;
    // The old row could overwrite the new values if it were sent afterwards, so it goes first, and
    // the quiet sync finds nothing left to send.
    expect(await write(action, { n: 1 })).toMatchObject(saved);
    await sendQueue('quiet');
    expect(server.made).toEqual(['{"n":0}', '{"n":1}']);
  });

  it('fails when a change that was set aside reaches no server, without waiting for that itself', async () => {
    await writeOffline(server, [action, { id: '1', n: 0 }, ['id']]);
    server.trouble = () => 503;
    for (let sync = 0; sync < 3; sync++) await sendQueue();
    const before = server.arrived.length;
    // Unlike a 503, this is no reply from a server at all, so trying further is pointless. The one
    // new arrival is the old row; the write itself isn't sent.
    [server.trouble, server.checkTrouble] = [() => 'down', 'down'];
    const result = await write(`${action}ToAll`, { id: '1', n: 1 }, ['id']);
    expect(result).toMatchObject({ failure: { kind: 'heldBack' } });
    expect(server.arrived).toHaveLength(before + 1);
  });

  it('replaces an older save of the same rows, which would undo it later, but none of other rows', async () => {
    const rows = (id: number, n: number) => ({ lines: [{ id, n }] });
    const ofLines = ['lines.id'];
    await writeOffline(server, [action, rows(1, 0), ofLines], [action, rows(2, 0), ofLines]);
    server.trouble = () => 422;
    await sendQueue();
    server.trouble = () => undefined;
    expect(await write(action, rows(1, 5), ofLines)).toMatchObject(saved);
    await sendQueue();
    expect(server.made).toEqual([rows(1, 5), rows(2, 0)].map((body) => JSON.stringify(body)));
  });

  it('online sends ahead what the older rows of its record wait for, and waits with them', async () => {
    const prices = (...lines: [id: number, price: number][]): [string, object, string[]] => [
      action,
      { lines: lines.map(([id, price]) => ({ id, price })) },
      ['lines.id'],
    ];
    // The new price is for article 2, which only the second row shares. That row also sets article
    // 1, as the first does, so the first has to go before it. The third shares nothing with the
    // new write and stays in the queue.
    const offline = [prices([1, 400]), prices([1, 420], [2, 250]), prices([1, 430], [3, 100])];
    await writeOffline(server, ...offline);
    server.trouble = () => 503;
    expect(await write(...prices([2, 280]))).toMatchObject({ failure: { kind: 'heldBack' } });
    // The first row failed, so neither the second nor the new write was sent.
    expect(server.arrived).toEqual([JSON.stringify(offline[0][1])]);
    server.trouble = () => undefined;
    expect(await write(...prices([2, 280]))).toMatchObject(saved);
    const ordered = [offline[0], offline[1], prices([2, 280])];
    expect(server.made).toEqual(ordered.map(([, body]) => JSON.stringify(body)));
  });

  it('waits for no room that the server may have made, and repeats only what set the same values', async () => {
    const room = (n: number): [string, object, string[]] => [action, { areaId: '5', n }, []];
    const count = (n: number): [string, object, string[]] => [`${action}Count`, { id: '1', n }, ['id']];
    await writeOffline(server, room(0), count(1));
    // The first two arrivals are carried out, but the app gets a gateway error and can't know
    // that. Room 2 goes without repeating room 0, which might add it twice. The count with the
    // same id is repeated before 3, since setting a value again does no harm.
    server.trouble = (n) => (n < 2 ? 'gateway' : undefined);
    await sendQueue();
    expect([await write(...room(2)), await write(...count(3))]).toMatchObject([saved, saved]);
    const numbers = (bodies: string[]) => bodies.map((body) => (JSON.parse(body) as { n: number }).n);
    expect([numbers(server.arrived), numbers(server.made)]).toEqual([
      [0, 1, 2, 1, 3],
      [0, 1, 2, 3],
    ]);
  });

  it('waits for an older one that is under way, which is never sent later, not even after a kill', async () => {
    server.trouble = (n) => (n === 0 ? 'hang' : undefined);
    vi.useFakeTimers();
    const results = Promise.all([write(a, { n: 5 }), write(a, { n: 6 })]);
    // One millisecond before the limit, the second write must still be waiting. The first isn't in
    // the queue either, so a restart can't send it after the newer one.
    await vi.advanceTimersByTimeAsync(requestTimeLimit - 1);
    expect(server.arrived).toEqual(['{"n":5}']);
    expect((await sql.execute('SELECT id FROM Requests')).rows).toEqual([]);
    await vi.advanceTimersByTimeAsync(1);
    expect(await results).toMatchObject([{ outcome: 'failed' }, saved]);
    // Starting the app anew on the same database stands for a kill and a restart.
    startApp(sql, server);
    await sendQueue();
    expect(server.made).toEqual(['{"n":6}']);
  });

  it('is not overtaken by the sync with the row that it has just sent itself', async () => {
    // Such a server doesn't recognise a repeated change, so a row sent by both the write and the
    // sync would show up twice in `made`.
    server.knowsKeys = false;
    await writeOffline(server, [a, { n: 0 }]);
    await Promise.all([write(a, { n: 1 }), sendQueue()]);
    expect(server.made).toEqual(['{"n":0}', '{"n":1}']);
  });

  it('is not overtaken by the sync with rows of other records that it has sent ahead', async () => {
    server.knowsKeys = false;
    const lines = (n: number, ...ids: number[]): [string, object, string[]] => [
      action,
      { n, lines: ids.map((id) => ({ id })) },
      ['lines.id'],
    ];
    await writeOffline(server, [create, { n: 0 }], lines(1, 1), lines(2, 1, 2));
    const answer = server.answer.bind(server);
    let go = () => undefined as void;
    const isAhead = new Promise<void>((resolve) => (go = resolve));
    // Keeps the sync at its first row until the write has sent 1 and 2 ahead and 3 has arrived.
    // Then 0 is let go while 3 is held for 50 ms, so the sync reaches rows that were queued when
    // it began but have been sent since. Sending them again would put old values into `made`
    // before 3.
    server.answer = async (request) => {
      if (request.body === '{"n":0}') await isAhead;
      if (String(request.body).startsWith('{"n":3')) {
        go();
        // The sync goes on meanwhile.
        await new Promise((done) => setTimeout(done, 50));
      }
      return answer(request);
    };
    const sync = sendQueue();
    await new Promise((done) => setTimeout(done, 20));
    await Promise.all([write(...lines(3, 2)), sync]);
    expect(server.made.map((body) => (JSON.parse(body) as { n: number }).n)).toEqual([1, 2, 0, 3]);
  });

  it('waits for an older row that a sync is sending, in place of sending it too', async () => {
    server.knowsKeys = false;
    const lines = (n: number, ...ids: number[]): [string, object, string[]] => [
      action,
      { n, lines: ids.map((id) => ({ id })) },
      ['lines.id'],
    ];
    await writeOffline(server, lines(1, 1), lines(2, 1, 2));
    const answer = server.answer.bind(server);
    server.answer = async (request) => {
      if (String(request.body).startsWith('{"n":1')) await new Promise((done) => setTimeout(done, 50));
      return answer(request);
    };
    const sync = sendQueue();
    // By now the sync has sent 1, whose reply takes 50 ms. The write needs 1 to be finished before
    // 2, and must wait for that request rather than send its own.
    await new Promise((done) => setTimeout(done, 20));
    await Promise.all([write(...lines(3, 2)), sync]);
    expect(server.made.map((body) => (JSON.parse(body) as { n: number }).n)).toEqual([1, 2, 3]);
  });

  it('is made once when its reply is lost and the user saves again without a signal', async () => {
    // The server makes the change but the app sees a failure. When the same change is saved again
    // and synced, it arrives a second time and must be recognised as the one already made.
    server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
    expect(await write(create, { n: 0 })).toMatchObject({ outcome: 'failed' });
    await writeOffline(server, [create, { n: 0 }]);
    await sendQueue();
    expect([server.arrived.length, server.made.length]).toEqual([2, 1]);
  });

  it('is made anew when an action of another table may have undone it since its reply was lost', async () => {
    const setOne = () => write('Janitorial/Customer/setNote', { id: '1', n: 0 }, ['id']);
    server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
    await setOne();
    // Names `setNote` among what it changes, so it may have overwritten the note. The same
    // `setOne` is then no mere repeat: if it were taken for the earlier one, the note would keep
    // the value of 1.
    await write('Janitorial/Building/setAll', { id: '5', n: 1 }, ['id', '/Janitorial/Customer/setNote']);
    await setOne();
    expect(server.made.map((body) => (JSON.parse(body) as { n: number }).n)).toEqual([0, 1, 0]);
  });

  it('is confirmed only when it is stored, also when ten are made at once', async () => {
    const writeTen = () =>
      Promise.all(Array.from({ length: 10 }, (_, n) => write(n % 2 ? a : create, { n })));
    setSignal(server, false);
    expect(new Set((await writeTen()).map(({ outcome }) => outcome))).toEqual(new Set(['queued']));
    const { rows } = await sql.execute<{ params: string }>('SELECT params FROM Requests ORDER BY id');
    expect(rows.map(({ params }) => params).sort()).toEqual(
      Array.from({ length: 10 }, (_, n) => `{"n":${n}}`),
    );

    // Makes each insert fail as on a full phone. A write that couldn't be stored must not be
    // reported as queued, and once there is room again, the next one must not suffer from those
    // failures.
    await sql.execute(`CREATE TRIGGER Full BEFORE INSERT ON Requests BEGIN SELECT RAISE(ABORT, 'Full'); END`);
    expect(new Set((await writeTen()).map(({ outcome }) => outcome))).toEqual(new Set(['failed']));
    await sql.execute('DROP TRIGGER Full');
    expect(await write(b, { n: 10 })).toEqual({ outcome: 'queued' });
  });

  it('that is live-only is neither answered from the cache nor queued, and ends with the offline notice', async () => {
    const call = { method: 'POST', url: `${api}/Tickets/Ticket/getNewTicketNumber`, body: '{}' } as const;
    const client = TestBed.inject(ServerClient);
    expect(await client.live(call)).toMatchObject(saved);
    setSignal(server, false);
    await expectToSay(await client.live(call), offlineTextConst);
    // An empty table shows both: the answer given online wasn't kept, and the call without a
    // signal wasn't queued.
    expect((await sql.execute('SELECT id FROM Requests')).rows).toEqual([]);
  });
});
