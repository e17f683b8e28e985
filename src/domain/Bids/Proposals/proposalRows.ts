import { inject, Injectable } from '@angular/core';
import { sameText } from '@/common/Utils/sameText';
import type { TradeModule } from '@/wiring/tradeTable';
import type { LoadedBid } from '../Records/loadedBid';
import { WorksheetLists } from '../Worksheets/worksheetLists';
import { withFallbacks, type ProposalSet } from './proposalSet';

type BidKeys = Pick<LoadedBid, 'id' | 'userAccessId' | 'isCommercial'>;

/** Reads the three proposal rows that a price is worked out from, for every trade but janitorial. */
@Injectable({ providedIn: 'root' })
export class ProposalRows {
  private readonly lists = inject(WorksheetLists);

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
}
