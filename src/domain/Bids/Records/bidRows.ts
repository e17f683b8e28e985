import type { Flag } from '@/wiring/sessionUser';
import type { Numeric } from './wire';

/** A bid in a list of one trade. The name has either spelling. */
export interface ListedBid {
  id: string;
  datecreated: string;
  reportname?: string;
  reportName?: string;
}

/** A bid of one customer as the server lists it. */
export type ListedCustomerBid = Omit<CustomerBid, 'reportName'> &
  Pick<ListedBid, 'reportname' | 'reportName'>;

/** A bid as it stands in the list of one customer's bids of all trades. */
export interface CustomerBid {
  /** The bid's id in its trade. */
  reportId: string;
  reportName: string;
  /** UTC. */
  dateCreated: string;
  buildingName: string | null;
  /** The trade, by its name in menus. */
  module: string;
  isCombined: Flag;
  /** An older bid, which has a building's name of its own in place of one of the customer's buildings. */
  isOldBid: Flag;
  reportBuildingName: string | null;
  customerBuildingId: string | null;
}

/** What a recurring ticket or inspection takes over from its bid. The bid's id may come under either name. */
export interface BidForTemplate {
  id?: string;
  reportid: string;
  frequencyId: string;
  customerId: string;
  customerBuildingId: string | null;
  buildingTypeId: string;
}

/** Janitorial ones have `buildingtypeid` and `buildingtypedesc`, the others `id` and `description`. */
export interface BuildingType {
  id?: string;
  description?: string;
  buildingtypeid?: string;
  buildingtypedesc?: string;
  residential?: Numeric;
  /** 1 when maid bids offer it. */
  maidService?: Numeric;
}

/** A worktype in use on a bid. */
export interface ActiveWorktype {
  description: string;
  /** Its frequency, for carpet and tile. */
  name?: string;
  worktype_id?: string;
}

/** A line of the price worksheet's Decision tab. */
export interface Wording {
  id: string;
  [field: string]: unknown;
}
