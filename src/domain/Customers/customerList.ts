import type { UserBuildingAccess } from '@/common/Account/buildingAccessService';
import { sameText } from '@/common/Utils/sameText';
import type { SelectGroup } from '@/common/Widgets/select/selectGroup';
import type { CustomerBuildingEntry } from './customer';

export type FieldValues = Partial<Record<keyof CustomerBuildingEntry, string | number | null>>;

/**
 * What a user limited to some buildings may see; no grant at all means no limit. A grant of a customer's own
 * building shows none of its other buildings. `withCustomers` adds the customers of the granted buildings.
 */
export function grantedRows(
  rows: CustomerBuildingEntry[],
  grants: UserBuildingAccess[],
  withCustomers: boolean,
): CustomerBuildingEntry[] {
  if (!grants.length) return rows;
  const buildings = new Set<string>();
  const customers = new Set<string>();
  for (const { customerId, customerBuildingId } of grants) {
    if (customerBuildingId) buildings.add(String(customerBuildingId));
    if (!customerBuildingId || withCustomers) customers.add(String(customerId));
  }
  return rows.filter(({ id, buildingId }) =>
    buildingId ? buildings.has(String(buildingId)) : customers.has(String(id)),
  );
}

/** Rows whose fields equal every value given. A null matches only a field that is there and null. */
export function matchingRows(rows: CustomerBuildingEntry[], values: FieldValues): CustomerBuildingEntry[] {
  const conditions = Object.entries(values).filter(([, value]) => value !== undefined);
  return rows.filter((row) => {
    const fields = row as unknown as Record<string, string | null | undefined>;
    return conditions.every(
      ([field, value]) => fields[field] !== undefined && sameText(fields[field], value),
    );
  });
}

export type CustomerGroup =
  'commercial-active' | 'commercial-inactive' | 'residential-active' | 'residential-inactive';
export type CustomerGroups = Record<CustomerGroup, CustomerBuildingEntry[]>;

const groupOf: Record<string, CustomerGroup> = {
  '1-1': 'commercial-active',
  '1-0': 'commercial-inactive',
  '0-1': 'residential-active',
  '0-0': 'residential-inactive',
};

/** The four groups of the drop-downs. */
export function buildCustomerDropdownList(rows: CustomerBuildingEntry[]): CustomerGroups {
  const groups: CustomerGroups = {
    'commercial-active': [],
    'commercial-inactive': [],
    'residential-active': [],
    'residential-inactive': [],
  };
  for (const row of rows) groups[groupOf[`${row.isCommercial}-${row.isActive}`]]?.push(row);
  return groups;
}

/** The groups for a drop-down, which each screen puts in an order of its own. */
export function customerGroups(
  rows: CustomerBuildingEntry[],
  order: readonly CustomerGroup[],
): SelectGroup<CustomerBuildingEntry>[] {
  const groups = buildCustomerDropdownList(rows);
  return order.map((name) => ({ name, items: groups[name] }));
}

/** For lists within one customer, where repeating its name would only be in the way. */
export function withRealNames(rows: CustomerBuildingEntry[]): CustomerBuildingEntry[] {
  return rows.map((row) => ({ ...row, displayName: row.realName }));
}
