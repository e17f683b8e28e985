import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { Flag } from '@/wiring/sessionUser';

/** A bid as it stands in the list of one customer's bids of all trades. */
export interface CustomerBid {
  /** The bid's id in its trade. */
  reportId: string;
  reportName: string;
  /** UTC. */
  dateCreated: string;
  buildingName: string | null;
  /** The trade, by its name in lists; "Move In/Out" for moving. */
  module: string;
  isCombined: Flag;
  /** An older bid, which has a building's name of its own in place of one of the customer's buildings. */
  isOldBid: Flag;
  reportBuildingName: string | null;
  customerBuildingId: string | null;
}

/** The trades as this table calls them, in the order in which lists join their bids. */
export const customerBidModules = [
  'Janitorial',
  'Disinfect',
  'Carpet',
  'Construction',
  'Moving',
  'Maid',
  'Tile',
  'Window',
] as const;

interface BidsOfCustomer {
  userAccessId: string;
  customerId: string;
  moduleName: (typeof customerBidModules)[number];
}

@Injectable({ providedIn: 'root' })
export class CustomerBidService extends Resource<CustomerBid> {
  constructor() {
    super('Janitorial/Report', []);
  }

  /** Those of one trade that the user may see. */
  readonly getBidsForCustomerByAccessAndModule = this.read<BidsOfCustomer, CustomerBid[]>(
    'getBidsForCustomerByAccessAndModule',
  );
}
