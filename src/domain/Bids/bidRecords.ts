import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { withMembers } from './Areas/withMembers';
import { BidService } from './bidService';
import type { Bid } from './Records/bid';
import { bidWithChange, writtenBid } from './Records/bidChanges';
import type { MobileBid } from './Records/loadedBid';
import { isEmptyReply } from './replies';

/** A bid's record with every write that is saved or waits. Screens save it whole, so a stale one would undo them. */
@Injectable({ providedIn: 'root' })
export class BidRecords {
  private readonly service = inject(BidService);
  private readonly lists = inject(CachedLists);

  private readonly records = new Map(
    Object.values(moduleLookupConst).map((trade) => [trade.key, this.follow(trade)]),
  );

  /** Rejects when the bid no longer exists. */
  async read({ key }: TradeModule, reportId: string): Promise<MobileBid> {
    const record = await this.records.get(key)!.read({ reportId });
    if (isEmptyReply(record)) throw new Error('The bid no longer exists');
    return record;
  }

  /** For a record that another request has read. */
  async withWaitingWrites(trade: TradeModule, read: () => Promise<Bid>): Promise<Bid> {
    const waiting = await this.lists.waitingIn(this.records.get(trade.key)!.tables);
    return waiting.reduce((bid, change) => bidWithChange(trade, bid, change), await read());
  }

  private follow(trade: TradeModule) {
    const table = { db: trade.bidDB, table: trade.record.model };
    const ofTrade = withMembers(this.service.getReportDataForMobile, table);
    const tables = [tableOf(ofTrade.call({}).url)];
    const read = this.lists.follow(ofTrade, {
      tables,
      apply: (bid, change) => (isEmptyReply(bid) ? bid : bidWithChange(trade, bid, change)),
      concerns: (change) => {
        const written = writtenBid(trade, change);
        return written ? { reportId: written.id } : 'none';
      },
    });
    return { tables, read };
  }
}
