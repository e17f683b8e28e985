import { TestBed } from '@angular/core/testing';
import { ServerClient } from '@/common/Requests/serverClient';
import { NetworkService } from '@/common/Utils/networkService';
import type { SqlDatabase } from '@/device/localSql';
import { openTestSql } from '@/device/testing/openTestSql';
import { api } from '@/wiring/settings';
import { FakeServer, setSignal, signIn, startApp, write, type Trouble } from './testing/fakePhone';

async function makeChangesOffline(server: FakeServer, count: number): Promise<void> {
  server.reachable = false;
  for (let n = 0; n < count; n++) {
    const path = n % 5 === 0 ? 'Tickets/TicketHistory/addNote' : `Janitorial/Customer/${n % 3}`;
    expect(await write(path, { n })).toEqual({ outcome: 'queued' });
  }
  server.reachable = true;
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

  it('stop going out when somebody else signs in meanwhile', async () => {
    const { replay } = startApp(sql, server);
    await makeChangesOffline(server, 3);
    server.trouble = () => void signIn('8');
    expect(await replay.syncRequests()).toBe('signedOut');
    expect(server.arrived).toEqual(['{"n":0}']);
  });

  it.each<[Trouble, boolean, string, string | null]>([
    ['Wi-Fi page', false, 'someWait', null],
    ['proxy', false, 'someWait', null],
    [429, false, 'someWait', null],
    [401, true, 'signedOut', null],
    [403, false, 'signedOut', null],
    [403, true, 'allSent', 'No'],
  ])('that meet %s (right after a sign-in: %s) end as %s', async (trouble, afterSignIn, outcome, refusal) => {
    const { replay } = startApp(sql, server);
    await makeChangesOffline(server, 1);
    server.trouble = () => trouble;
    expect(await replay.syncRequests({ afterSignIn })).toBe(outcome);
    expect((await sql.execute('SELECT refusal FROM Requests')).rows).toEqual([{ refusal }]);
    expect(server.logged).toEqual(['Error: Bad POST request']);
  });

  it('go out with their query', async () => {
    const { replay } = startApp(sql, server);
    server.reachable = false;
    const call = { url: `${api}/Tickets/Ticket/rename`, query: 'id=5', body: '{"id":"5"}' };
    await TestBed.inject(ServerClient).write({ method: 'POST', ...call });
    server.reachable = true;
    await replay.syncRequests();
    expect(server.addresses).toEqual(['Tickets/Ticket/rename?id=5']);
  });

  describe('and a change made with one', () => {
    const addNote = (text: string) => write('Tickets/TicketHistory/addNote', { text });

    it('is made once when its reply is lost and the user saves again', async () => {
      const { replay } = startApp(sql, server);
      setSignal(server, true);
      server.trouble = (n) => (n === 0 ? 'lost reply' : undefined);
      expect(await addNote('Done')).toMatchObject({ outcome: 'failed' });
      expect(await addNote('Done')).toMatchObject({ outcome: 'saved' });
      await replay.syncRequests();
      expect(server.notes).toHaveLength(1);
      await addNote('Done');
      expect(server.notes).toHaveLength(2);
    });

    it('is not sent again after the user was told that it failed', async () => {
      const { replay } = startApp(sql, server);
      setSignal(server, true);
      server.trouble = (n) => (n === 0 ? 500 : undefined);
      expect(await addNote('Done')).toMatchObject({ outcome: 'failed' });
      await replay.syncRequests();
      expect(server.notes).toEqual([]);
    });

    it('is left alone by a sync while under way, and sent after the app was closed on it', async () => {
      const { replay } = startApp(sql, server);
      setSignal(server, true);
      server.trouble = (n) => (n === 0 ? 'hang' : undefined);
      void addNote('Done');
      await vi.waitFor(() => expect(server.arrived).toHaveLength(1));
      await replay.syncRequests();
      expect(server.notes).toEqual([]);
      await startApp(sql, server).replay.syncRequests();
      expect(server.notes).toEqual(['{"text":"Done"}']);
    });
  });
});
