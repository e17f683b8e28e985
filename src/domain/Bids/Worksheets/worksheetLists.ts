/*
 * Gives the price worksheets their lists as reads that also show saves still in the queue. A
 * followed read names the tables whose changes concern it and an `apply` that puts one change into
 * the loaded rows; the merging itself is done by functions that return rows and touch no state.
 * Lists of a single trade are fields, while wordings and proposals, which all these trades have,
 * are kept in maps by trade that the constructor fills.
 */
import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { ReadAction } from '@/common/Requests/serverActions';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import { areasOf, moduleLookupConst, type TradeKey, type TradeModule } from '@/wiring/tradeTable';
import { areasWithChange } from '../Areas/areaChanges';
import { withMembers } from '../Areas/withMembers';
import type { Proposal } from '../Proposals/proposal';
import { UserProposalService } from '../Proposals/userProposalService';
import type { Wording } from '../Records/bidRows';
import type { UpholsteryLine, WorktypeLine } from '../Records/priceRows';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { CarpetReportService } from '../Trades/carpetReportService';
import { ConstructionReportService } from '../Trades/constructionReportService';
import { DisinfectReportService } from '../Trades/disinfectReportService';
import { MaidReportService } from '../Trades/maidReportService';
import { MovingReportService } from '../Trades/movingReportService';
import { TileReportService } from '../Trades/tileReportService';
import { WindowReportService } from '../Trades/windowReportService';
import { worktypesWithChange } from '../Work/workChanges';
import {
  proposalsWithChange,
  rowsWithChange,
  upholsteryWithChange,
  wordingsWithChange,
  type SavedRow,
} from './worksheetChanges';

export type WorksheetKey = Exclude<TradeKey, 'janitorial'>;

