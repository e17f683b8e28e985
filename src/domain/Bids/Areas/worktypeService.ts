/*
 * Reads and writes the worktypes of a bid's building and areas, and the tasks within them. One set
 * of actions serves several trades, because `db` and mostly `table` are members of the arguments
 * that fill the placeholders in the path. Callers of the plain actions supply these themselves.
 * The two methods at the end take a `TradeModule` instead and derive the table, the ids or the
 * service from it.
 */
import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { adds } from '@/common/Requests/subject';
import type { WorktypeView } from '@/wiring/tradeColumns/worktypeColumns';
import { worktypesOf, type TradeModule } from '@/wiring/tradeTable';
import { DisinfectReportService } from '../Trades/disinfectReportService';
import type { BidWorktype, BidWorktypeTask } from '../Records/bidWork';
import type { Fields, InTable } from '../Records/wire';
import { AreaActions } from './areaActions';

/** The worktypes of a bid's building and of its areas. */
@Injectable({ providedIn: 'root' })
export class WorktypeService extends AreaActions {
  private readonly disinfect = inject(DisinfectReportService);

  readonly getWorktypesByBuilding = this.read<InTable<{ report_id: string }>, BidWorktype[]>(
    '/:db/:table/getWorktypes_byBuilding',
  );
  readonly getWorktypesByBuildingCommRes = this.read<InTable<{ report_id: string }>, BidWorktype[]>(
    '/:db/:table/getWorktypes_byBuilding_Res_Comm_Specific',
  );
  readonly getWorktypesByAreaId = this.read<InTable, BidWorktype[]>('/:db/:table/getWorktypes_byAreaId');
  /**
   * The table is fixed in the path here, so the arguments carry only `db` and the area's id.
   */
  readonly getWorktypesByAreaIdSurface = this.read<{ db: string; report_area_id: string }, BidWorktype[]>(
    '/:db/Report_Worktype_Area/getWorktypes_byAreaId_surface',
  );
  readonly getUnusedWorktypesForArea = this.read<InTable, BidWorktype[]>(
    '/:db/:table/getUnusedActiveWorktypes',
  );
  readonly getUnusedWorktypesForBuilding = this.read<InTable, BidWorktype[]>(
    '/:db/:table/getUnusedActiveWorktypes_byBuilding',
  );
  /** Adds a worktype to an area. */
  readonly insertWorktype = this.write<InTable>('/:db/:table/insertWorktype', adds);
  /**
   * Takes many worktypes in one request, each with a frequency of its own or none.
   */
  readonly addWorktypesToBuilding = this.write<{
    db: string;
    userAccessId: string;
    reportId: string;
    worktypes: readonly { id: string; frequency_id?: string }[];
  }>('/:db/Report_Building_Worktype/addWorktypesToBuilding', adds);
  readonly deleteWorktypeForBuilding = this.write<InTable>('/:db/:table/deleteWorktype', [
    'id',
    'worktype_id',
  ]);
  readonly getWorktypeTasks = this.read<InTable, BidWorktypeTask[]>('/:db/:table/getWorktypeTasks');
  readonly getWorktypeTasksForBuilding = this.read<InTable, BidWorktypeTask[]>(
    '/:db/Report_Building_Worktype_Task/getWorktypeTasks',
  );
  readonly getUnusedWorktypeTasks = this.read<InTable, BidWorktypeTask[]>(
    '/:db/:table/getUnusedWorktypeTasks',
  );
  readonly setDescriptionById = this.write<{ db: string; id: string; description: string }>(
    '/:db/Report_Worktype/setDescriptionById',
    ['id'],
  );

  /** The worktype of an area must bring `areaId`, `taskIds` and `customTaskIds`: the server leaves those tasks out. */
  getUnusedWorktypeTasksByModule(
    trade: TradeModule,
    userAccessId: string,
    worktype: Fields,
    view: WorktypeView,
  ): Promise<BidWorktypeTask[]> {
    // The same trade can keep its unused tasks in another table, under other ids, for each view.
    const { taskTable, unusedTasksBy } = worktypesOf(trade)[view];
    // `unusedTasksBy` maps a member of the request to the field of the worktype that holds its
    // value: an entry `a: 'b'` and a worktype whose `b` is 4 give `a: 4`. A field that the
    // worktype lacks becomes undefined without an error.
    const ids = Object.entries(unusedTasksBy).map(([member, field]) => [member, worktype[field]] as const);
    // The ids are spread first, so that none of them can replace `db`, `table` or `userAccessId`.
    return this.getUnusedWorktypeTasks({
      ...Object.fromEntries(ids),
      db: trade.bidDB,
      table: taskTable,
      userAccessId,
    });
  }

  setWorktypeDescription(
    { key, bidDB: db }: TradeModule,
    id: string,
    description: string,
  ): Promise<SaveResult> {
    // Disinfecting has an action of its own, which takes the same id as `bidWorktypeId`. The other
    // trades write to `Report_Worktype`.
    return key === 'disinfecting'
      ? this.disinfect.setDescription({ db, description, bidWorktypeId: id })
      : this.setDescriptionById({ db, id, description });
  }
}
