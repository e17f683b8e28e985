import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { sameText } from '@/common/Utils/sameText';

/** The account's list after one of its customers or buildings was edited. */
export function editedCustomerList(
  rows: CustomerBuildingEntry[],
  edited: CustomerBuildingEntry,
): CustomerBuildingEntry[] {
  return rows.map((row) => (edited.buildingId ? withBuilding(row, edited) : withCustomer(row, edited)));
}

function withCustomer(row: CustomerBuildingEntry, edited: CustomerBuildingEntry): CustomerBuildingEntry {
  if (!sameText(row.id, edited.id)) return row;
  if (row.buildingId) return { ...row, isActive: edited.isActive, isCommercial: edited.isCommercial };
  return { ...edited, realName: edited.buildingName, displayName: edited.buildingName };
}

function withBuilding(row: CustomerBuildingEntry, edited: CustomerBuildingEntry): CustomerBuildingEntry {
  if (!sameText(row.buildingId, edited.buildingId)) return row;
  const name = edited.secondaryName ?? '';
  return { ...edited, realName: name, displayName: `${name}(${edited.buildingName})` };
}

/** The name under which tickets show the place. */
export function placeName(row: CustomerBuildingEntry): string {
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
