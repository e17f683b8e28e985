/*
 * Checks the test switches against a real server, through the same client that other tests can
 * use. One server and one signed-in client serve the whole file, and after each test a reset ends
 * the faults but keeps the records. So each test creates records under names of its own, and the
 * test that restores the demo data, which ends all sessions, comes last.
 */
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { maintenanceMarker } from '../pages/maintenance.ts';
import type { Client } from './client.ts';
import { startServer } from './startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  await master.signIn('master');
});
afterEach(() => server.switches.reset());
afterAll(() => server.stop());

const address = '/janitorial/customer';
const create = (name: string) => master.api(address, { name });
/**
 * This address contains the one that the faults are set on, so a lookup can be hit by a fault too,
 * and counts as a call.
 */
const isStored = async (name: string) =>
  (await master.api(`${address}/getCustomers`, { name })).data.length === 1;

it('fails the n-th call only', async () => {
  // The three creations are calls 1 to 3; the lookup below is the fourth and past the fault's
  // range.
  await server.switches.add({ address, from: 2, times: 1, effect: 'fail', status: 503 });
  const calls = [await create('First'), await create('Second'), await create('Third')];
  expect(calls.map(({ status }) => status)).toEqual([200, 503, 200]);
  expect(await isStored('Second')).toBe(false);
});

it('refuses one record for good', async () => {
  await server.switches.add({
    address,
    bodyHas: 'Cursed',
    effect: 'fail',
    status: 422,
    message: 'Not this one',
  });
  expect((await create('Cursed')).message).toBe('Not this one');
  expect((await create('Blessed')).status).toBe(200);
  expect((await create('Cursed')).status).toBe(422);
});

it('stores a record whose reply is lost, or never comes', async () => {
  await server.switches.add({ address, bodyHas: 'Cut', effect: 'cut' });
  await server.switches.add({ address, bodyHas: 'Hung', effect: 'hang' });
  // The status arrives, but reading the body fails, which rejects the call.
  await expect(create('Cut')).rejects.toThrow();
  // A hung call never settles, so the timer has to win the race.
  const ending = await Promise.race([
    create('Hung'),
    new Promise((resolve) => setTimeout(resolve, 300, 'none')),
  ]);
  expect(ending).toBe('none');
  // Needed before the lookups: their bodies contain Cut and Hung as well, and would meet the same
  // faults.
  await server.switches.reset();
  expect([await isStored('Cut'), await isStored('Hung')]).toEqual([true, true]);
});

it('answers without an id, with a page, or with nothing', async () => {
  await server.switches.add({ address, bodyHas: 'NoId', effect: 'noId' });
  await server.switches.add({ address, bodyHas: 'Page', effect: 'html' });
  await server.switches.add({ address, bodyHas: 'Void', effect: 'nothing' });
  expect((await create('NoId')).data).toMatchObject({ name: 'NoId', userid: '41' });
  expect((await create('NoId')).data).not.toHaveProperty('id');
  // Uses json and not api, because api would look for a data field inside the page and lose the
  // text.
  expect((await master.json(`/api${address}`, { name: 'Page' })).data).toContain('Wi-Fi');
  expect((await master.json(`/api${address}`, { name: 'Void' })).data).toBe('');
});

it('lists what arrived in order, without secrets', async () => {
  await server.client().signIn('admin');
  await create('Seen');
  const arrivals = await server.switches.arrivals();
  // Signing in takes two requests. The question for the arrivals is itself not listed.
  expect(arrivals.map(({ url }) => url)).toEqual([
    '/member/authenticate.php',
    '/member/authenticate.php',
    `/api${address}`,
  ]);
  expect(JSON.stringify(arrivals)).not.toContain('clean123');
});

it('tells everybody about maintenance but those who ask when it ends', async () => {
  await server.switches.setMaintenance(true);
  expect((await master.json('/session.php', { type: 'ping' })).data).toContain(maintenanceMarker);
  const lines = (await master.json('/maintenance.txt', undefined, 'GET')).data.split('\n');
  // The notice is read by position: the fifth line holds the flag after its colon, the sixth the
  // words for the user.
  expect(lines[4].split(':')[1]).toBe('1');
  expect(lines[5].split(':')[1]).toBe('We are improving the service.');
});

it('lets tokens run out', async () => {
  const client = server.client();
  const { token: good } = await client.signIn('master');
  // Shows that refreshing works with a normal life, so the refusals below come from the life of 0
  // seconds.
  expect((await client.json('/api/refreshJWT', { token: good })).data.data).toMatch(/^e/);
  await server.switches.setTokenLife(0);
  const { token } = await client.signIn('master');
  expect((await client.json('/api/refreshJWT', { token })).status).toBe(401);
  // The client has kept the token of its second sign-in, so this call is refused with it.
  expect((await client.api(`${address}/getCustomers`)).status).toBe(401);
});

it('takes a user out of the account, and puts everything back', async () => {
  const custom = server.client();
  await custom.signIn('custom');
  await server.switches.removeUser('custom');
  // The session from before the removal can still ask whether it belongs to a user; other calls
  // get 403, and a new sign-in brings no token.
  expect((await custom.api('/Janitorial/Users/checkIsUser')).data.isUser).toBe('0');
  expect((await custom.api(`${address}/getCustomers`)).status).toBe(403);
  expect(await server.client().signIn('custom')).not.toHaveProperty('token');

  // A reset would not bring the user back, since it leaves records alone.
  await server.switches.restoreDemo();
  expect((await custom.signIn('custom')).userAccessId).toBe('63');
});
