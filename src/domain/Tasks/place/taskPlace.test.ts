/*
 * Checks how `placeInList` picks a customer and a building out of the mixed list, and how it
 * splits their e-mail addresses.
 */
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { placeInList } from './taskPlace';

it("takes an unsent ticket's customer, building and contact from the account's list", () => {
  // The first row shares the building id and has an id that merely contains "12", so a loose
  // comparison of ids would pick it.
  const rows = [
    { id: '112', buildingId: '3', buildingName: 'Other', secondaryName: 'Wrong' },
    {
      id: '12',
      buildingId: '3',
      buildingName: 'Acme',
      secondaryName: 'Annex',
      email: 'a@x.example; b@x.example,',
    },
    { id: '12', buildingId: null, buildingName: 'Acme', email: 'office@x.example' },
  ] as CustomerBuildingEntry[];
  // The customer comes from the row without a `buildingId`, the building's name from
  // `secondaryName`. The semicolon, the space and the trailing comma leave no empty address
  // behind.
  expect(placeInList(rows, { customerId: '12', customerBuildingId: '3' })).toMatchObject({
    customer: { name: 'Acme', email: 'office@x.example' },
    customerBuilding: { buildingname: 'Annex' },
    contact: { emailArray: ['a@x.example', 'b@x.example'], addEmailArray: [] },
  });
  // With no building asked for, the contact falls back to the customer's own row.
  expect(placeInList(rows, { customerId: '12', customerBuildingId: null })).toMatchObject({
    customerBuilding: null,
    contact: { emailArray: ['office@x.example'] },
  });
});
