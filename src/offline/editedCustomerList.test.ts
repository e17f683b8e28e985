/*
 * Checks how one edited place changes the list of customers and buildings, and which tickets then
 * take its name. Both tests start from a customer and one building of it, which share the
 * customer's id.
 */
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { editedCustomerList, renamedTickets } from './editedCustomerList';

const own = {
  id: '12',
  buildingId: null,
  buildingName: 'Acme',
  realName: 'Acme',
  displayName: 'Acme',
  isActive: '1',
};
const north = { id: '12', buildingId: '3', buildingName: 'Acme', secondaryName: 'North', isActive: '1' };
const rows = [own, north] as CustomerBuildingEntry[];

it('shows a customer that was renamed and switched off offline, its buildings under their own names', () => {
  const [customer, building] = editedCustomerList(rows, { ...rows[0], buildingName: 'Apex', isActive: '0' });
  expect(customer).toMatchObject({ realName: 'Apex', displayName: 'Apex' });
  expect(building).toMatchObject({ secondaryName: 'North', isActive: '0' });
});

it('shows a renamed building with its customer, and gives its name to its tickets only', () => {
  // The id is a number here and text in the rows and tickets; they still have to match.
  const edited = { ...rows[1], id: 12 as unknown as string, secondaryName: 'South' };
  expect(editedCustomerList(rows, edited)[1]).toMatchObject({
    realName: 'South',
    displayName: 'South(Acme)',
  });
  // Building 3 is the edited one, '' stands for the customer itself and 4 is another building, so
  // only the first ticket becomes “South”.
  const tickets = ['3', '', '4'].map((customerBuildingId) => ({
    customerId: '12',
    customerBuildingId,
    buildingName: '',
  }));
  expect(renamedTickets(tickets, edited).map((ticket) => ticket.buildingName)).toEqual(['South', '', '']);
});
