import type { TradeModule } from '@/wiring/tradeTable';
import type { Bid } from './bid';

/** Where a bid's work is done. Without a building it is the customer's own address. */
export interface PlaceLink {
  /** Empty for a bid that isn't linked to a customer. */
  customerId: string;
  buildingId: string | null;
}

export function linkOf({ record }: TradeModule, bid: Bid): PlaceLink {
  const idOf = (value: unknown) => (Number(value) ? String(value) : '');
  return {
    customerId: idOf(bid[record.customerField]),
    buildingId: idOf(bid.customerBuildingId) || null,
  };
}

/** Whether a save sets where the bid is, be it the same place. */
export const setsPlace = ({ record }: TradeModule, changes: Bid) =>
  record.customerField in changes || 'customerBuildingId' in changes;

/** Whether a save takes the bid to another place than it has in `stored`. */
export function isMovedBy(trade: TradeModule, changes: Bid, stored: Bid): boolean {
  return !isSameLink(linkOf(trade, { ...stored, ...changes }), linkOf(trade, stored));
}

export const isSameLink = (a: PlaceLink, b: PlaceLink) =>
  a.customerId === b.customerId && a.buildingId === b.buildingId;
