import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { api } from '@/wiring/settings';
import type { TradeModule } from '@/wiring/tradeTable';
import { writtenSettings } from '../Proposals/tradeProposal';
import type { Bid } from './bid';
import type { ListedBid } from './bidRows';
import type { MobileBid } from './loadedBid';

/** The URL that the writes to a trade's bids start with. */
export const tableOfBids = ({ bidDB, record }: TradeModule) => `${api}/${bidDB}/${record.model}`;

/** The bid whose record a write changes, and the new values. Some actions save only what they are about. */
function writtenBid(trade: TradeModule, change: Change) {
  const { kind, target, fields } = change;
  if (kind === 'save') return { id: target, fields: fields as Bid };
  switch (target.split('?')[0]) {
    case 'changeAssignedUser':
      return {
        id: String(fields['reportId']),
        fields: { [trade.record.ownerField]: fields['userAccessId'] } as Bid,
      };
    case 'updateWage':
      return { id: String(fields['id']), fields: { wages: fields['wage'] } as Bid };
    default:
      return writtenProposal(trade, change);
  }
}

function writtenProposal(trade: TradeModule, change: Change) {
  const written = writtenSettings(trade, change);
  if (!written) return undefined;
  const { inspectionId, ...fields } = written.fields;
  // The record has a spelling of its own.
  return {
    id: written.id,
    fields: { ...fields, ...(trade.key === 'janitorial' && { inspectionid: inspectionId }) } as Bid,
  };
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

const deletedBid = ({ target, fields }: Change) =>
  ['delete', 'deleteBid'].includes(target) ? (fields['reportId'] ?? fields['bidId']) : undefined;

/** A user's bids after a write. One that is passed on to them shows only once the server has done it. */
export function bidsWithChange(
  trade: TradeModule,
  bids: ListedBid[],
  change: Change,
  accessId: string,
): ListedBid[] {
  const { nameField, ownerField } = trade.record;
  const written = writtenBid(trade, change);
  const id = String(deletedBid(change) ?? written?.id);
  const bid = bids.find((each) => sameText(each.id, id));
  if (!bid) return bids;
  const { [nameField]: name, [ownerField]: owner } = written?.fields ?? {};
  const isLeaving = deletedBid(change) || (owner && !sameText(owner, accessId));
  if (isLeaving) return bids.filter((each) => each !== bid);
  return name ? bids.map((each) => (each === bid ? { ...bid, reportname: name } : each)) : bids;
}
