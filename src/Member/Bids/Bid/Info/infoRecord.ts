import { inject, Injectable } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { BidRecords } from '@/domain/Bids/bidRecords';
import { BidService } from '@/domain/Bids/bidService';
import type { Bid } from '@/domain/Bids/Records/bid';
import { BidShell } from '../bidShell';

/** The requests about the open bid's own record. For the `providers` of the Info tab. */
@Injectable()
export class InfoRecord {
  private readonly shell = inject(BidShell);
  private readonly bids = inject(BidService);
  private readonly records = inject(BidRecords);
  private readonly network = inject(NetworkService);

  private readonly trade = this.shell.trade;
  private readonly id = this.shell.bid().id;
  private readonly db = this.trade.info.db ?? this.trade.bidDB;

  /** Also hands on what the options and the price worksheets need of it. */
  async read(): Promise<Bid> {
    const record = await this.records.readWhole(this.trade, this.id);
    const { taskView, isCommercial, wages = this.shell.bid().wages } = record;
    this.shell.update({ taskView, isCommercial, wages });
    return record;
  }

  /** The access id of the user whom the bid is assigned to. */
  async readAssignee(record: Bid): Promise<string | null | undefined> {
    const { model, ownerField } = this.trade.record;
    if (this.network.isOfflineApp()) return record[ownerField];
    return this.bids.getAssignedUser({ db: this.db, model, bidId: this.id });
  }

  /** Whether another bid of the account has this name. */
  async isTaken(name: string, userId: string): Promise<boolean> {
    const { db, id: reportid } = this;
    const count = await this.bids.checkBidNameEdit({
      db,
      table: this.trade.bidTable,
      name,
      reportid,
      userId,
    });
    return Number(count) !== 0;
  }
}
