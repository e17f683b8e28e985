import { inject, Injectable } from '@angular/core';
import { recordMissing } from '@/common/Requests/requestFailure';
import { NetworkService } from '@/common/Utils/networkService';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { withMembers } from './Areas/withMembers';
import { BidService } from './bidService';
import type { Bid } from './Records/bid';
import { bidWithChange, tableOfBids } from './Records/bidChanges';
import type { LoadedBid, MobileBid } from './Records/loadedBid';
import { isEmptyReply } from './replies';

/** A bid's record with every write that is saved or waits. Screens save it whole, so a stale one would undo them. */
@Injectable({ providedIn: 'root' })
export class BidRecords {
  private readonly service = inject(BidService);
  private readonly lists = inject(CachedLists);
  private readonly network = inject(NetworkService);

  private readonly records = new Map(
    Object.values(moduleLookupConst).map((trade) => [trade.key, this.follow(trade)]),
  );

  /** Rejects when the bid no longer exists. */
  async read({ key }: TradeModule, reportId: string): Promise<MobileBid> {
    const record = await this.records.get(key)!.read({ reportId });
    if (isEmptyReply(record)) throw recordMissing();
    return record;
  }

  /** How often a janitorial bid's building is cleaned by now: a colleague may have changed it since the bid was opened. */
  async readFrequency({ id, frequencyid }: LoadedBid): Promise<string | null | undefined> {
    return this.read(moduleLookupConst.janitorial, id).then(
      (bid) => bid.frequencyid,
      () => frequencyid,
    );
  }

  /** The record with all of its trade's fields. Rejects when the bid no longer exists. */
  async readWhole(trade: TradeModule, id: string): Promise<Bid> {
    // Of the two reads, only the other has a cached answer that follows the writes.
    if (this.network.isOfflineApp()) return this.read(trade, id);
    const db = trade.info.db ?? trade.bidDB;
    const [waiting, record] = await Promise.all([
      this.lists.waitingIn(this.records.get(trade.key)!.tables),
      this.service.get({ db, table: trade.bidTable, id }),
    ]);
    if (isEmptyReply(record)) throw recordMissing();
    return waiting.reduce((bid, change) => bidWithChange(trade, bid, change), record);
  }

  private follow(trade: TradeModule) {
    const table = { db: trade.bidDB, table: trade.record.model };
    const ofTrade = withMembers(this.service.getReportDataForMobile, table);
    const tables = [tableOfBids(trade)];
    const read = this.lists.follow(ofTrade, {
      tables,
      apply: (bid, change) => (isEmptyReply(bid) ? bid : bidWithChange(trade, bid, change)),
    });
    return { tables, read };
  }
}
