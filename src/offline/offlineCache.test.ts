/*
 * Checks what a read of the phone app leaves behind while online and what it gets back once the
 * server can't be reached. The tests run the real client and cache against a fake server and one
 * SQL database. An answer is first fetched with the server reachable, then `server.reachable` is
 * turned off, so that the same call can only be met from the database. A stored answer is found by
 * address, body and user together, so changing one of the three must end in a failed read.
 */
import { HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { ServerClient } from '@/common/Requests/serverClient';
import { openTestSql } from '@/device/testing/openTestSql';
import { api, secondaryApi } from '@/wiring/settings';
import { RequestTable } from './requestTable';
import { FakeServer, sendQueue, signIn, startApp, write } from './testing/fakePhone';

const list = { method: 'POST', url: `${api}/Janitorial/Customer/getAll`, body: '{"userId":"1"}' } as const;
const translation = { method: 'POST', url: `${secondaryApi}/Translate/toEnglish`, body: '{}' } as const;

describe('answers kept for later', () => {
  const sql = openTestSql();
  let server: FakeServer;
  let client: ServerClient;

  // The database outlives each test, so the rows of the one before have to go. Tables are created
  // on first use, so the delete may find none, and that failure is passed over.
  beforeEach(async () => {
    server = new FakeServer();
    startApp(sql, server);
    client = TestBed.inject(ServerClient);
    await sql.execute('DELETE FROM Requests').catch(() => undefined);
  });

  // Has the server give `body` once and lets the cache see it. Some bodies are no valid answer and
  // make the read itself fail; that is swallowed, since the tests look only at what was stored.
  async function answerOnline(body: string, call: Parameters<ServerClient['read']>[0] = list): Promise<void> {
    const answered = vi
      .spyOn(server, 'answer')
      .mockResolvedValueOnce(new HttpResponse({ url: call.url, body }));
    await client.readAnswer(call).catch(() => undefined);
    answered.mockRestore();
    await sql.execute('SELECT 1'); // the answer is written behind the reader's back
  }

  it('are given offline, in the shape of the live ones', async () => {
    await answerOnline('{"data":[{"id":"1"}],"count":1}');
    await answerOnline('{"TranslatedText":"Clean"}', translation);
    server.reachable = false;
    // The `count` of the live reply is gone: offline, the body is built anew around the stored
    // payload alone.
    expect(await client.readAnswer(list)).toEqual({ data: [{ id: '1' }] });
    expect(await client.readAnswer(translation)).toEqual({ TranslatedText: 'Clean' });
    await expect(client.read({ ...list, body: '{"userId":"2"}' })).rejects.toMatchObject({
      kind: 'notReached',
    });
  });

  it('are not replaced by what is no answer', async () => {
    await answerOnline('{"data":["old"]}');
    // The page and the bare list don't begin with a brace and are dropped at once. The cut-off
    // reply and the one with only a message do begin with one, so they must be turned away later,
    // when saving.
    for (const reply of ['<html>Welcome to our Wi-Fi</html>', '{"data":["ne', '{"message":"Hm"}', '[]']) {
      await answerOnline(reply);
    }
    server.reachable = false;
    expect(await client.read(list)).toEqual(['old']);
  });

  it('can be patched, and belong to one user', async () => {
    await answerOnline('{"data":["old"]}');
    const table = TestBed.inject(RequestTable);
    const answer = await table.getAnswer(list.url, list.body);
    await table.update({ ...answer!, response: '["new"]' });
    server.reachable = false;
    expect(await client.read(list)).toEqual(['new']);
    signIn('8');
    await expect(client.read(list)).rejects.toThrow();
  });

  it('belong to whoever asked, even when they come after the next sign-in', async () => {
    // The owner is taken when the request starts. The reply comes after user 8 has signed in, yet
    // it must be stored for user 7.
    const read = client.read(list);
    signIn('8');
    await read;
    server.reachable = false;
    await expect(client.read(list)).rejects.toThrow();
    signIn('7');
    expect(await client.read(list)).toEqual({});
  });

  it('are fetched by the next sync when they were missed, each once', async () => {
    server.reachable = false;
    // Each failed read asks for the same call to be queued, but three of them may leave only one
    // request for the sync.
    for (let poll = 0; poll < 3; poll++) await expect(client.read(list)).rejects.toThrow();
    server.reachable = true;
    await sendQueue();
    server.reachable = false;
    expect([server.arrived.length, await client.read(list)]).toEqual([1, {}]);
  });

  it('never hold a secret', async () => {
    // Nothing in this body names a secret, so only the flag can keep it out. The replies below
    // carry no flag and are known by their field names.
    await answerOnline('{"data":"token"}', { ...list, flags: [IS_SECRET] });
    const names = ['password', 'token', 'authToken', 'refreshToken'];
    for (const name of names) await answerOnline(`{"data":{"${name}":"unmarked"}}`);
    for (const name of [...names, 'pin']) await write('Janitorial/UserAccess/7', { [name]: 'unmarked' });
    server.reachable = false;
    await expect(client.read({ ...list, flags: [IS_SECRET] })).rejects.toThrow();
    // Offline, such a write has to fail: queueing it would put the secret in the database.
    for (const name of names)
      expect(await write('Janitorial/UserAccess/7', { [name]: 'unmarked' })).toMatchObject({
        outcome: 'failed',
      });
    for (const table of ['Requests', 'TakenChanges'])
      expect((await sql.execute(`SELECT * FROM ${table}`)).rows).toEqual([]);
  });

  it('are kept when only the name of a field resembles that of a secret', async () => {
    // One field merely ends like a secret's name, and the other has a secret's name and value as
    // text inside a string. Neither may stop the answer from being stored.
    await answerOnline('{"data":{"deviceToken":"7","note":"\\"token\\":\\"7\\""}}');
    server.reachable = false;
    expect(await client.read(list)).toEqual({ deviceToken: '7', note: '"token":"7"' });
  });
});
