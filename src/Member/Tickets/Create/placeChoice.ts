import { sameText } from '@/common/Utils/sameText';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { withRealNames } from '@/domain/Customers/customerList';

/** What the first stage offers. "Customer" is no choice at all, but the one place of the active customer. */
export interface PlaceChoice {
  kind: 'Customer' | 'Buildings' | 'CustomersAndBuildings';
  rows: CustomerBuildingEntry[];
  preselected?: CustomerBuildingEntry;
}

/** How the user came to the screen. */
export interface Arrival {
  activeCustomerId?: string;
  /** Back from adding a customer, which is now the active one. */
  hasNewCustomer: boolean;
  fromTicketList: boolean;
}

export function placeChoice(all: CustomerBuildingEntry[], arrival: Arrival): PlaceChoice {
  const { activeCustomerId, hasNewCustomer, fromTicketList } = arrival;
  const own = rowsOfCustomer(all, activeCustomerId);
  if (hasNewCustomer) return { kind: 'CustomersAndBuildings', rows: all, preselected: own[0] };
  if (fromTicketList || !own.length) return { kind: 'CustomersAndBuildings', rows: all };
  const rows = withRealNames(own);
  return { kind: rows.length > 1 ? 'Buildings' : 'Customer', rows, preselected: rows[0] };
}

export function rowsOfCustomer(all: CustomerBuildingEntry[], customerId?: string): CustomerBuildingEntry[] {
  return all.filter(({ id }) => sameText(id, customerId));
}
