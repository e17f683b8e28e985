import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { TradeModule } from '@/wiring/tradeTable';
import type { Bid } from './bid';
import type { MobileBid } from './loadedBid';

/** The bid whose record a write changes, and the new values. Two actions save a single one: its owner, its wage. */
export function writtenBid({ record }: TradeModule, { kind, target, fields }: Change) {
  if (kind === 'save') return { id: target, fields: fields as Bid };
  switch (target.split('?')[0]) {
    case 'changeAssignedUser':
      return {
        id: String(fields['reportId']),
        fields: { [record.ownerField]: fields['userAccessId'] } as Bid,
      };
    case 'updateWage':
      return { id: String(fields['id']), fields: { wages: fields['wage'] } as Bid };
    default:
      return undefined;
  }
}

/** The record after a write, with the values that the mobile reply repeats under names of its own. */
export function bidWithChange(trade: TradeModule, bid: MobileBid, change: Change): MobileBid {
  const { idField, nameField, customerField, ownerField } = trade.record;
  const written = writtenBid(trade, change);
  if (!written || !sameText(written.id, bid[idField])) return bid;
  const { fields } = written;
  return {
    ...bid,
    ...fields,
    name: fields[nameField] ?? bid.name,
    customerId: fields[customerField] ?? bid.customerId,
    userAccessId: fields[ownerField] ?? bid.userAccessId,
  };
}
