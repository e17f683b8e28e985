/*
 * Applies a write to lists that were read earlier, so that they show it without being read anew.
 * `withChange` picks a list edit by table and kind; the edits return new rows and leave those they
 * were given untouched. A customer is a row without `buildingId`, and its buildings come after it,
 * carrying the customer's number as `id` and their own as `buildingId`. `namedPlace` and
 * `renamedTickets` form a pair: the first takes the new name out of a save, the second puts it on
 * the tickets.
 */
import type { Change } from '@/common/Requests/changes';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import { api } from '@/wiring/settings';
import type { Customer, CustomerBuilding, CustomerBuildingEntry } from './customer';

type Rows = CustomerBuildingEntry[];

const customerTable = `${api}/Janitorial/Customer`;
export const customerTables = [customerTable, `${api}/Janitorial/CustomerBuilding`];

/** A record whose creation is queued has no id yet. Its request key stands in for one. */
const unsent = 'unsent-';

/** The account's list after a write to one of `customerTables`. */
export function withChange(
  rows: Rows,
  { kind, table, target, fields, key, saved, mayBeSaved }: Change,
): Rows {
  // Whatever isn't the customer table is handled as a building, so only changes to
  // `customerTables` may come in.
  const [withNew, withSaved, without] =
    table === customerTable
      ? [withNewCustomer, withSavedCustomer, withoutCustomer]
      : [withNewBuilding, withSavedBuilding, withoutBuilding];
  switch (kind) {
    case 'create':
      // Shown twice, it would tempt the user to delete the one that the server has.
      if (mayBeSaved && rows.some((row) => isMadeFrom(row, fields))) return rows;
      // The row under the request key leaves first, so a creation that comes again with its answer
      // replaces its own placeholder: for key `k1`, `unsent-k1` goes and an id in `saved.data`
      // takes over. That data is spread last for this reason.
      return withNew(without(rows, unsent + key), {
        ...fields,
        id: unsent + key,
        ...(saved?.data as object),
      });
    case 'save':
      return withSaved(rows, target, fields);
    case 'delete':
      return without(rows, target);
    case 'action':
      return rows;
  }
}

/** The customer's buildings take its status, and keep their names. */
export function withSavedCustomer(rows: Rows, id: Id, fields: Partial<Customer>): Rows {
  return rows.map((row) => {
    if (!sameText(row.id, id)) return row;
    // `customerRow` derives the names from `name`, so the present one is put in first for a save
    // that carries none. `id` comes last, so that no field can change it.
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
  // Only customers are compared, so that a new one can't land among another's buildings. With no
  // later name the index is -1 and the row goes to the end.
  const next = others.findIndex((other) => !other.buildingId && sortsAfter(other, row));
  return inserted(others, next < 0 ? others.length : next, row);
}

export function withNewBuilding(rows: Rows, created: Partial<CustomerBuilding>): Rows {
  const owner = rows.find((row) => !row.buildingId && sameText(row.id, created.customerId));
  // Without its customer a building has neither a place in the list nor the names and status it
  // takes over.
  if (!owner) return rows;
  const { id, name, buildingName, isActive, isCommercial, isProspect } = owner;
  const shared = { id, name, buildingName, isActive, isCommercial, isProspect };
  const row = buildingRow(
    { ...shared, ...newId('buildingId', created.id) } as CustomerBuildingEntry,
    created,
  );

  const others = withoutBuilding(rows, row.buildingId ?? '');
  // `owner` has no `buildingId` and came through the filter as the same object, so `indexOf` finds
  // it.
  let at = others.indexOf(owner) + 1;
  // Stops at the first building with a later name, or at the next customer. Annex stays right
  // behind Acme, before North; West would go after North.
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
  // In a row `id` is the customer's number, so the building's own is dropped: kept, it would turn
  // 12 into 4 for building 4 of customer 12. A save without a name keeps the present one.
  const { id: _id, customerId: _customerId, buildingname: name = row.secondaryName ?? '', ...own } = fields;
  return { ...row, ...own, secondaryName: name, realName: name, displayName: `${name}(${row.buildingName})` };
}

function newId(field: 'id' | 'buildingId', id: Id | undefined): Partial<CustomerBuildingEntry> {
  // The mark depends on the id alone, so it is gone once the server's id has replaced the
  // temporary one.
  return { [field]: String(id), ...(String(id).startsWith(unsent) && { isUnsent: true }) };
}

/**
 * The server's id isn't known here, so names decide; for a building the customer must be the same
 * too.
 */
function isMadeFrom(row: CustomerBuildingEntry, fields: Change['fields']): boolean {
  return row.buildingId
    ? row.id === String(fields['customerId']) && row.secondaryName === fields['buildingname']
    : row.buildingName === fields['name'];
}

const sortsAfter = (a: CustomerBuildingEntry, b: CustomerBuildingEntry) =>
  placeName(a).localeCompare(placeName(b)) > 0;

const inserted = (rows: Rows, at: number, row: CustomerBuildingEntry) => [
  ...rows.slice(0, at),
  row,
  ...rows.slice(at),
];

function placeName(row: CustomerBuildingEntry): string {
  // A building's `buildingName` is its customer's name, so it can't serve to sort buildings.
  return (row.buildingId ? row.secondaryName : row.buildingName) ?? '';
}

export interface TaskPlace {
  customerId: string | null;
  customerBuildingId: string | null;
  buildingName?: string | null;
}

/** The customer's own building or a further one, with the name that a save gives it. */
export function namedPlace({ kind, table, target, fields }: Change): TaskPlace | undefined {
  const isCustomer = table === customerTable;
  const buildingName = fields[isCustomer ? 'name' : 'buildingname'];
  // A save that leaves the name alone, such as one of `notes`, gives nothing to rename.
  if (kind !== 'save' || typeof buildingName !== 'string') return undefined;
  return {
    customerId: isCustomer ? target : null,
    customerBuildingId: isCustomer ? null : target,
    buildingName,
  };
}

/** Tickets of that very place take its name; those of the customer's other buildings keep theirs. */
export function renamedTickets<T extends TaskPlace>(tickets: T[], place: TaskPlace): T[] {
  const { customerId, customerBuildingId, buildingName } = place;
  const isStale = (ticket: T) =>
    ticket.buildingName !== buildingName &&
    (customerBuildingId
      ? sameText(ticket.customerBuildingId, customerBuildingId)
      : !ticket.customerBuildingId && sameText(ticket.customerId, customerId));
  // Hands back the very same array when no name differs, so identity tells that nothing changed.
  if (!tickets.some(isStale)) return tickets;
  return tickets.map((ticket) => (isStale(ticket) ? { ...ticket, buildingName } : ticket));
}
