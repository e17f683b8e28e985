import { expect, it } from 'vitest';
import { nameOf, placeOf, withName, type GivenBuilding } from './buildingParams';

const building = { type: 'CustomerBuildings', id: '3' };
const renamedBuilding = { buildingname: 'New', secondaryName: 'New' };

it.each<[string, GivenBuilding, object | undefined, string, object]>([
  [
    "a building's row",
    { id: '12', buildingId: '3', name: 'Acme', buildingName: 'Acme', secondaryName: 'North' },
    building,
    'North',
    renamedBuilding,
  ],
  [
    "a bid's building",
    { id: '12', buildingId: '3', buildingname: 'North' },
    building,
    'North',
    renamedBuilding,
  ],
  [
    "a bid's customer",
    { id: '12', buildingId: null, name: 'Acme' },
    { type: 'Customers', id: '12' },
    'Acme',
    { name: 'New', buildingName: 'New' },
  ],
  ['a new building', { customerId: '12' }, undefined, '', renamedBuilding],
])('finds record and name in %s, and renames nothing else', (_, given, place, name, renamed) => {
  expect(placeOf(given)).toEqual(place);
  expect(nameOf(given)).toBe(name);
  expect(withName({ ...given, name: 'New' }, given)).toStrictEqual({ ...given, ...renamed });
});
