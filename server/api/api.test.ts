/*
 * Sends requests to a running server and checks what the table routes store, answer and refuse.
 * All tests share one server and its records, so what one test creates is still there for the
 * next. `master` is signed in once before them; a test about another user's rights signs in a
 * client of its own. Customers are therefore counted before and after a request, not compared with
 * a fixed number.
 */
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import type { Client } from '../testing/client.ts';
import { startServer } from '../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  await master.signIn('master');
});
afterAll(() => server.stop());

/**
 * The number of customers that `master` can see, read afresh at each call, so that two calls
 * around a request show whether it stored one.
 */
const customers = async () => (await master.api('/Janitorial/Customer/getCustomers')).data.length as number;

describe('generic tables', () => {
  it('creates, changes only what is sent, and deletes', async () => {
    const { data: created } = await master.api('/janitorial/customer/', {
      name: 'Acme',
      phone1: 12,
      isActive: true,
    });
    // Values come back as texts whatever type was sent: 12 as '12' and true as '1'. The account,
    // 41, is added from the token.
    expect(created).toMatchObject({ name: 'Acme', phone1: '12', isActive: '1', userid: '41' });
    // Customer is not among the tables that answer ISO texts, so its date has slashes and a space,
    // without a T or milliseconds.
    expect(created.dateCreated).toMatch(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d$/);

    const address = `/Janitorial/Customer/${created.id}`;
    const { data: saved } = await master.api(address, { name: 'Acme & Co' });
    expect(saved).toEqual({ ...created, name: 'Acme & Co' });
    // The route keeps unsent columns only if the body repeats the record's id. This body holds
    // just a name, so phone1 and isActive are emptied, while the account stays.
    const { data: unnamed } = await master.json(`/api${address}`, { name: 'Acme' });
    expect(unnamed.data).toMatchObject({ name: 'Acme', phone1: null, isActive: null, userid: '41' });

    await master.api(address, {}, 'DELETE');
    // Reading a deleted record succeeds with an empty object, but saving to it is a 404, so a late
    // save can't bring it back.
    expect((await master.api(address, {}, 'GET')).data).toEqual({});
    expect((await master.api(address, { name: 'Ghost' })).status).toBe(404);
  });

  it('sorts by a known column, numbers by their size', async () => {
    const { data } = await master.api('/Janitorial/Customer/viewList', { sortParam: '-name' });
    expect(data[0].name).toBe('Westgate Veterinary Clinic');
    // Sorted as texts, "10" would come before "9", and the last row would be a different one.
    const frequencies = await master.api('/Janitorial/BuildingFrequency/viewList', {
      sortParam: 'printorder',
    });
    expect(frequencies.data.at(-1)).toMatchObject({ bfrequencyid: '12', bfrequencydesc: 'One-Time' });
  });

  // Each row is a path, a body and a part of the expected message. Column names are checked on
  // creating, saving, looking up and sorting, so SQL inside a name is refused as an unknown
  // column. `toString` exists on every plain object and must still not pass for an action.
  it.each([
    ['/Janitorial/Nothing', { name: 'X' }, 'There is no table Janitorial/Nothing'],
    ['/Janitorial/Customer', { name: 'X', colour: 'red' }, 'no column "colour"'],
    ['/Janitorial/Customer', { name: 'X', 'name") values (1); --': 1 }, 'no column'],
    ['/Janitorial/Customer/12', { colour: 'red' }, 'no column "colour"'],
    ['/Janitorial/Customer/getCustomers', { colour: 'red' }, 'no column "colour"'],
    ['/Janitorial/Customer/viewList', { sortParam: 'id; drop table x' }, 'no column'],
    ['/Janitorial/Customer/dropAll', {}, 'no action "dropAll"'],
    ['/Janitorial/Customer/toString', {}, 'no action "toString"'],
    ['/Janitorial/UserAccess/64', { role: 'master' }, 'changes only by its actions'],
  ])('refuses %s %j and stores nothing', async (path, body, message) => {
    const before = await customers();
    const refused = await master.api(path, body);
    // Only 4xx counts as a refusal. An error without a status of its own is answered with 500 and
    // would fail here.
    expect(refused.status).toBeGreaterThanOrEqual(400);
    expect(refused.status).toBeLessThan(500);
    expect(refused.message).toContain(message);
    expect(await customers()).toBe(before);
  });
});

