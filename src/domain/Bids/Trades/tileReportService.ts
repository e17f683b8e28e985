/*
 * Binds the server actions of tile bids to their paths, on top of the wording actions and the row
 * saves that the worksheet base gives. The reads pass their argument on as it is typed, so a
 * caller has to use the name that the action wants for the bid, `reportId` or `report_id`.
 */
import { Injectable } from '@angular/core';
import { commonBidFields } from '../Records/bid';
import type { SqftRows } from '../Records/bidArea';
import type { ActiveWorktype, BuildingType } from '../Records/bidRows';
import type { BidWorktype } from '../Records/bidWork';
import type { WorktypeLine } from '../Records/priceRows';
import type { Fields, Numeric, TradeTable } from '../Records/wire';
import { WorksheetService, type OfReport, type PriceAdjustmentRows } from './worksheetService';

@Injectable({ providedIn: 'root' })
export class TileReportService extends WorksheetService {
  constructor() {
    super('Tile/Report', commonBidFields, '/tile/HW_User_WorkTypeWording');
  }

  readonly getReportWorktype = this.read<{ reportId: string }, WorktypeLine[]>(
    '/tile/HW_Report_Worktype/getReportWorktype',
  );
  readonly getActiveWorktypes = this.read<OfReport, ActiveWorktype[]>(
    '/tile/HW_Report_Worktype/getActiveWorktype_desc_frequency',
  );
  /**
   * Reads the lines again through `getReportWorktype` before it sends them, so that field has to
   * be initialised above this one. A save that doesn't carry what was asked takes the bid from its
   * first changed row: a `report_id` of 12 becomes `{ reportId: '12' }`.
   */
  readonly updateWorktype = this.writeRows(
    '/tile/HW_Report_Worktype/updateWorktype',
    'worktype',
    this.getReportWorktype,
    ({ report_id }) => ({ reportId: String(report_id) }),
  );
  readonly getPriceAdjustmentsByWorktype = this.read<{ worktypeId: string }, PriceAdjustmentRows>(
    '/tile/HW_Worktype/getPriceAdjustment',
  );
  readonly getBuildingType = this.read<{ buildingType: string }, BuildingType>(
    '/tile/HW_BuildingType/getBuildingTypeInfo',
  );
  /**
   * `TradeBids` passes the database and table along with the bid, and takes an answer of 1 as
   * residential.
   */
  readonly getIsResidential = this.read<OfReport & Partial<TradeTable>, Numeric>(
    '/tile/HW_Report/getIsResidential',
  );
  readonly getWorktypesWithFrequencies = this.read<Fields, unknown>(
    '/tile/HW_Report_Building_Worktype/getWorktypesWithFrequencies_byBuilding_Res_Comm_Specific',
  );
  readonly getWorktypesWithFrequenciesForArea = this.read<{ report_area_id: string }, BidWorktype[]>(
    '/tile/HW_Report_Worktype_Area/getWorktypesWithFrequecies_byAreaId',
  );
  readonly getWaxableSqft = this.read<OfReport & { report_area_id: string }, SqftRows>(
    '/tile/HW_Report_Area_Room/getTotalWaxableSqft_forArea',
  );
}
