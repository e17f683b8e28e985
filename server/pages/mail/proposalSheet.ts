import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import { bidsOf, combinedBid, combinedMember } from '../../tables/bids/tables.ts';
import { tradeNamed } from '../../tables/bids/trades.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { printQueue } from '../../tables/email/tables.ts';
import { Sheet } from './sheet.ts';

/** A bid's name, and who gets its proposal: its building if `source` says so, else its customer. */
export function proposalOf(records: UserRecords, module: unknown, id: unknown, source?: string) {
  const trade = tradeNamed(module);
  const bid = trade && records.get(bidsOf[trade.moduleName], id);
  if (!bid) throw new Refusal(404, 'There is no such bid');
  const building =
    source === 'building' ? records.get(customerBuilding, bid['customerBuildingId']) : undefined;
  return {
    name: bid[trade.columns.name],
    contact: building ?? records.get(customer, bid[trade.columns.customer]),
  };
}

/** The stand-in's proposal is a cover sheet only. */
export function proposalSheet(user: SignedIn, proposals: ReturnType<typeof proposalOf>[]): Buffer {
  const sheet = new Sheet(String(user.company['companyname']), 'Proposal');
  sheet.fact('For', proposals[0]?.contact?.['name']);
  for (const { name } of proposals) sheet.fact('Bid', name);
  return sheet.bytes();
}

/** The combined proposal that was last queued for this base bid, with the `navName` of that bid's trade. */
export function queuedProposal(user: SignedIn, records: UserRecords, baseBidId: unknown) {
  const combined = records
    .find(printQueue)
    .map(({ combinedBidId }) => records.get(combinedBid, combinedBidId))
    .filter((row) => row && String(row['reportId']) === String(baseBidId))
    .at(-1);
  if (!combined) throw new Refusal(404, 'This combined proposal has not been printed');
  const members = records
    .find(combinedMember, { combinedBidId: combined['id'] }, { sort: 'position' })
    .filter(({ module, reportId }) => {
      const trade = tradeNamed(module);
      return trade && records.get(bidsOf[trade.moduleName], reportId);
    })
    .map(({ module, reportId }) => proposalOf(records, module, reportId));
  return { module: String(combined['module']), content: proposalSheet(user, members) };
}
