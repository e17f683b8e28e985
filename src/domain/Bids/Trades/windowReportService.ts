import { Injectable } from '@angular/core';
import { adds, anyRecord } from '@/common/Requests/subject';
import { windowBidFields, type Bid } from '../Records/bid';
import type { BidWorktype, BidWorktypeTask } from '../Records/bidWork';
import type { GutterLine, ProposalFloor, WindowPrice } from '../Records/priceRows';
import type { PaneCountField, PaneLine, WindowFloor } from '../Records/windowRows';
import type { Fields, Numeric } from '../Records/wire';
import { WorksheetService, type OfReport } from './worksheetService';

@Injectable({ providedIn: 'root' })
export class WindowReportService extends WorksheetService {
  constructor() {
    super('Window/Report', windowBidFields, '/Window/User_WorkTypeWording');
  }

  readonly getReportById = this.read<{ id: string }, Bid[]>('getReportById');

  // Floors and their panes
  readonly getFloors = this.read<{ reportId: string }, WindowFloor[]>('/Window/Report_Floor/getFloors');
  readonly updateFloors = this.write<OfReport & { floors: readonly WindowFloor[] }>(
    '/Window/Report_Floor/updateFloors',
    ['report_id', 'floors.id'],
  );
  readonly getFloorServiceTypesForBid = this.read<{ reportId: string }, PaneLine[]>(
    '/Window/Report_Floor_Servicetype/getFloorServiceTypesForBid',
  );
  readonly getAllwithWindowType = this.read<{ rf_id: string }, PaneLine[]>(
    '/Window/Report_Floor_Servicetype/getAllwithWindowType',
  );
  readonly savePaneCount = this.write<{ paneInfo: Partial<PaneLine> }>(
    '/Window/Report_Floor_Servicetype/savePaneCount',
    ['paneInfo.id'],
  );
  readonly saveCount = this.write<{ id: string; field: PaneCountField; value: Numeric }>(
    '/Window/Report_Floor_Servicetype/saveCount',
    ['id', 'field'],
  );
  readonly delete = this.write<{ id: string }>('/Window/Report_Floor_Servicetype/delete', ['id']);
  /** Live-only: sent later, it could take the lines that were counted since. */
  readonly deleteByReportFloorIds = this.live<{
    table: 'Report_Floor_Servicetype';
    rf_ids: readonly string[];
  }>('/Window/Report_Floor_Servicetype/deleteByReportFloorIds');

  // Worktypes
  readonly getWorktype = this.read<OfReport, BidWorktype[]>('/Window/Report_Worktype/getWorktype');
  readonly getWorktypeTasks = this.read<{ reportId: string; reportWorktypeId: string }, BidWorktypeTask[]>(
    '/Window/Report_Worktype_Task/getWorktypeTasks',
  );
  readonly getUnusedWorktypes = this.read<OfReport & { isComm: '1'; userAccess_id: string }, BidWorktype[]>(
    '/Window/Report_Worktype/getUnusedWorktypes',
  );
  readonly insertWorktype = this.write<OfReport & { userAccess_id: string; worktype_id: string }>(
    '/Window/Report_Worktype/insertWorktype',
    adds,
  );
  readonly getCleaningType = this.read<Fields, unknown>('/Window/Report_Cleaningtype/getCleaningType');

  // Price
  readonly getProposalFloors = this.read<{ bidId: string }, ProposalFloor[]>(
    '/Window/Report_Proposal_Floor/getProposalFloors',
  );
  readonly updateProposalFloors = this.writeLatest<OfReport & { floors: readonly ProposalFloor[] }>(
    '/Window/Report_Proposal_Floor/updateProposalFloors',
    ['report_id', 'floors.id'],
  );
  readonly getGutterInfo = this.read<{ reportId: string }, GutterLine[]>(
    '/Window/Report_Proposal_Gutter/getGutterInfo',
  );
  readonly updateGutterInfo = this.writeLatest<OfReport & { gutters: readonly GutterLine[] }>(
    '/Window/Report_Proposal_Gutter/updateGutterInfo',
    ['report_id', 'gutters.id'],
  );
  /** Gives the row's id, which the gutters and proposal floors then carry. One that is only queued gives none. */
  readonly updateProposalForPrice = this.writeLatest<
    OfReport & { data: WindowPrice; userAccess_id: string },
    { id?: string } | undefined
  >('/Window/Report_Proposal/updateProposalForPrice', [
    'report_id',
    'userAccess_id',
    'data.id',
    'data.report_id',
    'data.userAccess_id',
  ]);
  readonly updateWage = this.write<Fields>('/Window/Report_Proposal/updateWage', anyRecord);
  readonly getGutterPricing = this.read<{ userAccess_id: string }, unknown>(
    '/Window/User_Pricing_Gutter/getPricing_byUser',
  );
  readonly getPriceAdjustmentForWorktype = this.read<
    { reportId: string },
    { priceAdjustmentCommercial: Numeric; priceAdjustmentResidential: Numeric }[]
  >('/Window/Report_Worktype/getPriceAdjustmentForWorktype');
}
