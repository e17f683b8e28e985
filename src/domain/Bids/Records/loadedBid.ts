import type { TradeModule } from '@/wiring/tradeTable';
import type { Bid } from './bid';

/** What `getReportDataForMobile` gives: the trade's record, and the bid's name under one spelling. */
export type MobileBid = Bid & {
  name?: string | null;
  primaryBuilding?: string | null;
  buildingId?: string | null;
};

/** A bid with what every screen needs under the same names in all trades. An id that the bid lacks is empty. */
export type LoadedBid = MobileBid & {
  id: string;
  name: string;
  customerId: string;
  userAccessId: string;
  buildingTypeId: string;
};

export function toLoadedBid({ record }: TradeModule, bid: MobileBid): LoadedBid {
  const text = (...values: unknown[]) => String(values.find((value) => value != null) ?? '');
  return {
    ...bid,
    id: text(bid.id, bid.reportid),
    name: text(bid.name, bid[record.nameField]),
    customerId: text(bid.customerId, bid[record.customerField]),
    userAccessId: text(bid.userAccessId, bid[record.ownerField]),
    buildingTypeId: text(bid.buildingTypeId, bid[record.buildingTypeField]),
  };
}
