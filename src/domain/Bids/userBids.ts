/*
 * Lists one user's bids in one trade, with waiting changes already applied. The followed reads are
 * built once per trade when the service is created, and `read` picks one by the trade's key.
 */
import { inject, Injectable } from '@angular/core';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { withMembers } from './Areas/withMembers';
import { BidService } from './bidService';
import { bidsWithChange, tableOfBids } from './Records/bidChanges';
import type { ListedBid } from './Records/bidRows';
import { rowsOf } from './replies';

/** The bids that are assigned to a user, without those that were deleted or passed on offline. */
@Injectable({ providedIn: 'root' })
export class UserBids {
  private readonly service = inject(BidService);
  private readonly lists = inject(CachedLists);

  /**
   * Must stay below `service` and `lists`: fields are set in order, and `follow` uses both
   * immediately.
   */
  private readonly reads = new Map(
    Object.values(moduleLookupConst).map((trade) => [trade.key, this.follow(trade)]),
  );

  async read({ key, record }: TradeModule, accessId: string): Promise<ListedBid[]> {
    return rowsOf(await this.reads.get(key)!({ [record.ownerField]: accessId }));
  }

  private follow(trade: TradeModule) {
    const { key, bidDB: db, bidTable: table } = trade;
    const ofTrade =
      key === 'disinfecting'
        ? withMembers(this.service.getDisinfectBidsByUserAccessId)
        : withMembers(this.service.getBids_byUserAccessId, { db, table });
    return this.lists.follow(ofTrade, {
      tables: [tableOfBids(trade)],
      // The arguments tell whose list this is, which matters when a change passes a bid from one
      // user to another.
      apply: (bids, change, args) =>
        bidsWithChange(trade, rowsOf(bids), change, String(args[trade.record.ownerField])),
    });
  }
}
