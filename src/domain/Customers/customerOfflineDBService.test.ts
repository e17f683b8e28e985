import { TestBed } from '@angular/core/testing';
import { ServerClient } from '@/common/Requests/serverClient';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { openTestSql } from '@/device/testing/openTestSql';
import { RequestTable } from '@/offline/requestTable';
import { FakeServer, setSignal, startApp } from '@/offline/testing/fakePhone';
import type { SessionUser } from '@/wiring/sessionUser';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import { CustomerOfflineDBService } from './customerOfflineDBService';
import { CustomerService } from './customerService';

const account = { user_id: '41' };
const tickets = {
  method: 'POST',
  url: `${api}/Tickets/Ticket/getTicketsByUser`,
  body: '{"userAccessId":"7","userId":"41"}',
} as const;

async function startOffline() {
  const server = new FakeServer();
  startApp(await openTestSql(), server);
  TestBed.inject(LocalStorageService).set(userConst, { userid: '41', userAccessId: '7' } as SessionUser);
  setSignal(server, false);
  return TestBed.inject(CustomerOfflineDBService);
}

it('shows two edits made at once in the list and the tickets that are read offline', async () => {
  const offline = await startOffline();
  const list = TestBed.inject(CustomerService).getCustomerBuildingsForUser;
  const keep = ({ url, body }: { url: string; body?: string }, rows: object[]) =>
    TestBed.inject(RequestTable).saveAnswer(url, body ?? null, JSON.stringify(rows));
  await keep(list.call(account), [
    { id: '12', buildingId: null, buildingName: 'Acme' },
    { id: '12', buildingId: '3', buildingName: 'Acme', secondaryName: 'North' },
  ]);
  await keep(tickets, [{ customerId: '12', customerBuildingId: '3', buildingName: 'North' }]);

  await Promise.all([
    offline.updateCache({ id: '12', notes: 'Key at the desk' }),
    offline.updateCache({ id: '12', buildingId: '3', secondaryName: 'South' }),
  ]);
  expect(await list(account)).toMatchObject([{ notes: 'Key at the desk' }, { displayName: 'South(Acme)' }]);
  expect(await TestBed.inject(ServerClient).read(tickets)).toMatchObject([{ buildingName: 'South' }]);
});

it('fails when the list was never cached', async () => {
  const offline = await startOffline();
  await expect(offline.updateCache({ id: '12' })).rejects.toThrow('never cached');
});
