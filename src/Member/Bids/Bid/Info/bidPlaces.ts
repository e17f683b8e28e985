import { inject, Injectable } from '@angular/core';
import type { PlaceLink } from '@/domain/Bids/Records/placeLink';
import { rowsOf } from '@/domain/Bids/replies';
import type { Customer, CustomerBuilding } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { buildingChoices, type BuildingChoice } from './infoRules';

export interface BidPlace {
  /** None for a bid that isn't linked to one, or whose customer is gone. */
  customer: Customer | undefined;
  /** None when the bid is for the customer's own address. */
  building: CustomerBuilding | undefined;
  choices: BuildingChoice[];
}

/** Reads the customer and the building of a bid. */
@Injectable({ providedIn: 'root' })
export class BidPlaces {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);

  async read({ customerId, buildingId }: PlaceLink): Promise<BidPlace> {
    const [customer, building, all] = await Promise.all([
      this.customers.find(customerId),
      buildingId ? this.buildings.get(buildingId) : undefined,
      customerId ? this.buildings.getCustomerBuildingList({ customerId }) : [],
    ]);
    return { customer, building, choices: customer ? buildingChoices(customer, rowsOf(all)) : [] };
  }
}
