/*
 * Checks the edits that keep a loaded customer list in step with a write, and the renaming of
 * tickets that follows from a save. The list helpers are called directly on three shared rows,
 * which stay as they are because the helpers return new arrays and rows. The ticket cases build a
 * request and pass it through `toChange`, so that reading the table and the id from the address is
 * tested along with the renaming.
 */
import { toChange } from '@/common/Requests/changes';
import { api } from '@/wiring/settings';
import type { CustomerBuildingEntry } from './customer';
import {
  namedPlace,
  renamedTickets,
  withNewBuilding,
  withNewCustomer,
  withoutBuilding,
  withoutCustomer,
  withSavedBuilding,
  withSavedCustomer,
} from './editedCustomerList';

const acme = { id: '12', name: 'Acme', buildingName: 'Acme', isActive: '1', isProspect: '0' };
/**
 * Building 3 and customer 3 share a number on purpose: a helper that looked at the wrong one of
 * `id` and `buildingId` would change both.
 */
const rows = [
  { ...acme, buildingId: null, realName: 'Acme', displayName: 'Acme', city: 'Salem' },
  { ...acme, buildingId: '3', secondaryName: 'North', realName: 'North', displayName: 'North(Acme)' },
  { ...acme, id: '3', buildingId: null, buildingName: 'Zinc', realName: 'Zinc', displayName: 'Zinc' },
] as CustomerBuildingEntry[];
const [own, north, other] = rows;

it('shows a customer renamed and switched off, its buildings under their own names', () => {
  const names = { name: 'Apex', buildingName: 'Apex', realName: 'Apex', displayName: 'Apex' };
  expect(withSavedCustomer(rows, '12', { name: 'Apex', isActive: '0' })).toEqual([
    { ...own, ...names, isActive: '0' },
    { ...north, isActive: '0' },
    other,
  ]);
});

it('shows a building renamed with its customer, and leaves the customer of the same number alone', () => {
  const south = { ...north, secondaryName: 'South', realName: 'South', displayName: 'South(Acme)' };
  expect(withSavedBuilding(rows, '3', { id: '3', buildingname: 'South' })).toEqual([own, south, other]);
});

it("gives a new building its customer's status, but not its address", () => {
  const names = { secondaryName: 'West', realName: 'West', displayName: 'West(Acme)' };
  const after = withNewBuilding(rows, { id: '4', customerId: '12', buildingname: 'West' });
  // `toEqual` passes over undefined keys, so the `isCommercial` copied from a customer that has
  // none doesn't matter here.
  expect(after).toEqual([own, north, { ...acme, ...names, buildingId: '4' }, other]);
});

// Birch goes past North, which is a building, and lands before Zinc. The second case creates a
// customer that is listed already and must not double it.
it.each<[CustomerBuildingEntry[], string]>([
  [withNewCustomer(rows, { id: '9', name: 'Birch' }), 'Acme North Birch Zinc'],
  [withNewCustomer(rows, { id: '3', name: 'Zinc' }), 'Acme North Zinc'],
  [withNewBuilding(rows, { id: '5', customerId: '12', buildingname: 'Annex' }), 'Acme Annex North Zinc'],
  [withoutCustomer(rows, '12'), 'Zinc'],
  [withoutBuilding(rows, '3'), 'Acme Zinc'],
])('adds and removes rows in their order, case %#', (after, expected) => {
  expect(after.map((row) => row.realName).join(' ')).toBe(expected);
});

// The last text gives the names on the tickets of building 3, of the customer itself and of
// building 4; a dash is a name left alone.
it.each<[string, string, object, string]>([
  ['a building', 'CustomerBuilding/3', { buildingname: 'South' }, 'South - -'],
  ["a customer's own building", 'Customer/12', { name: 'Apex' }, '- Apex -'],
  ['nothing when only the notes changed', 'CustomerBuilding/3', { notes: 'Key' }, '- - -'],
  ["nothing for a customer with a building's number", 'Customer/3', { name: 'Apex' }, '- - -'],
  ['nothing when a row is added', 'Customer', { name: 'Birch' }, '- - -'],
])('renames in tickets %s', (_, path, fields, expected) => {
  const tickets = ['3', '', '4'].map((id) => ({
    customerId: '12',
    customerBuildingId: id,
    buildingName: '-',
  }));
  const call = { method: 'POST', url: `${api}/Janitorial/${path}`, body: JSON.stringify(fields) };
  const renamed = namedPlace(toChange(call, 'key'));
  const after = renamed ? renamedTickets(tickets, renamed) : tickets;
  expect(after.map((ticket) => ticket.buildingName).join(' ')).toBe(expected);
});
