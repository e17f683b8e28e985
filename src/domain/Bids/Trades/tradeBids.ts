import { inject, Injectable } from '@angular/core';
import type { Resource } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { TradeKey, TradeModule } from '@/wiring/tradeTable';
import { BidService } from '../bidService';
import type { Bid } from '../Records/bid';
import type { ActiveWorktype } from '../Records/bidRows';
import type { Numeric } from '../Records/wire';
import { firstRow, isEmptyReply, rowsOf } from '../replies';
import { CarpetReportService } from './carpetReportService';
import { ConstructionReportService } from './constructionReportService';
import { DisinfectReportService } from './disinfectReportService';
import { JanReportService } from './janReportService';
import { MaidReportService } from './maidReportService';
import { MovingReportService } from './movingReportService';
import { TileReportService } from './tileReportService';
import { WindowReportService } from './windowReportService';

const isMeasured = {
  flag: (data: unknown) => sameText(data as Numeric, 1),
  rows: (data: unknown) => !isEmptyReply(data),
  footage: (data: unknown) => firstRow(data as { footage?: unknown }[])?.footage != null,
};

/** What is asked and done with a bid of any trade, each through the service and the action of that trade. */
@Injectable({ providedIn: 'root' })
export class TradeBids {
  private readonly bids = inject(BidService);
  private readonly network = inject(NetworkService);
  private readonly services = {
    janitorial: inject(JanReportService),
    maid: inject(MaidReportService),
    carpet: inject(CarpetReportService),
    construction: inject(ConstructionReportService),
    tile: inject(TileReportService),
    window: inject(WindowReportService),
    moving: inject(MovingReportService),
    disinfecting: inject(DisinfectReportService),
  } satisfies Record<TradeKey, Resource<Bid>>;

  /** The record as it travels. */
  prepareBidData({ key }: TradeModule, info: Bid): Bid {
    return this.services[key].createFrom(info);
  }

  /** Saves the fields of `info` that the trade's record has. */
  saveBid({ key, record }: TradeModule, info: Bid, recordName?: string): Promise<SaveResult<Bid>> {
    const id = info[record.idField];
    return id ? this.services[key].save(id, info, recordName) : this.services[key].create(info);
  }

  assignBid({ key, bidDB }: TradeModule, reportId: string, userAccessId: string): Promise<SaveResult> {
    return key === 'disinfecting'
      ? this.bids.changeAssignedUser_disinfect({ reportId, userAccessId })
      : this.bids.changeAssignedUser({ db: bidDB, reportId, userAccessId });
  }

  deleteSelectedBid({ key, bidDB }: TradeModule, id: string): Promise<SaveResult> {
    return key === 'disinfecting'
      ? this.services.disinfecting.deleteBid({ bidId: id })
      : this.bids.deleteBid({ db: bidDB, reportId: id });
  }

  /** Whether the bid has measurements or pane counts. A janitorial day porter counts too. */
  async getMeasurementDataByModule({ bidDB, record }: TradeModule, reportId: string): Promise<boolean> {
    const { model, action, idField, reply } = record.measured;
    const data = await this.bids.getMeasurementData({ db: bidDB, model, action, [idField]: reportId });
    return isMeasured[reply](data);
  }

  /**
   * For what a proposal can't hold before the bid is measured. Without a signal that may have been done on this phone since
   * the server was asked.
   */
  async mayBeMeasured(trade: TradeModule, reportId: string): Promise<boolean> {
    return this.network.isOfflineApp() || this.getMeasurementDataByModule(trade, reportId);
  }

  /** The worktypes in use; none for janitorial, window and moving bids. */
  async getWorktypes({ key }: TradeModule, bidId: string): Promise<ActiveWorktype[]> {
    if (key === 'janitorial' || key === 'window' || key === 'moving') return [];
    if (key === 'disinfecting') return rowsOf(await this.services[key].getActiveWorktypes({ bidId }));
    return rowsOf(await this.services[key].getActiveWorktypes({ report_id: bidId }));
  }

  async getResidentialByModule(
    { key, bidDB: db }: TradeModule,
    { id, buildingTypeId }: { id: string; buildingTypeId: string },
  ): Promise<boolean> {
    const by = key === 'construction' ? { reportid: id } : { buildingtypeid: buildingTypeId };
    const flag = await (key === 'tile'
      ? this.services.tile.getIsResidential({ db, table: 'Report', report_id: id })
      : this.bids.isResidential({ db, table: 'BuildingType', ...by }));
    return sameText(flag, 1);
  }

  /** The body of a save of the proposal's sections. */
  getSectionsDataByModule<Sections>({ bidDB, record }: TradeModule, sections: Sections) {
    return { db: bidDB, table: record.sectionsTable, sections };
  }

  /** The body of `saveWorkSpecPageBreaks`; none for a trade without work specifications. */
  getWorkSpecsDataByModule<Specs>({ bidDB, record }: TradeModule, workSpecs: Specs, taskView: string) {
    if (!record.workSpecs) return undefined;
    const { table, hasTaskView } = record.workSpecs;
    return { db: bidDB, table, workSpecs, ...(hasTaskView && { taskView }) };
  }
}
