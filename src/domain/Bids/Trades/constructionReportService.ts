import { Injectable } from '@angular/core';
import { constructionBidFields } from '../Records/bid';
import type { ActiveWorktype } from '../Records/bidRows';
import type { WindowCleaningBlock, WindowCleaningFloor, WorktypeLine } from '../Records/priceRows';
import type { Fields, Numeric } from '../Records/wire';
import { WorksheetService, type OfReport, type WorktypeLines } from './worksheetService';

interface WindowCleaningFloors {
  floors: readonly WindowCleaningFloor[];
}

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
  readonly updateWorktype = this.write<WorktypeLines>('/Construction/Report_Worktype/updateWorktype', [
    'worktype.id',
  ]);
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
  readonly updateWindowCleaningData = this.write<{ data: WindowCleaningBlock }>(
    '/Construction/Window_Cleaning/updateWindowCleaningData',
    ['data.id'],
  );
  readonly getWindowCleaningFloorData = this.read<{ window_cleaning_id: string }, WindowCleaningFloor[]>(
    '/Construction/Window_Cleaning_Floor/getWindowCleaningFloorData',
  );
  readonly updateCleaningFloorPanes = this.write<WindowCleaningFloors>(updateFloors, ['floors.id']);
  /** The same for new floors, whose ids are read right after it. */
  readonly addCleaningFloors = this.live<WindowCleaningFloors>(updateFloors);
}
