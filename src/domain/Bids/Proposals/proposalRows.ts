import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { sameText } from '@/common/Utils/sameText';
import type { TradeModule } from '@/wiring/tradeTable';
import type { LoadedBid } from '../Records/loadedBid';
import { isEmptyReply, rowsOf } from '../replies';
import { oneTimeFrequency } from '../Trades/buildingFrequencyService';
import { WorksheetLists } from '../Worksheets/worksheetLists';
import type { Proposal } from './proposal';
import { sortProposalSet, withFallbacks, type ProposalSet } from './proposalSet';
import { UserProposalService } from './userProposalService';

type BidKeys = Pick<LoadedBid, 'id' | 'userAccessId' | 'frequencyid' | 'isCommercial'>;

/** Reads the three proposal rows that a price is worked out from. */
@Injectable({ providedIn: 'root' })
export class ProposalRows {
  private readonly proposals = inject(UserProposalService);
  private readonly lists = inject(WorksheetLists);
  private readonly user = inject(SignedInUser);

  /** For every trade but janitorial. */
  async readForWorksheet(trade: TradeModule, bid: BidKeys): Promise<ProposalSet> {
    const { ownerField, proposalBidField } = trade.record;
    const read = async (owner: string, bidId: string, more?: object) => {
      const row = { [ownerField]: owner, [proposalBidField]: bidId };
      return (await this.lists.getProposals(trade, { ...row, ...more })).at(0);
    };
    // Window bids have a custom and a default row for each kind of building.
    const kind = trade.key === 'window' ? { isCommercial: Number(sameText(bid.isCommercial, 1)) } : {};
    const [own, custom, standard] = await Promise.all([
      read(bid.userAccessId, bid.id),
      read(bid.userAccessId, '0', kind),
      read('0', '0', kind),
    ]);
    return withFallbacks({ bid: own, custom, default: standard }, proposalBidField);
  }

  /** Makes the bid's row first where it has none. */
  async readForGenerator(bid: BidKeys) {
    const ofBid = { reportid: bid.id };
    const [exists, wording, price] = await Promise.all([
      this.proposals.proposalExistsForBid(ofBid),
      this.proposals.getCompensation(ofBid),
      this.proposals.findPrice(ofBid),
    ]);
    if (isEmptyReply(exists)) dataOrThrow(await this.proposals.createProposalForBid({ reportId: bid.id }));
    const rows = await this.readJanitorialSet(bid);
    return { ...rows, compensation: wording?.compensation ?? '', wordingHasPrice: !isEmptyReply(price) };
  }

  async readJanitorialSet({ id, userAccessId, frequencyid }: BidKeys): Promise<Partial<ProposalSet>> {
    const isOneTime = sameText(frequencyid, oneTimeFrequency.id);
    const read = isOneTime ? this.proposals.getProposalSetOneTime : this.proposals.getProposalSet;
    const owner = userAccessId || this.user.record.userAccessId;
    return sortProposalSet(rowsOf<Proposal>(await read({ userAccess_id: owner, reportId: id })));
  }
}
