import { sortRows } from '@/common/Lists/sortRows';
import { svMultiColumnSearchFilter } from '@/common/Lists/rowSearch';
import { sameText } from '@/common/Utils/sameText';
import type { CustomerBid } from '@/domain/Bids/Records/bidRows';

/** A building to list the bids of; nothing means all. */
export interface BuildingChoice {
  /** A name that older bids have saved. */
  savedName?: string;
  /** The customer's own address. */
  customerId?: string;
  customerBuildingId?: string;
}

export interface BidFilters {
  /** A trade's label, "All" or "Combined". */
  trade: string;
  building: BuildingChoice;
  search: string;
}

/** The bids that pass, newest first. */
export function filteredBids(bids: readonly CustomerBid[], filters: BidFilters): readonly CustomerBid[] {
  const chosen = bids.filter((bid) => isOfTrade(bid, filters.trade) && isAtBuilding(bid, filters.building));
  const found = svMultiColumnSearchFilter(chosen, ['reportName', 'buildingName'], filters.search);
  return sortRows(found, ['-dateCreated', 'reportName']);
}

function isOfTrade(bid: CustomerBid, trade: string): boolean {
  if (trade === 'All') return true;
  return trade === 'Combined' ? sameText(bid.isCombined, '1') : bid.module === trade;
}

function isAtBuilding(bid: CustomerBid, choice: BuildingChoice): boolean {
  const isOld = sameText(bid.isOldBid, '1');
  if (choice.savedName !== undefined) return isOld && bid.reportBuildingName === choice.savedName;
  if (choice.customerBuildingId) return sameText(bid.customerBuildingId, choice.customerBuildingId);
  if (choice.customerId) return !isOld && !Number(bid.customerBuildingId);
  return true;
}
