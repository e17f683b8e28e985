/*
 * Checks granting, narrowing and grouping on one shared set of six rows. Results are compared as
 * short text, so their order counts too.
 */
import type { CustomerBuildingEntry } from './customer';
import { buildCustomerDropdownList, grantedRows, matchingRows, type FieldValues } from './customerList';

/**
 * The flags stand for commercial, active and prospect, in that order.
 */
const row = (id: string, buildingId: string | null, flags = '1 1 0') => {
  const [isCommercial, isActive, isProspect] = flags.split(' ');
  return { id, buildingId, isCommercial, isActive, isProspect } as CustomerBuildingEntry;
};
/**
 * The ids 12, 112 and 120 overlap as text, so a comparison by part of an id would let wrong rows
 * through.
 */
const rows = [
  row('12', null),
  row('12', '1'),
  row('12', '2'),
  row('112', null, '0 1 0'),
  row('112', '3'),
  row('120', null, '1 0 1'),
];
/**
 * "12/" is the customer's own row and "12/2" its building 2.
 */
const names = (list: CustomerBuildingEntry[]) =>
  list.map(({ id, buildingId }) => `${id}/${buildingId ?? ''}`).join(' ');

describe('the customer-and-building list', () => {
  it.each([
    ['no grant', [], false, '12/ 12/1 12/2 112/ 112/3 120/'],
    ['own buildings only', [{ customerId: '12' }], false, '12/'],
    ['a further building', [{ customerId: '12', customerBuildingId: 2 }], false, '12/2'],
    ['a further building with its customer', [{ customerId: '12', customerBuildingId: 2 }], true, '12/ 12/2'],
    [
      'both kinds',
      [{ customerId: '112' }, { customerId: '12', customerBuildingId: '1' }],
      false,
      '12/1 112/',
    ],
  ])('with %s shows what was granted', (_case, grants, withCustomers, expected) => {
    expect(names(grantedRows(rows, grants, withCustomers))).toBe(expected);
  });

  it.each<[FieldValues, string]>([
    [{ id: 12 }, '12/ 12/1 12/2'],
    [{ buildingId: null, isProspect: 0 }, '12/ 112/'],
    [{ buildingId: undefined, isProspect: '1' }, '120/'],
    [{ website: null }, ''],
  ])('narrows to %o', (values, expected) => {
    // An undefined value sets no condition, while `website` is missing from these rows, so even
    // null does not match it.
    expect(names(matchingRows(rows, values))).toBe(expected);
  });

  it('falls into four groups, and a row of no known kind into none', () => {
    const groups = buildCustomerDropdownList([...rows, row('9', null, '2 1 0')]);
    // Row 9 gives the key "2-1", which has no group.
    expect(Object.values(groups).map(names)).toEqual(['12/ 12/1 12/2 112/3', '120/', '112/', '']);
  });
});
