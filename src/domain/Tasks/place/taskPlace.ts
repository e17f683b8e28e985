import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { Customer, CustomerBuilding, CustomerBuildingEntry, Place } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';

interface PlaceIds {
  customerId: string;
  customerBuildingId: string | null;
}

type TaskCustomer = Place & Pick<Customer, 'name'> & Partial<Pick<Customer, 'isProspect'>>;
type TaskBuilding = Place & Pick<CustomerBuilding, 'buildingname'>;

/** Where a ticket or an inspection is done, and whom to ask there. */
export interface TaskPlace {
  customer: TaskCustomer;
  customerBuilding: TaskBuilding | null;
  /** The building when there is one, else the customer. */
  contact: Place & { emailArray: string[]; addEmailArray: string[] };
}

const addressesIn = (text: string | null | undefined) => (text ?? '').split(/[\s,;]+/).filter(Boolean);

function toPlace(customer: TaskCustomer, customerBuilding: TaskBuilding | null): TaskPlace {
  const at = customerBuilding ?? customer;
  const contact = {
    ...at,
    emailArray: addressesIn(at.email),
    addEmailArray: addressesIn(at.additional_email),
  };
  return { customer, customerBuilding, contact };
}

/** From the account's one list of customers and buildings, under the names that their own records use. */
export function placeInList(rows: readonly CustomerBuildingEntry[], task: PlaceIds): TaskPlace {
  const own = rows.filter(({ id }) => sameText(id, task.customerId));
  const building = own.find(
    ({ buildingId }) => !!buildingId && sameText(buildingId, task.customerBuildingId),
  );
  // A user who was granted only the building may lack the customer's own row.
  const customer = own.find(({ buildingId }) => !buildingId) ?? building;
  return toPlace(
    { ...customer, name: customer?.buildingName ?? '' },
    building ? { ...building, buildingname: building.secondaryName ?? '' } : null,
  );
}

@Injectable({ providedIn: 'root' })
export class TaskPlaceReader {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  async read(task: PlaceIds & { localId?: number }): Promise<TaskPlace> {
    if (task.localId) return this.fromList(task);
    try {
      return await this.fromRecords(task);
    } catch (failure) {
      // A sync caches the tickets that it has sent and the list, but not the customers' own records.
      if (this.network.isOfflineApp()) return this.fromList(task);
      throw failure;
    }
  }

  private async fromRecords({ customerId, customerBuildingId }: PlaceIds): Promise<TaskPlace> {
    const [customer, building] = await Promise.all([
      this.customers.get(customerId),
      Number(customerBuildingId) ? this.buildings.get(customerBuildingId!) : null,
    ]);
    return toPlace(customer, building);
  }

  private async fromList(task: PlaceIds): Promise<TaskPlace> {
    return placeInList(await this.customers.getCustomerBuildingsForUser({ user_id: this.user.userId }), task);
  }
}
