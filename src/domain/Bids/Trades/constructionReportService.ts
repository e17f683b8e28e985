/*
 * Gives the construction worksheet its requests, among them those for window cleaning, which is
 * stored in two levels. A report has a block with the totals, and the block has floors with their
 * panes. For a new one the block is added first, its id goes into the floors, and these are read
 * back by that id as window_cleaning_id.
 */
import { Injectable } from '@angular/core';
import { constructionBidFields } from '../Records/bid';
import type { ActiveWorktype } from '../Records/bidRows';
import type { WindowCleaningBlock, WindowCleaningFloor, WorktypeLine } from '../Records/priceRows';
import type { Fields, Numeric } from '../Records/wire';
import { firstRow } from '../replies';
import { WorksheetService, type OfReport } from './worksheetService';

interface WindowCleaningFloors {
  floors: readonly WindowCleaningFloor[];
}

/**
 * Shared by two methods below: one changes floors that have ids, the other sends floors that have
 * none yet.
 */
const updateFloors = '/Construction/Window_Cleaning_Floor/updateCleaningFloorPanes';

@Injectable({ providedIn: 'root' })
export class ConstructionReportService extends WorksheetService {
  constructor() {
    super('Construction/Report', constructionBidFields, '/Construction/User_WorkTypeWording');
  }

  readonly getReportWorktype = this.read<{ userAccessId: string; reportId: string }, WorktypeLine[]>(
    '/Construction/Report_Worktype/getReportWorktype',
  );
  readonly getActiveWorktypes = this.read<OfReport, ActiveWorktype[]>(
    '/Construction/Report_Worktype/getActiveWorktype_desc',
  );
  /**
   * The question is built with userAccessId, where the carpet trade's has userId, so the two
   * callbacks can't be swapped.
   */
  readonly updateWorktype = this.writeRows(
    '/Construction/Report_Worktype/updateWorktype',
    'worktype',
    this.getReportWorktype,
    ({ report_id }) => ({ userAccessId: this.user.userAccessId, reportId: String(report_id) }),
  );
  readonly getPriceAdjustmentsByWorktype = this.read<{ worktypeId: string }, Numeric>(
    '/Construction/Worktype/getPriceAdjustments_byWorktypeId',
  );
  readonly getPriceRangesByWorktype = this.read<Fields, unknown>(
    '/Construction/User_PriceRange/getPriceRanges_byWorktype',
  );

  /** Gives the id of the new block, which its floors need. */
  readonly addWindowCleaningData = this.live<OfReport, Numeric>(
    '/Construction/Window_Cleaning/addWindowCleaningData',
  );
  readonly getWindowCleaningData = this.read<OfReport, WindowCleaningBlock[]>(
    '/Construction/Window_Cleaning/getWindowCleaningData',
  );
  /** Its totals are of all floors, and go with every change. */
  readonly updateWindowCleaningData = this.writeWhole<{ data: WindowCleaningBlock }, OfReport>(
    '/Construction/Window_Cleaning/updateWindowCleaningData',
    ['data.id'],
    async ({ data }, options, rest) => {
      // Earlier versions have queued the whole record.
      if (!rest) return { data };
      // The read gives a list and the body holds a single block, so the first row is taken. The
      // report to ask for is in `asked`, since the body is known by its block's id.
      return { data: firstRow(await this.getWindowCleaningData.liveOnly(rest.asked!, options)) };
    },
  );
  readonly getWindowCleaningFloorData = this.read<{ window_cleaning_id: string }, WindowCleaningFloor[]>(
    '/Construction/Window_Cleaning_Floor/getWindowCleaningFloorData',
  );
  /**
   * Told apart by the ids of the floors, so floors without an id belong in addCleaningFloors.
   */
  readonly updateCleaningFloorPanes = this.write<WindowCleaningFloors>(updateFloors, ['floors.id']);
  /** The same for new floors, whose ids are read right after it. */
  readonly addCleaningFloors = this.live<WindowCleaningFloors>(updateFloors);
}
