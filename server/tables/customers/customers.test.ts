/*
 * Runs the customer actions over the API of a real server, as the master user and as a user
 * limited to certain buildings. The server is started once and its records are shared, so every
 * change outlasts the test that made it. The order matters: the second test needs the building
 * grants that the fourth removes, and the fifth turns customer 12 into a prospect after the others
 * have used it.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Row } from '../../store/table.ts';
import type { Client } from '../../testing/client.ts';
import { startServer } from '../../testing/startServer.ts';

let server: Awaited<ReturnType<typeof startServer>>;
let master: Client;

beforeAll(async () => {
  server = await startServer();
  master = server.client();
  await master.signIn('master');
});
afterAll(() => server.stop());

it('lists each customer with its buildings behind it', async () => {
  const { data } = await master.api('/Janitorial/Customer/getCustomerBuildingsForUser', { user_id: '41' });
  // Only customer 112 is compared, so other customers in the list don't affect the result.
  const rows = data.filter(({ id }: Row) => id === '112');
  const shown = rows.map(({ buildingId, buildingName, displayName }: Row) => [
    buildingId,
    buildingName,
    displayName,
  ]);
  // The row with a null buildingId is the customer itself. A further building keeps the customer's
  // name in buildingName and puts its own before it in displayName.
  expect(shown).toEqual([
    [null, 'Maple Court Apartments', 'Maple Court Apartments'],
    ['14', 'Maple Court Apartments', 'House B(Maple Court Apartments)'],
    ['15', 'Maple Court Apartments', 'House C(Maple Court Apartments)'],
  ]);
});

it('names no other building to a restricted user, and lets them change none', async () => {
  const limited = server.client();
  await limited.signIn('limited');
  const buildings = await limited.api('/Janitorial/Customer/getCustomerBuildingsForFilter', {
    customerId: '112',
  });
  expect(buildings.data).toEqual([{ buildingName: 'House B', customerBuildingId: '14' }]);

  // The bid for House C becomes their own, so that only its building hides it.
  await master.api('/Moving/Report/508', { userAccess_id: '65' });
  // Both users send the same question, so a difference in the count comes from their rights alone.
  const bids = async (client: Client) => {
    const body = { customerId: '112', moduleName: 'Moving' };
    return (await client.api('/Janitorial/Report/getBidsForCustomerByAccessAndModule', body)).data.length;
  };
  // The master's 1 proves that the bid exists. Without it, the limited user's 0 could just mean an
  // empty list.
  expect([await bids(master), await bids(limited)]).toEqual([1, 0]);
  // Building 14 is House B, which this user may see, so the same bid now counts for them.
  await master.api('/Moving/Report/508', { customerBuildingId: '14' });
  expect(await bids(limited)).toBe(1);

  // The new customer matches none of the user's grants and gets 404. Customer 12 and building 14
  // are visible to them, so there the refusal is 403.
  expect((await limited.api('/Janitorial/Customer', { name: 'Mine' })).status).toBe(404);
  expect((await limited.api('/Janitorial/Customer/12', { notes: 'Mine' })).status).toBe(403);
  expect((await limited.api('/Janitorial/CustomerBuilding/14', {}, 'DELETE')).status).toBe(403);
});

it("tells where an inspection took place, with its customer's goal", async () => {
  // Makes a new inspection at the given place and returns what the review page is told about that
  // place.
  const place = async (customerBuildingId: string | null) => {
    const inspection = { customerId: '12', customerBuildingId };
    const body = { inspectionId: await master.make('/Janitorial/Inspections', inspection) };
    return (await master.api('/Janitorial/CustomerBuilding/getCustomerBuildingForReview', body)).data;
  };
  const customer = { customerName: 'Harbor Dental', customerScoreGoal: '90' };
  // Without a building the address is the customer's own, zip 97201. Building 13 below brings its
  // own, 97211.
  expect(await place(null)).toMatchObject({
    ...customer,
    buildingName: null,
    buildingZip: '97201',
  });
  expect(await place('13')).toMatchObject({ ...customer, buildingName: 'Laboratory', buildingZip: '97211' });
});

it('never leaves a restricted user without any grant, which would mean no limit', async () => {
  const limited = server.client();
  await limited.signIn('limited');
  const visible = async () => {
    const { data } = await limited.api('/Janitorial/Customer/getCustomerBuildingsByBuildingAccess', {
      userAccessId: '61',
      isProspect: null,
      customerId: null,
    });
    return data.map(({ displayName }: Row) => displayName);
  };
  expect(await visible()).toEqual(['Harbor Dental', 'House B(Maple Court Apartments)']);
  // A body that names no customer must remove nothing, so both places are still listed afterwards.
  await master.api('/Janitorial/UserBuildingAccess/removeCustomerBuildings', {});
  expect(await visible()).toHaveLength(2);
  // The customer's id is given once as text and once as a number, and both must work.
  await master.api('/Janitorial/UserBuildingAccess/removeCustomerBuildings', { customerId: '12' });
  await master.api('/Janitorial/UserBuildingAccess/removeCustomerBuildings', { customerId: 112 });
  // The rules in tables.ts read an empty list of grants as no limit, so losing the last place must
  // not end in seeing everything.
  expect(await visible()).toEqual([]);
});

it('knows what a customer is linked to, and takes its bids along when it becomes a prospect', async () => {
  const linked = async (customerId: string) =>
    (await master.api('/Janitorial/Customer/isCustomerLinked', { customerId })).data;
  expect([await linked('12'), await linked('13')]).toEqual([true, false]);
  // The refusal also keeps customer 12 in place for the steps that follow.
  expect((await master.api('/Janitorial/Customer/12', {}, 'DELETE')).status).toBe(409);
  await master.api('/Janitorial/Customer/12', { isProspect: '1' });
  await master.api('/Janitorial/Customer/updateLinkReferences', { linkId: '12' });
  expect((await master.api('/Janitorial/Report/501', {}, 'GET')).data.linkType).toBe('prospect');
});

it('finds another record of the same name', async () => {
  const found = async (name: string, id: number) =>
    (await master.api('/Janitorial/Customer/checkCustomerNameWithDetails', { name, id, userid: '41' })).data
      ?.id;
  // Customer 12 bears this name itself, so the answer has to be the other record, 130. Case and
  // the trailing space don't count.
  expect(await found('harbor dental ', 12)).toBe('130');
  expect(await found('Nobody Yet', 0)).toBeUndefined();
});
