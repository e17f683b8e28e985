import type { CustomerBuildingEntry } from './customer';
import { editedCustomerList, renamedRow, renamedTickets, type EditedPlace } from './editedCustomerList';

const acme = { id: '12', name: 'Acme', buildingName: 'Acme', isActive: '1', isProspect: '0' };
const rows = [
  { ...acme, buildingId: null, realName: 'Acme', displayName: 'Acme' },
  { ...acme, buildingId: '3', secondaryName: 'North', realName: 'North', displayName: 'North(Acme)' },
  { ...acme, id: '112', buildingId: null, realName: 'Acme', displayName: 'Acme' },
] as CustomerBuildingEntry[];
const [own, north, other] = rows;

it.each<[string, EditedPlace]>([
  ['its row of the list', { ...own, buildingName: 'Apex', isActive: '0' }],
  ['its bare record', { id: '12', name: 'Apex', isActive: '0' }],
])('shows a customer renamed and switched off in %s, its buildings under their own names', (_, edited) => {
  const names = { name: 'Apex', buildingName: 'Apex', realName: 'Apex', displayName: 'Apex' };
  expect(editedCustomerList(rows, edited)).toEqual([
    { ...own, ...names, isActive: '0' },
    { ...north, isActive: '0' },
    other,
  ]);
});

it.each<[string, EditedPlace]>([
  ['its row of the list', { ...north, secondaryName: 'South' }],
  ['its bare record', { id: '12', buildingId: '3', secondaryName: 'South' }],
])('shows a building renamed in %s with its customer', (_, edited) => {
  const south = { ...north, secondaryName: 'South', realName: 'South', displayName: 'South(Acme)' };
  expect(editedCustomerList(rows, edited)).toEqual([own, south, other]);
});

it.each<[string, EditedPlace, string]>([
  ['a building', { ...north, secondaryName: 'South' }, 'South - -'],
  ["a customer's own building", { ...own, buildingName: 'Apex' }, '- Apex -'],
  ['nothing when only the notes changed', { ...north, notes: 'Key at the desk' }, '- - -'],
  ['nothing for a record that is in no row', { id: '9', buildingName: 'Apex' }, '- - -'],
])('renames in tickets %s', (_, edited, expected) => {
  const tickets = ['3', '', '4'].map((id) => ({
    customerId: '12',
    customerBuildingId: id,
    buildingName: '-',
  }));
  const renamed = renamedRow(rows, editedCustomerList(rows, edited));
  const after = renamed ? renamedTickets(tickets, renamed) : tickets;
  expect(after.map((ticket) => ticket.buildingName).join(' ')).toBe(expected);
});