/** What the price worksheets edit from, with the saves that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class WorksheetLists {
  private readonly lists = inject(CachedLists);
  private readonly proposals = inject(UserProposalService);

  /**
   * These come before the lists below, whose initializers already read them.
   */
  readonly services = {
    carpet: inject(CarpetReportService),
    construction: inject(ConstructionReportService),
    disinfecting: inject(DisinfectReportService),
    maid: inject(MaidReportService),
    moving: inject(MovingReportService),
    tile: inject(TileReportService),
    window: inject(WindowReportService),
  };

  readonly getCarpetLines = this.followWorktypes('carpet', this.services.carpet.getReportWorktype);
  readonly getConstructionLines = this.followWorktypes(
    'construction',
    this.services.construction.getReportWorktype,
  );
  readonly getDisinfectingLines = this.followWorktypes(
    'disinfecting',
    this.services.disinfecting.getBidWorktype,
  );
  readonly getMaidLines = this.followWorktypes('maid', this.services.maid.getReportWorktype);
  readonly getTileLines = this.followWorktypes('tile', this.services.tile.getReportWorktype);

  readonly getLayouts = this.lists.follow(this.services.moving.getLayouts, {
    tables: [tableOf(this.services.moving.getLayouts.call({ report_id: '', user_id: '' }).url)],
    // A change passes through both functions: the inner one takes saved prices, the outer one
    // changes to the layouts themselves, such as a new name or order.
    apply: (layouts, change) =>
      areasWithChange(
        rowsWithChange(rowsOf(layouts), change, 'updateLayouts', 'layouts'),
        change,
        areasOf(moduleLookupConst.moving),
      ),
  });

  readonly getWindowCleaning = this.followRows(
    this.services.construction.getWindowCleaningData,
    'updateWindowCleaningData',
    'data',
  );
  readonly getCleaningFloors = this.followRows(
    this.services.construction.getWindowCleaningFloorData,
    'updateCleaningFloorPanes',
    'floors',
  );

  /** The rows have no ids, but names. */
  readonly getUpholstery = this.lists.follow(this.services.carpet.getUpholsteryByResidential, {
    tables: [
      tableOf(
        this.services.carpet.getUpholsteryByResidential.call({ reportid: '', isResidential: false }).url,
      ),
    ],
    // A save for another report leaves the rows alone. The rows are a record and not an array, so
    // they are merged by name under the keys they have.
    apply: (rows, { fields }, { reportid }) =>
      sameText(fields['reportid'] as string, reportid)
        ? upholsteryWithChange(rows, rowsOf(fields['upholstry'] as UpholsteryLine[]))
        : rows,
  });

  /**
   * Both maps are keyed by trade and have no entry for janitorial, so getWordings and getProposals
   * must not be called with that trade.
   */
  private readonly wordings = new Map<TradeKey, ReadAction<Fields, Wording[]>>();
  private readonly rows = new Map<TradeKey, ReadAction<Fields, Proposal[]>>();

  constructor() {
    // Field initializers have run by now, so the services and both maps exist.
    for (const key of Object.keys(this.services) as WorksheetKey[]) {
      const { getWording } = this.services[key];
      this.wordings.set(key, this.followWordings(withMembers<Wording[]>(getWording)));
      this.rows.set(key, this.followProposals(moduleLookupConst[key]));
    }
  }

  async getWordings(trade: TradeModule, bidId: string): Promise<Wording[]> {
    // Trades name the bid differently in their requests, so the member's name comes from the
    // trade's record.
    return rowsOf(await this.wordings.get(trade.key)!({ [trade.record.proposalBidField]: bidId }));
  }

  /**
   * `row` is the body of the read. It has to hold the trade's `proposalBidField`, since saves are
   * matched to the bid by it.
   */
  async getProposals(trade: TradeModule, row: Fields): Promise<Proposal[]> {
    return rowsOf(await this.rows.get(trade.key)!(row));
  }

  /** For a list that one action saves whole, or a single row of it. */
  followRows<A extends object, T extends SavedRow>(
    read: ReadAction<A, T[]>,
    action = 'updateWorktype',
    member = 'worktype',
  ): ReadAction<A, T[]> {
    // The request is built here just for its URL, from which the table is taken; the empty body
    // plays no part in that.
    return this.lists.follow(read, {
      tables: [tableOf((read as unknown as ReadAction<Fields, T[]>).call({}).url)],
      // With the defaults this reads the rows in `worktype` of an `updateWorktype` save. They are
      // matched by id, and a saved row that isn't in the list adds nothing.
      apply: (rows, change) => rowsWithChange(rowsOf(rows), change, action, member),
    });
  }

  /** The names of worktypes are set on the options screens. */
  private followWorktypes<A extends object>(key: WorksheetKey, read: ReadAction<A, WorktypeLine[]>) {
    const { bidDB, worktypes } = moduleLookupConst[key];
    const url = tableOf((read as unknown as ReadAction<Fields, unknown>).call({}).url);
    return this.lists.follow(read, {
      tables: [...new Set([url, `${api}/${bidDB}/${worktypes?.bidWorktypeTable}`])],
      // rowsWithChange leaves out the description that a price save carries, so a name set
      // elsewhere is not overwritten by an older one.
      apply: (rows, change) =>
        worktypesWithChange(rowsWithChange(rowsOf(rows), change, 'updateWorktype', 'worktype'), change),
    });
  }

  private followWordings(read: ReadAction<Fields, Wording[]>) {
    return this.lists.follow(read, {
      tables: [tableOf(read.call({}).url)],
      apply: (rows, change) => wordingsWithChange(rowsOf(rows), change),
    });
  }

  private followProposals({ bidDB: db, bidProposalTable: table, record }: TradeModule) {
    // Database and table are fixed for the trade here, which is why the trades can't share one
    // read.
    const read = withMembers<Proposal[]>(this.proposals.getProposalForReport, { db, table });
    return this.lists.follow(read, {
      tables: [tableOf(read.call({}).url)],
      // `asked` tells which bid was read: a save for another bid changes nothing, and one for this
      // bid goes into the first row, or makes it if the list is empty.
      apply: (rows, change, asked) =>
        proposalsWithChange(rowsOf(rows), change, asked, record.proposalBidField),
    });
  }
}
