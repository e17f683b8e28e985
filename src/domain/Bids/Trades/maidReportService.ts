/*
 * Gives the maid worksheet its requests for worktype lines and price adjustments. The constructor
 * hands the trade's table, bid fields and wording table to the base class, and saved lines are
 * matched with those that getReportWorktype reads.
 */
import { Injectable } from '@angular/core';
import { maidBidFields } from '../Records/bid';
import type { ActiveWorktype } from '../Records/bidRows';
import type { WorktypeLine } from '../Records/priceRows';
import { WorksheetService, type OfReport, type PriceAdjustmentRows } from './worksheetService';

export const maidFlags = ['panes', 'pets', 'stove', 'fridge'];

@Injectable({ providedIn: 'root' })
export class MaidReportService extends WorksheetService {
  constructor() {
    super('Maid/Report', maidBidFields, '/Maid/User_WorkTypeWording');
  }

  /** `userId` is the bid's `userAccessId` here. */
  readonly getReportWorktype = this.read<{ userId: string; reportId: string }, WorktypeLine[]>(
    '/Maid/Report_Worktype/getReportWorktype',
  );
  readonly getActiveWorktypes = this.read<OfReport, ActiveWorktype[]>(
    '/Maid/Report_Worktype/getActiveWorktype_desc',
  );
  /**
   * The carpet and moving trades put user.userId in the same place, so their callbacks would ask
   * for the wrong user here.
   */
  readonly updateWorktype = this.writeRows(
    '/Maid/Report_Worktype/updateWorktype',
    'worktype',
    this.getReportWorktype,
    ({ report_id }) => ({ userId: this.user.userAccessId, reportId: String(report_id) }),
    maidFlags,
  );
  readonly getPriceAdjustmentsByWorktype = this.read<{ worktypeId: string }, PriceAdjustmentRows>(
    '/Maid/Worktype/getPriceAdjustment',
  );
}
