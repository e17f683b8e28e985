/*
 * Checks the group of a row against mixed string and number flags, and that `getFilters` offers
 * each group that comes out, the nameless one included.
 */
import { CustomerDropdownService } from './customerDropdownService';

it.each([
  [{ isCommercial: '1', isActive: 1, isLink: '0' }, 'commercial - active'],
  [{ isCommercial: '0', isActive: '0' }, 'residential - inactive'],
  [{ isCommercial: '1', isActive: '1', isLink: '1' }, ''],
  [{ isNewOp: true }, ''],
])('%o is in the group "%s"', (row, group) => {
  const service = new CustomerDropdownService();
  expect(service.setOptGroups(row)).toBe(group);
  expect(service.getFilters()).toContain(group);
});
