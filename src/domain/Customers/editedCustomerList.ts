import { newRequestKey } from '@/common/Requests/requestKey';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { Customer, CustomerBuilding, CustomerBuildingEntry } from './customer';

type Rows = CustomerBuildingEntry[];

// What the account's list looks like after each kind of write.

/** The customer's buildings take its status, and keep their names. */
export function withSavedCustomer(rows: Rows, id: Id, fields: Partial<Customer>): Rows {
  return rows.map((row) => {
    if (!sameText(row.id, id)) return row;
    if (!row.buildingId) return customerRow({ ...row, name: row.buildingName, ...fields, id: row.id });
    const { isActive, isCommercial, isProspect } = { ...row, ...fields };
    return { ...row, isActive, isCommercial, isProspect };
  });
}

export function withSavedBuilding(rows: Rows, id: Id, fields: Partial<CustomerBuilding>): Rows {
  return rows.map((row) => (sameText(row.buildingId, id) ? buildingRow(row, fields) : row));
}

/** In its place by name. A list that was read since the creation has the row already; it is replaced. */
export function withNewCustomer(rows: Rows, created: Partial<Customer>): Rows {
  const row = customerRow({ ...created, ...newId('id', created.id) } as Customer);
  const others = withoutCustomer(rows, row.id);
  const next = others.findIndex((other) => !other.buildingId && sortsAfter(other, row));
  return inserted(others, next < 0 ? others.length : next, row);
}

export function withNewBuilding(rows: Rows, created: Partial<CustomerBuilding>): Rows {
  const owner = rows.find((row) => !row.buildingId && sameText(row.id, created.customerId));
  if (!owner) return rows;
  const { id, name, buildingName, isActive, isCommercial, isProspect } = owner;
  const shared = { id, name, buildingName, isActive, isCommercial, isProspect };
  const row = buildingRow(
    { ...shared, ...newId('buildingId', created.id) } as CustomerBuildingEntry,
    created,
  );

  const others = withoutBuilding(rows, row.buildingId ?? '');
  let at = others.indexOf(owner) + 1;
  while (sameText(others[at]?.id, id) && !sortsAfter(others[at], row)) at++;
  return inserted(others, at, row);
}

/** Its buildings go with it. */
export function withoutCustomer(rows: Rows, id: Id): Rows {
  return rows.filter((row) => !sameText(row.id, id));
}

export function withoutBuilding(rows: Rows, id: Id): Rows {
  return rows.filter((row) => !sameText(row.buildingId, id));
}

function customerRow(customer: Omit<Customer, 'userid'>): CustomerBuildingEntry {
  const { name } = customer;
  return { ...customer, buildingId: null, buildingName: name, realName: name, displayName: name };
}

function buildingRow(row: CustomerBuildingEntry, fields: Partial<CustomerBuilding>): CustomerBuildingEntry {
  const { id: _id, customerId: _customerId, buildingname: name = row.secondaryName ?? '', ...own } = fields;
  return { ...row, ...own, secondaryName: name, realName: name, displayName: `${name}(${row.buildingName})` };
}

/** A record whose creation is queued has no id yet. */
function newId(field: 'id' | 'buildingId', id: Id | undefined): Partial<CustomerBuildingEntry> {
  return id ? { [field]: String(id) } : { [field]: `unsent-${newRequestKey()}`, isUnsent: true };
}

const sortsAfter = (a: CustomerBuildingEntry, b: CustomerBuildingEntry) =>
  placeName(a).localeCompare(placeName(b)) > 0;

const inserted = (rows: Rows, at: number, row: CustomerBuildingEntry) => [
  ...rows.slice(0, at),
  row,
  ...rows.slice(at),
];

/** The place's row, when a write has changed its name. */
export function renamedRow(before: Rows, after: Rows): CustomerBuildingEntry | undefined {
  // A creation or a deletion renames nothing.
  if (before.length !== after.length) return undefined;
  return after.find((row, at) => placeName(row) !== placeName(before[at]));
}

/** The name under which tickets show the place. */
function placeName(row: CustomerBuildingEntry): string {
  return (row.buildingId ? row.secondaryName : row.buildingName) ?? '';
}

export interface TicketPlace {
  customerId: string | null;
  customerBuildingId: string | null;
  buildingName: string;
}

/** Tickets of that very place take its new name; those of the customer's other buildings keep theirs. */
export function renamedTickets<T extends TicketPlace>(tickets: T[], place: CustomerBuildingEntry): T[] {
  return tickets.map((ticket) =>
    sameText(ticket.customerId, place.id) &&
    sameText(ticket.customerBuildingId || null, place.buildingId || null)
      ? { ...ticket, buildingName: placeName(place) }
      : ticket,
  );
}
