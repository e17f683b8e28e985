/*
 * Finds bids and makes their proposals into PDFs, for one bid or for a combined proposal. Every
 * lookup goes through the caller's UserRecords, and what can't be found there is refused with a
 * 404. The combined path starts from a base bid's id and works back through the print queue to the
 * combined bid.
 */
import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { SignedIn } from '../../session/signedIn.ts';
import { savedChoices } from '../../proposals/choices.ts';
import { combinedProposals } from '../../proposals/combined.ts';
import { proposalPdf } from '../../proposals/pdf.ts';
import { writeProposal } from '../../proposals/proposal.ts';
import type { Subject } from '../../proposals/subject.ts';
import { bidsOf, combinedBid, combinedMember } from '../../tables/bids/tables.ts';
import { tradeNamed } from '../../tables/bids/trades.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { printQueue } from '../../tables/email/tables.ts';

/** A bid's name, and who gets its proposal: its building if `source` says so, else its customer. */
export function proposalOf(records: UserRecords, module: unknown, id: unknown, source?: string) {
  const trade = tradeNamed(module);
  // An unknown trade leaves bid undefined too, so both cases end in the same refusal.
  const bid = trade && records.get(bidsOf[trade.moduleName], id);
  if (!bid) throw new Refusal(404, 'There is no such bid');
  const building =
    source === 'building' ? records.get(customerBuilding, bid['customerBuildingId']) : undefined;
  // A building that isn't found falls back to the customer.
  return {
    name: bid[trade.columns.name],
    contact: building ?? records.get(customer, bid[trade.columns.customer]),
  };
}

/** The PDF of one bid's proposal, as it was last chosen. */
export function proposalSheet(user: SignedIn, records: UserRecords, module: unknown, id: unknown): Buffer {
  const trade = tradeNamed(module);
  if (!trade) throw new Refusal(404, 'There is no such bid');
  const choices = ({ bid }: Subject) => savedChoices(trade.moduleName, bid);
  return proposalPdf([writeProposal(records, user, { trade, bidId: id, choices })]);
}

/** The combined proposal that was last queued for this base bid, with the `navName` of that bid's trade. */
export function queuedProposal(user: SignedIn, records: UserRecords, baseBidId: unknown) {
  // Ids are compared as text, so 7 and "7" match. If the queue leads to combined bids 4 and then
  // 9, both of base bid 7, the last one, 9, is taken.
  const combined = records
    .find(printQueue)
    .map(({ combinedBidId }) => records.get(combinedBid, combinedBidId))
    .filter((row) => row && String(row['reportId']) === String(baseBidId))
    .at(-1);
  if (!combined) throw new Refusal(404, 'This combined proposal has not been printed');
  const members = combinedProposals(records, user, combined['id']);
  // Places without a reportId hold no bid and don't count. With three filled places and only two
  // proposals returned, the whole is refused, so that no incomplete proposal goes out.
  const filled = records
    .find(combinedMember, { combinedBidId: combined['id'] })
    .filter(({ reportId }) => reportId);
  if (members.length < filled.length) throw new Refusal(409, 'You may not see all bids of this proposal.');
  return { module: String(combined['module']), content: proposalPdf(members) };
}
