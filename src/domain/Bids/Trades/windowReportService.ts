/*
 * Adds the panes, worktypes and further pricing of window bids to the price saves that it
 * inherits. A change of a pane line is sent whole: `savePaneCount` reads the floors and lines
 * live, with the inherited reads, and completes the line from them. Single counts and deletions
 * send just their own fields.
 */
import { Injectable } from '@angular/core';
import { adds, anyRecord } from '@/common/Requests/subject';
import { sameText } from '@/common/Utils/sameText';
import { windowBidFields } from '../Records/bid';
import type { BidWorktype, BidWorktypeTask } from '../Records/bidWork';
import type { PaneCountField, PaneLine } from '../Records/windowRows';
import type { Fields, Numeric } from '../Records/wire';
import { rowsOf, storedRow } from '../replies';
import { WindowPriceActions } from './windowPriceActions';
import type { OfReport } from './worksheetService';

@Injectable({ providedIn: 'root' })
export class WindowReportService extends WindowPriceActions {
  constructor() {
    super('Window/Report', windowBidFields, '/Window/User_WorkTypeWording');
  }

  // Panes
  readonly getAllwithWindowType = this.read<{ rf_id: string }, PaneLine[]>(
    '/Window/Report_Floor_Servicetype/getAllwithWindowType',
  );
  /** Adds the line when it has no id. */
  readonly savePaneCount = this.writeWhole<{ paneInfo: Partial<PaneLine> }, { reportId: string }>(
    '/Window/Report_Floor_Servicetype/savePaneCount',
    ['paneInfo.id'],
    async ({ paneInfo = {} }, options, rest) => {
      // Earlier versions have queued whole lines.
      if (!paneInfo.id || !rest) return {};
      const [floors, lines] = await Promise.all([
        this.getFloors.liveOnly(rest.asked!, options),
        this.getFloorServiceTypesForBid.liveOnly(rest.asked!, options),
      ]);
      // A line that is no longer stored must not be made again by its change: the save is then
      // refused, and nothing is sent.
      const line = storedRow(lines, paneInfo, ['id']);
      // The floor's name has to fit the floor where the line ends up. A move from '1' to '2' looks
      // up '2'; a change of the panes alone keeps the stored '1'.
      const floorId = paneInfo.report_floor_id ?? line.report_floor_id;
      const floor = rowsOf(floors).find(({ id }) => sameText(id, floorId));
      // The empty type comes first, so that a type on the stored line replaces it. The floor's
      // name comes after the line, and replaces any that the line has.
      return { paneInfo: { type: '', ...line, floor: floor?.floorName } };
    },
  );
  /**
   * The field is part of the subject, so saves of two different counts of one line are told apart.
   */
  readonly saveCount = this.write<{ id: string; field: PaneCountField; value: Numeric }>(
    '/Window/Report_Floor_Servicetype/saveCount',
    ['id', 'field'],
  );
  /**
   * `paneActions` in the price actions spells out this path and those of the two saves above. A
   * path that changes here has to change there too, or a price no longer comes after the panes.
   */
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
  /**
   * The new worktype has no id yet that could name it, hence `adds` in the place of a list of
   * fields.
   */
  readonly insertWorktype = this.write<OfReport & { userAccess_id: string; worktype_id: string }>(
    '/Window/Report_Worktype/insertWorktype',
    adds,
  );
  readonly getCleaningType = this.read<Fields, unknown>('/Window/Report_Cleaningtype/getCleaningType');

  // Price
  readonly updateWage = this.write<Fields>('/Window/Report_Proposal/updateWage', anyRecord);
  readonly getGutterPricing = this.read<{ userAccess_id: string }, unknown>(
    '/Window/User_Pricing_Gutter/getPricing_byUser',
  );
  readonly getPriceAdjustmentForWorktype = this.read<
    { reportId: string },
    { priceAdjustmentCommercial: Numeric; priceAdjustmentResidential: Numeric }[]
  >('/Window/Report_Worktype/getPriceAdjustmentForWorktype');
}
