/*
 * Runs the customer and building services against a fake server and a test database, to check that
 * a write shows in what the phone has cached. `startOffline` fills the cache first; the tests then
 * write with or without signal, and go offline before many of their reads so that the answer comes
 * from the phone. The later tests let the server answer with an outdated list and check which
 * local changes are laid over it.
 */
import { TestBed } from '@angular/core/testing';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { openTestSql } from '@/device/testing/openTestSql';
import { TicketOfflineDBService } from '@/domain/Tickets/offline/ticketOfflineDBService';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { TicketService } from '@/domain/Tickets/ticketService';
import { RequestTable } from '@/offline/requestTable';
import {
  FakeServer,
  sendQueue,
  setSignal,
  signIn,
  startApp,
  type Trouble,
} from '@/offline/testing/fakePhone';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { CustomerBuildingService } from './customerBuildingService';
import { CustomerService } from './customerService';

const signedIn = { userid: '41', userAccessId: '7' } as SessionUser;
const account = { user_id: '41' };
const asker = { userId: '41', userAccessId: '7' };

/**
 * `call` describes a request without sending it, so the answer is stored under the same address
 * and body that a later read will ask for. It is stored bare, without the `data` wrapper of a
 * server reply.
 */
const keep = ({ url, body }: { url: string; body?: string }, answer: object) =>
  TestBed.inject(RequestTable).saveAnswer(url, body ?? null, JSON.stringify(answer));

/** Offline, after the list and the tickets were cached and a picker has read the list. */
async function startOffline() {
  const server = new FakeServer();
  const sql = openTestSql();
  startApp(sql, server);
  TestBed.inject(LocalStorageService).set(userConst, signedIn);
  // The signal goes before the first read, so what follows can only be answered from the cache
  // filled here.
  setSignal(server, false);
  const customers = TestBed.inject(CustomerService);
  await keep(customers.getCustomerBuildingsForUser.call(account), [
    { id: '12', buildingId: null, buildingName: 'Acme' },
    { id: '12', buildingId: '3', buildingName: 'Acme', secondaryName: 'North' },
    { id: '12', buildingId: '4', buildingName: 'Acme', secondaryName: 'West' },
    { id: '13', buildingId: null, buildingName: 'Birch' },
  ]);
  // One ticket for a further building and one for the customer's own, so that renaming building 3
  // must change the first and leave the second.
  const tickets = [
    { customerId: '12', customerBuildingId: '3', buildingName: 'North' },
    { customerId: '12', customerBuildingId: null, buildingName: 'Acme' },
  ] as ShownTicket[];
  await keep(TestBed.inject(TicketService).getTicketsByUser.call(asker), tickets);
  for (const ticket of tickets) await TestBed.inject(TicketOfflineDBService).saveTicket(ticket, {});
  // This fills what `lastRead` returns later; without a read there would be nothing for the writes
  // to update.
  await customers.getCustomerBuildingsByAccessAndFilters({}, 'own');
  return { server, sql, customers, buildings: TestBed.inject(CustomerBuildingService) };
}

it.each([
  ['saved', true],
  ['queued', false],
])('shows every %s write in the cached list, the last read and the tickets', async (outcome, isOnline) => {
  const { server, customers, buildings } = await startOffline();
  setSignal(server, isOnline);
  // The six writes start together, without waiting for one another, so updates of the same list
  // must not overwrite each other.
  const results = await Promise.all([
    customers.save('12', { notes: 'Key at the desk', isProspect: '1' }),
    customers.remove('13'),
    customers.create({ name: 'Cedar' }),
    buildings.save('3', { buildingname: 'South', hasPhoto: '1' }),
    buildings.remove('4'),
    buildings.create({ customerId: '12', buildingname: 'Annex' }),
  ]);
  expect(results.map((result) => result.outcome)).toEqual(Array(6).fill(outcome));

  // From here the reads show the phone's own copy, not a fresh answer of the fake server.
  setSignal(server, false);
  // Of the four cached rows, customer 13 and building 4 are gone, and Annex and Cedar have joined.
  // The prospect flag saved on customer 12 also reaches the rows of its buildings, and Annex sorts
  // before South.
  const expected = [
    { notes: 'Key at the desk', isProspect: '1' },
    { displayName: 'Annex(Acme)', isProspect: '1' },
    { displayName: 'South(Acme)', isProspect: '1', hasPhoto: '1' },
    { displayName: 'Cedar' },
  ];
  expect(customers.lastRead({}, 'own', { withUnsent: true })).toMatchObject(expected);
  expect(await customers.getCustomerBuildingsForUser(account)).toMatchObject(expected);
  const renamed = [{ buildingName: 'South' }, { buildingName: 'Acme' }];
  expect(await TestBed.inject(TicketService).getTicketsByUser(asker)).toMatchObject(renamed);
  expect(await TestBed.inject(TicketOfflineDBService).getLocalTickets()).toMatchObject(renamed);
  // No picker offers a record that has no id yet.
  expect(await customers.getCustomerBuildingsByAccessAndFilters()).toHaveLength(isOnline ? 4 : 2);
});

