/*
 * Runs one table of given records through `placeOf` and `nameOf`, so that the record to be edited
 * and the name shown for it are checked against the same input. Null and missing `buildingId` both
 * lead on to `id`.
 */
import { expect, it } from 'vitest';
import { nameOf, placeOf, type GivenBuilding } from './buildingParams';

const building = { type: 'CustomerBuildings', id: '3' };

it.each<[string, GivenBuilding, object | undefined, string]>([
  [
    "a building's row",
    { id: '12', buildingId: '3', name: 'Acme', buildingName: 'Acme', secondaryName: 'North' },
    building,
    'North',
  ],
  ["a bid's building", { id: '12', buildingId: '3', buildingname: 'North' }, building, 'North'],
  ["a bid's customer", { id: '12', buildingId: null, name: 'Acme' }, { type: 'Customers', id: '12' }, 'Acme'],
  ['a new building', { customerId: '12' }, undefined, ''],
])('finds record and name in %s', (_, given, place, name) => {
  expect(placeOf(given)).toEqual(place);
  expect(nameOf(given)).toBe(name);
});