describe('rights come from the token', () => {
  it("keeps another account's records out of reach, whatever the body says", async () => {
    const other = server.client();
    await other.signIn('other');
    // Customer 12 belongs to account 41, and `other` to 42. Reading it gives the same empty answer
    // as a record that is gone, and saving gives 404, so neither reply tells that it exists.
    expect((await other.api('/Janitorial/Customer/12', {}, 'GET')).data).toEqual({});
    expect((await other.api('/Janitorial/Customer/12', { name: 'Mine now' })).status).toBe(404);
    const { data } = await other.api('/Janitorial/Customer/getCustomerBuildingsForUser', { user_id: '41' });
    expect(data.map(({ name }: { name: string }) => name)).toEqual(['Northwind Secret Client']);
    // The account sent in the body is replaced by the token's, so the record lands in 42 and not
    // in 41.
    const { data: created } = await other.api('/Janitorial/Customer', { name: 'Planted', userid: '41' });
    expect(created.userid).toBe('42');
  });

  it("shows colleagues' bids only to whoever may open them", async () => {
    // Gives two views of the same right: the names in the customer's list, and the name of bid 501
    // read directly. The body carries `master`'s access id, 61, for every user, so a server that
    // believed it would show all three bids to each.
    const bidsSeenBy = async (username: string) => {
      const client = server.client();
      await client.signIn(username);
      const { data } = await client.api('/Janitorial/Report/getBidsForCustomerByAccessAndModule', {
        userAccessId: '61',
        customerId: '12',
        moduleName: 'Janitorial',
      });
      const direct = await client.api('/Janitorial/Report/501', {}, 'GET');
      return [data.map(({ reportname }: { reportname: string }) => reportname), direct.data.reportname];
    };
    expect(await bidsSeenBy('master')).toEqual([
      ['Main Street nightly', 'North Clinic weekly', 'Old annex'],
      'Main Street nightly',
    ]);
    // The direct read answers an empty object here, hence the undefined name: a bid left out of
    // the list can't be opened by its id either.
    expect(await bidsSeenBy('custom')).toEqual([['North Clinic weekly'], undefined]);
    expect(await bidsSeenBy('staff')).toEqual([[], undefined]);
  });

  it('lets only the owner change an employee', async () => {
    const staff = server.client();
    await staff.signIn('staff');
    // Employee 81 is `master`'s own record and 84 is `staff`'s. Both are in the same account, so
    // this refusal comes from the user's rights and not from the account's limits.
    expect((await staff.api('/Janitorial/Employee/81', { email: 'mine@example.com' })).status).toBe(403);
    await master.api('/Janitorial/Employee/84', { title: 'Lead' });
    // Saving an employee answers without the record, so the new title has to be read back.
    expect((await master.api('/Janitorial/Employee/84', {}, 'GET')).data.title).toBe('Lead');
  });
});

it('makes a change once that comes again after a lost reply', async () => {
  const client = server.client();
  await client.signIn('master');
  // The server remembers changes by user and key. The second request with `k1` gets the first
  // one's reply, and the list below shows that just one customer was made.
  const first = await client.keyed('k1', '/Janitorial/Customer', { name: 'Sent twice' });
  const again = await client.keyed('k1', '/Janitorial/Customer', { name: 'Sent twice' });
  expect(again).toEqual(first);
  const { data } = await client.api('/Janitorial/Customer/getCustomers', { name: 'Sent twice' });
  expect(data).toHaveLength(1);
});