it('gives the first picker after a restart the cached list with every write, without a request', async () => {
  const { server, sql, customers } = await startOffline();
  await customers.save('13', { city: 'Salem' });
  setSignal(server, true);
  await customers.save('12', { notes: 'Key' });
  startApp(sql, server);
  TestBed.inject(LocalStorageService).set(userConst, signedIn);
  // Forgets the requests made before the restart, so the check at the end covers the restarted app
  // alone.
  server.addresses.length = 0;

  const restarted = TestBed.inject(CustomerService);
  await restarted.readAhead();
  // `lastRead` answers at once and does not fetch, so it depends on `readAhead` having finished.
  expect(restarted.lastRead({ buildingId: null }, 'own')).toMatchObject([
    { notes: 'Key' },
    { city: 'Salem' },
  ]);
  expect(server.addresses).toEqual([]);
});

it.each([true, false])('shows a save in that very record as it was cached (online: %s)', async (isOnline) => {
  const { server, customers, buildings } = await startOffline();
  // These are answers for single records, cached apart from the list. The save must change the one
  // with its own id, keep the fields it does not mention, such as the city, and leave customer 13
  // as it was.
  await keep(customers.get.call('12'), { id: '12', name: 'Acme', city: 'Salem' });
  await keep(customers.get.call('13'), { id: '13', name: 'Birch' });
  await keep(buildings.get.call('3'), { id: '3', buildingname: 'North' });
  setSignal(server, isOnline);
  await customers.save('12', { name: 'Apex' });
  await buildings.save('3', { buildingname: 'South' });

  setSignal(server, false);
  expect(await customers.get('12')).toEqual({ id: '12', name: 'Apex', city: 'Salem' });
  expect(await customers.get('13')).toEqual({ id: '13', name: 'Birch' });
  expect(await buildings.get('3')).toEqual({ id: '3', buildingname: 'South' });
});

it('leaves the list alone after a failed write', async () => {
  const { server, customers } = await startOffline();
  setSignal(server, true);
  server.trouble = () => 400;
  expect(await customers.remove('13')).toMatchObject({ outcome: 'failed' });
  setSignal(server, false);
  // All four rows are still there, customer 13 among them.
  expect(await customers.getCustomerBuildingsForUser(account)).toHaveLength(4);
});

