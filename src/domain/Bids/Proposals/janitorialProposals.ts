import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { tableOf } from '@/common/Requests/changeKind';
import type { Change } from '@/common/Requests/changes';
import type { ReadAction } from '@/common/Requests/resource';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import type { LoadedBid } from '../Records/loadedBid';
import { isEmptyReply, rowsOf } from '../replies';
import { isSameFrequency, oneTimeFrequency } from '../Trades/buildingFrequencyService';
import type { Proposal } from './proposal';
import { sortProposalSet, type ProposalSet } from './proposalSet';
import { UserProposalService } from './userProposalService';

type BidKeys = Pick<LoadedBid, 'id' | 'userAccessId' | 'frequencyid'>;
type SetRead = ReadAction<{ userAccess_id: string; reportId: string }, Proposal[]>;

/** The rows that a janitorial bid's price is worked out from, with every write that is saved or waits. */
@Injectable({ providedIn: 'root' })
export class JanitorialProposals {
  private readonly service = inject(UserProposalService);
  private readonly user = inject(SignedInUser);
  private readonly lists = inject(CachedLists);

  private readonly getSet = this.follow(this.service.getProposalSet);
  private readonly getSetOneTime = this.follow(this.service.getProposalSetOneTime);

  /** Makes the bid's row if it has none. Without a signal that must wait until the price is saved. */
  async prepareRow(bidId: string): Promise<void> {
    const exists = await this.service.proposalExistsForBid({ reportid: bidId });
    if (isEmptyReply(exists)) await this.service.createProposalForBid({ reportId: bidId });
  }

  /** Whether the proposal names the price that the user enters, or has a wording of its own without one. */
  async namesPrice(bidId: string): Promise<boolean> {
    const ofBid = { reportid: bidId };
    const [section, ownPrice] = await Promise.all([
      this.service.getCompensation(ofBid),
      this.service.findPrice(ofBid),
    ]);
    const choice = section?.compensation ?? '';
    return choice === '' || choice === 'usestandard' || (choice === 'Y' && !isEmptyReply(ownPrice));
  }

  async readSet(bid: BidKeys): Promise<ProposalSet> {
    const read = isSameFrequency(bid.frequencyid, oneTimeFrequency.id) ? this.getSetOneTime : this.getSet;
    const rows = sortProposalSet(rowsOf(await read(this.namesOf(bid))));
    const standard = rows.default ?? {};
    return { default: standard, custom: rows.custom ?? standard, bid: rows.bid ?? {} };
  }

  /** By which the server finds the bid's set. */
  namesOf({ id, userAccessId }: BidKeys) {
    return { userAccess_id: userAccessId || this.user.record.userAccessId, reportId: id };
  }

  /** The set with a row of the bid, which a save must name: without an id the server would add a stray row. */
  async withBidRow(bid: BidKeys, proposals: ProposalSet): Promise<ProposalSet> {
    if (proposals.bid['id']) return proposals;
    dataOrThrow(await this.service.createProposalForBid({ reportId: bid.id }));
    const made = await this.readSet(bid);
    if (!made.bid['id']) throw new Error('The bid has no row for its price');
    return made;
  }

  private follow(read: SetRead): SetRead {
    const tables = [tableOf(read.call({ userAccess_id: '', reportId: '' }).url)];
    return this.lists.follow(read, { tables, apply: (rows, change) => rowsWithChange(rows, change) });
  }
}

function rowsWithChange(rows: Proposal[], { kind, target, fields }: Change): Proposal[] {
  const saved = fields as Proposal;
  const id = kind === 'save' ? target : target === 'setUserHours' ? saved['id'] : null;
  const isChanged = (row: Proposal) => id != null && sameText(row['id'], id);
  const all = rowsOf(rows);
  return all.some(isChanged) ? all.map((row) => (isChanged(row) ? { ...row, ...saved } : row)) : rows;
}
