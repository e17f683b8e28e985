import { sameText } from '@/common/Utils/sameText';
import type { CustomerBuildingEntry } from './customer';

/** A customer or building as a screen holds it. Opened from a bid, it lacks what only rows of the list have. */
export type EditedPlace = Pick<CustomerBuildingEntry, 'id'> & Partial<CustomerBuildingEntry>;

/** The account's list after one of its customers or buildings was edited. */
export function editedCustomerList(
  rows: CustomerBuildingEntry[],
  edited: EditedPlace,
): CustomerBuildingEntry[] {
  const change = edited.buildingId ? withBuilding : withCustomer;
  return rows.map((row) => change(row, edited));
}

function withCustomer(row: CustomerBuildingEntry, edited: EditedPlace): CustomerBuildingEntry {
  if (!sameText(row.id, edited.id)) return row;
  const { isActive = row.isActive, isCommercial = row.isCommercial, isProspect = row.isProspect } = edited;
  if (row.buildingId) return { ...row, isActive, isCommercial, isProspect };
  const name = edited.buildingName ?? edited.name ?? row.buildingName;
  return { ...row, ...edited, buildingId: null, name, buildingName: name, realName: name, displayName: name };
}

function withBuilding(row: CustomerBuildingEntry, edited: EditedPlace): CustomerBuildingEntry {
  if (!sameText(row.buildingId, edited.buildingId)) return row;
  const { secondaryName = row.secondaryName ?? '', buildingName = row.buildingName } = edited;
  const displayName = `${secondaryName}(${buildingName})`;
  return { ...row, ...edited, id: row.id, buildingName, secondaryName, realName: secondaryName, displayName };
}

/** The place's row, when the edit has changed its name. */
export function renamedRow(
  before: CustomerBuildingEntry[],
  after: CustomerBuildingEntry[],
): CustomerBuildingEntry | undefined {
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