describe('a list that the server answers without a change', () => {
  // The server's outdated view: customer 12 alone, with its old notes. Whatever else a test sees
  // in the list was added on the phone.
  const stale = JSON.stringify({
    data: [{ id: '12', buildingId: null, buildingName: 'Acme', notes: 'Old' }],
  });
  // Requests with "user_id" in their body, as the list read has, get the outdated list. Others
  // meet the trouble given, or go through normally if none is given.
  const answerStale = (server: FakeServer, toWrites?: Trouble) =>
    (server.trouble = (_, body) => (body.includes('user_id') ? { reply: stale } : toWrites));
  // The service is looked up on each call, because a restart within a test creates a new one.
  const read = () => TestBed.inject(CustomerService).getCustomerBuildingsForUser(account);

  // Checks that the list shown online is also the one kept for offline use, then restores the
  // signal so that a test can go on.
  async function readOnlineAndOffline(server: FakeServer) {
    const online = await read();
    setSignal(server, false);
    expect(await read()).toEqual(online);
    setSignal(server, true);
    return online;
  }

  it('shows it while it waits, and with its id once a quiet retry has sent it', async () => {
    const { server, customers, buildings } = await startOffline();
    await customers.save('12', { notes: 'New' });
    await buildings.create({ customerId: '12', buildingname: 'Annex' });
    setSignal(server, true);
    // With 429 the writes are not refused for good; they stay queued, and the list must go on
    // showing them.
    answerStale(server, 429);
    await sendQueue();
    expect(await readOnlineAndOffline(server)).toMatchObject([{ notes: 'New' }, { isUnsent: true }]);
    // Refreshes the last read while Annex is still unsent, so the check at the end proves that
    // sending replaces that row there as well.
    await customers.getCustomerBuildingsByAccessAndFilters({}, 'own');

    answerStale(server);
    await sendQueue('quiet');
    setSignal(server, false);
    // Annex now has a real building id, "2", in place of its placeholder.
    const sent = [{ notes: 'New' }, { buildingId: '2', realName: 'Annex' }];
    expect(await read()).toMatchObject(sent);
    expect(customers.lastRead({}, 'own', { withUnsent: true })).toMatchObject(sent);
  });

  it('shows a create once that the server has made without saying so', async () => {
    const { server, customers } = await startOffline();
    await customers.create({ name: 'Acme' });
    await customers.create({ name: 'Cedar' });
    setSignal(server, true);
    // The creates may have reached the server, but no proper answer came back. Acme is in the
    // server's list, so its waiting create must not add a second row; Cedar is not, so it stays
    // visible. The array match also fixes the number of rows at two.
    answerStale(server, 'gateway');
    await sendQueue();
    expect(await readOnlineAndOffline(server)).toMatchObject([{ id: '12' }, { name: 'Cedar' }]);
  });

  it("keeps a taken change through a restart, but never lays it over a colleague's later one", async () => {
    const { server, sql, customers } = await startOffline();
    setSignal(server, true);
    await customers.save('12', { notes: 'Mine' });
    startApp(sql, server);
    setSignal(server, false);
    expect((await read())[0]).toMatchObject({ notes: 'Mine' });

    setSignal(server, true);
    await TestBed.inject(CustomerService).save('12', { notes: 'Mine again' });
    // This read starts after the save was taken, so the old notes count as a later change by
    // someone else and win. Before that, the change had to survive the restart because no newer
    // list had been read.
    answerStale(server);
    expect(await readOnlineAndOffline(server)).toMatchObject([{ notes: 'Old' }]);
  });

  it('keeps it out of the list of a colleague who signs in before the answer comes', async () => {
    const { server, customers } = await startOffline();
    const { url, body } = customers.getCustomerBuildingsForUser.call(account);
    setSignal(server, true);
    answerStale(server);
    // Taken before the spy replaces the method, so the real answer can still be given from within
    // it.
    const answer = server.answer.bind(server);
    // While the list request is under way, a customer is created, another user signs in and an
    // empty list is cached for the same request. The late answer belongs to the earlier user, so
    // neither it nor Cedar may replace that empty list.
    vi.spyOn(server, 'answer').mockImplementationOnce(async (request) => {
      await customers.create({ name: 'Cedar' });
      signIn('8');
      await TestBed.inject(RequestTable).saveAnswer(url, body ?? null, '[]');
      return answer(request);
    });
    await read();
    setSignal(server, false);
    expect(await read()).toEqual([]);
  });

  it('drops it once it is refused', async () => {
    const { server, customers } = await startOffline();
    await customers.save('12', { notes: 'New' });
    setSignal(server, true);
    // Unlike 429, a 422 ends the write, so the server's notes show again.
    answerStale(server, 422);
    await sendQueue();
    expect(await readOnlineAndOffline(server)).toMatchObject([{ notes: 'Old' }]);
  });

  it('shows it when it was saved, live-only too, while the list was being read', async () => {
    const { server, customers } = await startOffline();
    setSignal(server, true);
    answerStale(server);
    const answer = server.answer.bind(server);
    // Both saves finish after the read began and before its answer arrives. The answer may
    // therefore predate them, and both are laid over it. The spy acts once, so the saves inside it
    // reach the real method.
    vi.spyOn(server, 'answer').mockImplementationOnce(async (request) => {
      await customers.save('12', { notes: 'New' });
      await customers.liveOnly.save('12', { city: 'Salem' });
      return answer(request);
    });
    expect(await readOnlineAndOffline(server)).toMatchObject([{ notes: 'New', city: 'Salem' }]);
  });
});
