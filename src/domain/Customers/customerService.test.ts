/*
 * Drives the customer services through Angular's HTTP testing controller, where a request stays
 * open until the test answers it. That lets the tests fix the order of requests and fail a chosen
 * one. They cover the list of a user with building restrictions, the active customer or prospect
 * shared with the web site's session, and the defaults of a new customer.
 */
import { TestBed } from '@angular/core/testing';
import { sam, sent, startApp, tokenFor } from '@/common/Account/testing/signedInApp';
import { NetworkService } from '@/common/Utils/networkService';
import { userConst } from '@/wiring/storageKeys';
import { ActiveCustomer } from './activeCustomer';
import type { Customer } from './customer';
import { CustomerService } from './customerService';
import { NewCustomerDefaults } from './newCustomerDefaults';

const answer = (data: unknown) => JSON.stringify({ data });

describe("a limited user's list", () => {
  async function listAs(visibility: 'own' | 'everything') {
    const { storage, http } = await startApp();
    storage.set(userConst, { ...sam, token: tokenFor(7200), hasBuildingRestrictions: '1' });
    const list = TestBed.inject(CustomerService).getCustomerBuildingsByAccessAndFilters({}, visibility);
    (await sent(http, 'getCustomerBuildingsForUser')).flush(answer([{ id: '12' }, { id: '112' }]));
    // The list travels inside an object because an async function waits for a promise it returns
    // bare, and this one may stay open until the test has answered the request for the grants.
    return { list, http, storage };
  }

  it('fails with its grants, and never falls back on everything', async () => {
    const { list, http } = await listAs('own');
    // Without the grants the two rows already received must not be shown, so the error has to
    // reach the caller.
    (await sent(http, 'getBuildingsForUser')).flush('', { status: 500, statusText: 'Down' });
    await expect(list).rejects.toMatchObject({ status: 500 });
  });

  it('is whole, without a look at the grants, for a caller that asks for everything', async () => {
    const { list, http } = await listAs('everything');
    expect(await list).toHaveLength(2);
    // Fails if a request is still open, which shows that the grants were not asked for.
    http.verify();
    // A read of everything must not pass for the limited list.
    expect(TestBed.inject(CustomerService).lastRead({}, 'own')).toBeUndefined();
  });

  it('is remembered as granted, and for that user alone', async () => {
    const { list, http, storage } = await listAs('own');
    (await sent(http, 'getBuildingsForUser')).flush(answer([{ customerId: '12' }]));
    await list;
    const customers = TestBed.inject(CustomerService);
    expect(customers.lastRead({}, 'own')).toEqual([{ id: '12' }]);
    // The same user with another access id finds nothing, so one sign-in does not see the list of
    // another.
    storage.set(userConst, { ...sam, userAccessId: 'another' });
    expect(customers.lastRead({}, 'own')).toBeUndefined();
  });
});

describe('the active record', () => {
  const prospect = { id: '7', name: 'Acme', isProspect: '1' } as Customer;

  it("reaches the web site's session under its kind, and only after an earlier write has ended", async () => {
    const { http } = await startApp();
    const active = TestBed.inject(ActiveCustomer);
    // Left unawaited on purpose: the write of `makeActive` is requested while this one is still
    // open.
    void active.unsetSession('prospect');
    const opened = active.makeActive(prospect);

    (await sent(http, '/session.php')).flush('');
    const write = await sent(http, '/session.php');
    // The kind picks the key, here `activeProspect` because `isProspect` is "1", and each field
    // gets the prefix `Customer__`.
    expect(JSON.parse(write.request.body as string).data).toEqual({
      activeProspect: { Customer__id: '7', Customer__name: 'Acme', Customer__isProspect: '1' },
    });
    write.flush('', { status: 500, statusText: 'Down' });
    // A failed session write does not reject, so opening a record does not depend on the web site.
    await expect(opened).resolves.toBeUndefined();
  });

  it('is kept on the phone alone while offline, in place of one of the other kind', async () => {
    const { http } = await startApp();
    TestBed.inject(NetworkService).setOnline(false);
    const active = TestBed.inject(ActiveCustomer);
    active.set('customer', { id: '12', name: 'Harbor' });
    await active.makeActive(prospect);
    // The prospect displaces the customer set before, and just its id and name are kept.
    expect([active.get('customer'), active.get('prospect')]).toEqual([null, { id: '7', name: 'Acme' }]);
    http.verify();
  });

  it("comes from the web site's session, unless another browser tab has opened it", async () => {
    const { http } = await startApp();
    const active = TestBed.inject(ActiveCustomer);
    // Stands for what another tab has opened. A session naming record 9 therefore yields null,
    // while 12 differs from it and is accepted.
    localStorage.setItem('customer', '{"id":"9","name":"Hilltop"}');
    const found = [];
    for (const id of ['9', '12']) {
      const finding = active.find('customer');
      (await sent(http, '/session.php')).flush(`{"Customer__id":"${id}","Customer__name":"Harbor"}`);
      found.push(await finding);
    }
    expect(found).toEqual([null, { id: '12', name: 'Harbor' }]);
  });
});

it('makes a new customer for an account without preferences for tax and invoices', async () => {
  const { http } = await startApp();
  const customer = TestBed.inject(NewCustomerDefaults).setPreferences({ name: 'Acme' });
  (await sent(http, 'getInspectionPrefsByUser')).flush(answer([]));
  (await sent(http, 'getInvoicePrefs_byUser')).flush(answer(null));
  (await sent(http, 'getCustomerTaxPrefs_byUser')).flush(answer(null));
  // With no preferences the score goal falls back to 90, and no tax or invoice fields are added.
  expect(await customer).toEqual({ name: 'Acme', scoreGoal: 90 });
});

it.each([
  [[], { scoreGoal: 90 }],
  [[{ scoreGoal: '85', useAutoTicketCreation: '1' }], { scoreGoal: '85', autoTicketCreation: '1' }],
])('gives a new customer the defaults of an account with inspection preferences %j', async (prefs, goals) => {
  const { http } = await startApp();
  const customer = TestBed.inject(NewCustomerDefaults).setPreferences({ name: 'Acme' });
  (await sent(http, 'getInspectionPrefsByUser')).flush(answer(prefs));
  (await sent(http, 'getInvoicePrefs_byUser')).flush(answer({ id: '3', attachPDF: '1' }));
  // The tax types are named differently here than on a customer: `serviceTaxType` becomes
  // `servicesTaxType`, and `productTaxType` becomes `productsTaxType`. The ids of the preference
  // records must not end up in the customer.
  const tax = { id: '4', termId: '2', serviceTaxType: 'city', productTaxType: 'state' };
  (await sent(http, 'getCustomerTaxPrefs_byUser')).flush(answer(tax));
  expect(await customer).toEqual({
    name: 'Acme',
    attachPDF: '1',
    termId: '2',
    servicesTaxType: 'city',
    productsTaxType: 'state',
    ...goals,
  });
});
