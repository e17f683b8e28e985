/*
 * Gives the moving worksheet its requests, which are built around layouts instead of worktypes. A
 * building type leads to its percentage and its possible layouts, and a layout is then added to
 * the report. The report's layouts are read and saved as lines, while their tasks and square feet
 * are asked for one layout at a time.
 */
import { Injectable } from '@angular/core';
import { adds } from '@/common/Requests/subject';
import { movingBidFields } from '../Records/bid';
import type { SqftRows } from '../Records/bidArea';
import type { BuildingType } from '../Records/bidRows';
import type { LayoutTask } from '../Records/bidWork';
import type { LayoutLine } from '../Records/priceRows';
import type { Numeric } from '../Records/wire';
import { WorksheetService, type OfReport } from './worksheetService';

export const layoutFlags = ['stove', 'fridge', 'panes'];

@Injectable({ providedIn: 'root' })
export class MovingReportService extends WorksheetService {
  constructor() {
    super('Moving/Report', movingBidFields, '/Moving/User_WorkTypeWording');
  }

  readonly getMovingBuildingTypes = this.read<void, BuildingType[]>(
    '/Moving/BuildingType/getMovingBuildingTypes',
  );
  /** Gives its name. */
  readonly getBuildingTypeById = this.read<{ id: string }, string>(
    '/Moving/BuildingType/getBuildingTypeById',
  );
  readonly getBuildingPercent = this.read<{ buildingTypeId: string }, { percent: Numeric }[]>(
    '/Moving/BuildingType_Data/getBuildingPercent',
  );
  readonly getBuildingLayouts = this.read<{ buildingId: string }, { id: string; description: string }[]>(
    '/Moving/Building_Layout/getBuildingLayouts_byBuildingId',
  );

  readonly getLayouts = this.read<OfReport & { user_id: string }, LayoutLine[]>(
    '/Moving/Report_Layout/getLayouts',
  );
  /**
   * The callback must give the same members as getLayouts asks for, which are spelt user_id and
   * report_id here, unlike userId and reportId in the worktype reads of other trades.
   */
  readonly updateLayouts = this.writeRows(
    '/Moving/Report_Layout/updateLayouts',
    'layouts',
    this.getLayouts,
    ({ report_id }) => ({ user_id: this.user.userId, report_id: String(report_id) }),
    layoutFlags,
  );
  /**
   * Marked with `adds`, as it makes a new line in the report, while deleteLayout is known by the
   * layout it removes.
   */
  readonly addLayoutToReport = this.write<OfReport & { layout_id: string; userId: string }>(
    '/Moving/Report_Layout/addLayoutToReport',
    adds,
  );
  readonly deleteLayout = this.write<{ layout_id: string }>('/Moving/Report_Layout/deleteLayout', [
    'layout_id',
  ]);
  readonly getTasks = this.read<{ reportLayoutId: string }, LayoutTask[]>(
    '/Moving/Report_Layout_Task/getTasks',
  );
  readonly getUnusedTasks = this.read<{ reportLayoutId: string }, LayoutTask[]>(
    '/Moving/Report_Layout_Task/getUnusedTasks',
  );
  readonly getTotalSqFt = this.read<OfReport & { report_layout_id: string }, SqftRows>(
    '/Moving/Report_Layout_Room/getTotalSqft_forLayout',
  );
}
