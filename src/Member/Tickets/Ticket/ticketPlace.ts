import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { Customer, CustomerBuilding, CustomerBuildingEntry, Place } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { ShownTicket } from '@/domain/Tickets/ticket';

type PlaceIds = Pick<ShownTicket, 'customerId' | 'customerBuildingId'>;
type TicketCustomer = Place & Pick<Customer, 'name'> & Partial<Pick<Customer, 'isProspect'>>;
type TicketBuilding = Place & Pick<CustomerBuilding, 'buildingname'>;

/** Where a ticket's work is done, and whom to ask there. */
export interface TicketPlace {
  customer: TicketCustomer;
  customerBuilding: TicketBuilding | null;
  /** The building when there is one, else the customer. */
  contact: Place & { emailArray: string[]; addEmailArray: string[] };
}

const addressesIn = (text: string | null | undefined) => (text ?? '').split(/[\s,;]+/).filter(Boolean);

function toPlace(customer: TicketCustomer, customerBuilding: TicketBuilding | null): TicketPlace {
  const at = customerBuilding ?? customer;
  const contact = {
    ...at,
    emailArray: addressesIn(at.email),
    addEmailArray: addressesIn(at.additional_email),
  };
  return { customer, customerBuilding, contact };
}

/** From the account's one list of customers and buildings, under the names that their own records use. */
export function placeInList(rows: readonly CustomerBuildingEntry[], ticket: PlaceIds): TicketPlace {
  const own = rows.filter(({ id }) => sameText(id, ticket.customerId));
  const building = own.find(
    ({ buildingId }) => !!buildingId && sameText(buildingId, ticket.customerBuildingId),
  );
  // A user who was granted only the building may lack the customer's own row.
  const customer = own.find(({ buildingId }) => !buildingId) ?? building;
  return toPlace(
    { ...customer, name: customer?.buildingName ?? '' },
    building ? { ...building, buildingname: building.secondaryName ?? '' } : null,
  );
}

@Injectable({ providedIn: 'root' })
export class TicketPlaceReader {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  async read(ticket: ShownTicket): Promise<TicketPlace> {
    if (ticket.localId) return this.fromList(ticket);
    try {
      return await this.fromRecords(ticket);
    } catch (failure) {
      // A sync caches the tickets that it has sent and the list, but not the customers' own records.
      if (this.network.isOfflineApp()) return this.fromList(ticket);
      throw failure;
    }
  }

  private async fromRecords({ customerId, customerBuildingId }: PlaceIds): Promise<TicketPlace> {
    const [customer, building] = await Promise.all([
      this.customers.get(customerId),
      Number(customerBuildingId) ? this.buildings.get(customerBuildingId!) : null,
    ]);
    return toPlace(customer, building);
  }

  private async fromList(ticket: PlaceIds): Promise<TicketPlace> {
    return placeInList(
      await this.customers.getCustomerBuildingsForUser({ user_id: this.user.userId }),
      ticket,
    );
  }
}
