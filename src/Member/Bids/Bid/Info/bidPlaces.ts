import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { rowsOf } from '@/domain/Bids/replies';
import type { Customer, CustomerBuilding } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { customerTables } from '@/domain/Customers/editedCustomerList';
import { CachedLists } from '@/offline/cachedLists';
import { buildingChoices, type BuildingChoice, type PlaceLink } from './infoRules';

export interface BidPlace {
  customer: Customer;
  /** None when the bid is for the customer's own address. */
  building: CustomerBuilding | undefined;
  choices: BuildingChoice[];
}

const [customerTable, buildingTable] = customerTables;

/** Reads the customer and the building of a bid. */
@Injectable({ providedIn: 'root' })
export class BidPlaces {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly cache = inject(CachedLists);

  async read({ customerId, buildingId }: PlaceLink): Promise<BidPlace> {
    const [customer, building, all] = await Promise.all([
      this.readCustomer(customerId),
      buildingId ? this.readBuilding(buildingId) : undefined,
      this.buildings.getCustomerBuildingList({ customerId }),
    ]);
    return { customer, building, choices: buildingChoices(customer, rowsOf(all)) };
  }

  private async readCustomer(id: string): Promise<Customer> {
    const waiting = await this.cache.waitingIn([customerTable]);
    return withWaitingSaves(await this.customers.get(id), id, waiting);
  }

  private async readBuilding(id: string): Promise<CustomerBuilding> {
    const waiting = await this.cache.waitingIn([buildingTable]);
    return withWaitingSaves(await this.buildings.get(id), id, waiting);
  }
}

/** The building screen starts from this record, and would undo the saves that wait in the queue. */
function withWaitingSaves<T extends object>(record: T, id: string, waiting: readonly Change[]): T {
  const own = waiting.filter(({ kind, target }) => kind === 'save' && sameText(target, id));
  return Object.assign({}, record, ...own.map(({ fields }) => fields)) as T;
}
