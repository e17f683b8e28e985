import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { ReadAction } from '@/common/Requests/serverActions';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { moduleLookupConst, type TradeKey, type TradeModule } from '@/wiring/tradeTable';
import { withMembers } from '../Areas/withMembers';
import type { Proposal } from '../Proposals/proposal';
import { UserProposalService } from '../Proposals/userProposalService';
import type { Wording } from '../Records/bidRows';
import type { UpholsteryLine } from '../Records/priceRows';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { CarpetReportService } from '../Trades/carpetReportService';
import { ConstructionReportService } from '../Trades/constructionReportService';
import { DisinfectReportService } from '../Trades/disinfectReportService';
import { MaidReportService } from '../Trades/maidReportService';
import { MovingReportService } from '../Trades/movingReportService';
import { TileReportService } from '../Trades/tileReportService';
import { WindowReportService } from '../Trades/windowReportService';
import { proposalsWithChange, rowsWithChange, wordingsWithChange, type SavedRow } from './worksheetChanges';

export type WorksheetKey = Exclude<TradeKey, 'janitorial'>;

/** What the price worksheets edit from, with the saves that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class WorksheetLists {
  private readonly lists = inject(CachedLists);
  private readonly proposals = inject(UserProposalService);

  readonly services = {
    carpet: inject(CarpetReportService),
    construction: inject(ConstructionReportService),
    disinfecting: inject(DisinfectReportService),
    maid: inject(MaidReportService),
    moving: inject(MovingReportService),
    tile: inject(TileReportService),
    window: inject(WindowReportService),
  };

  readonly getCarpetLines = this.followRows(this.services.carpet.getReportWorktype);
  readonly getConstructionLines = this.followRows(this.services.construction.getReportWorktype);
  readonly getDisinfectingLines = this.followRows(this.services.disinfecting.getBidWorktype);
  readonly getMaidLines = this.followRows(this.services.maid.getReportWorktype);
  readonly getTileLines = this.followRows(this.services.tile.getReportWorktype);
  readonly getLayouts = this.followRows(this.services.moving.getLayouts, 'updateLayouts', 'layouts');

  /** The rows have no ids and are always saved all together. */
  readonly getUpholstery = this.lists.follow(this.services.carpet.getUpholsteryByResidential, {
    tables: [
      tableOf(
        this.services.carpet.getUpholsteryByResidential.call({ reportid: '', isResidential: false }).url,
      ),
    ],
    apply: (rows, { fields }, { reportid }) =>
      Array.isArray(fields['upholstry']) && sameText(fields['reportid'] as string, reportid)
        ? Object.fromEntries((fields['upholstry'] as UpholsteryLine[]).entries())
        : rows,
  });

  private readonly wordings = new Map<TradeKey, ReadAction<Fields, Wording[]>>();
  private readonly rows = new Map<TradeKey, ReadAction<Fields, Proposal[]>>();

  constructor() {
    for (const key of Object.keys(this.services) as WorksheetKey[]) {
      const { getWording } = this.services[key];
      this.wordings.set(key, this.followWordings(withMembers<Wording[]>(getWording)));
      this.rows.set(key, this.followProposals(moduleLookupConst[key]));
    }
  }

  async getWordings(trade: TradeModule, bidId: string): Promise<Wording[]> {
    return rowsOf(await this.wordings.get(trade.key)!({ [trade.record.proposalBidField]: bidId }));
  }

  async getProposals(trade: TradeModule, row: Fields): Promise<Proposal[]> {
    return rowsOf(await this.rows.get(trade.key)!(row));
  }

  /** For a list that one action saves whole. */
  followRows<A extends object, T extends SavedRow>(
    read: ReadAction<A, T[]>,
    action = 'updateWorktype',
    member = 'worktype',
  ): ReadAction<A, T[]> {
    return this.lists.follow(read, {
      tables: [tableOf((read as unknown as ReadAction<Fields, T[]>).call({}).url)],
      apply: (rows, change) => rowsWithChange(rowsOf(rows), change, action, member),
    });
  }

  private followWordings(read: ReadAction<Fields, Wording[]>) {
    return this.lists.follow(read, {
      tables: [tableOf(read.call({}).url)],
      apply: (rows, change) => wordingsWithChange(rowsOf(rows), change),
    });
  }

  private followProposals({ bidDB: db, bidProposalTable: table, record }: TradeModule) {
    const read = withMembers<Proposal[]>(this.proposals.getProposalForReport, { db, table });
    return this.lists.follow(read, {
      tables: [tableOf(read.call({}).url)],
      apply: (rows, change, asked) =>
        proposalsWithChange(rowsOf(rows), change, asked, record.proposalBidField),
    });
  }
}
