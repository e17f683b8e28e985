import { Injectable } from '@angular/core';
import { maidBidFields } from '../Records/bid';
import type { ActiveWorktype } from '../Records/bidRows';
import type { WorktypeLine } from '../Records/priceRows';
import {
  WorksheetService,
  type OfReport,
  type PriceAdjustmentRows,
  type WorktypeLines,
} from './worksheetService';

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
  readonly updateWorktype = this.write<WorktypeLines>('/Maid/Report_Worktype/updateWorktype', [
    'worktype.id',
  ]);
  readonly getPriceAdjustmentsByWorktype = this.read<{ worktypeId: string }, PriceAdjustmentRows>(
    '/Maid/Worktype/getPriceAdjustment',
  );
}
