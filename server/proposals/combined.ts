import type { UserRecords } from '../rights/userRecords.ts';
import type { SignedIn } from '../session/signedIn.ts';
import { bidsOf, combinedMember } from '../tables/bids/tables.ts';
import { tradeNamed } from '../tables/bids/trades.ts';
import { memberChoices } from './choices.ts';
import { writeProposal, type Proposal } from './proposal.ts';

/** The proposals of a combined bid's members, the base bid's first. Empty slots and bids that the user doesn't see are left out. */
export function combinedProposals(records: UserRecords, user: SignedIn, combinedBidId: unknown): Proposal[] {
  return records.find(combinedMember, { combinedBidId }, { sort: 'position' }).flatMap((member) => {
    const trade = tradeNamed(member['module']);
    if (!trade || !records.get(bidsOf[trade.moduleName], member['reportId'])) return [];
    const choices = () => memberChoices(trade.moduleName, member);
    return [writeProposal(records, user, { trade, bidId: member['reportId'], choices })];
  });
}
