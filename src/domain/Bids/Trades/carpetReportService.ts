/*
 * Gives the carpet worksheet its requests: the worktype lines of a report, their adjustments and
 * ranges, the square feet of an area, and the upholstery lines. Reads are typed by question and
 * reply, and the writes that change rows lean on a matching read to learn what the server holds.
 * The wording table and the bid's own fields go to the base class in the constructor.
 */
import { Injectable } from '@angular/core';
import { commonBidFields } from '../Records/bid';
import type { SqftRows } from '../Records/bidArea';
import type { ActiveWorktype, BuildingType } from '../Records/bidRows';
import type { BidWorktype } from '../Records/bidWork';
import type { UpholsteryLine, WorktypeLine } from '../Records/priceRows';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { WorksheetService, type OfReport, type PriceAdjustmentRows } from './worksheetService';

@Injectable({ providedIn: 'root' })
export class CarpetReportService extends WorksheetService {
  constructor() {
    super('Carpet/Report', commonBidFields, '/carpet/CP_User_WorkTypeWording');
  }

  readonly getReportWorktype = this.read<{ userId: string; reportId: string }, WorktypeLine[]>(
    '/carpet/CP_Report_Worktype/getReportWorktype',
  );
  readonly getActiveWorktypes = this.read<OfReport, ActiveWorktype[]>(
    '/carpet/CP_Report_Worktype/getActiveWorktype_desc_frequency',
  );
  /**
   * The callback turns a row into the question for getReportWorktype, so its members must match
   * that read's. A row's report_id may be a number, while the read is asked with a text, hence
   * String().
   */
  readonly updateWorktype = this.writeRows(
    '/carpet/CP_Report_Worktype/updateWorktype',
    'worktype',
    this.getReportWorktype,
    ({ report_id }) => ({ userId: this.user.userId, reportId: String(report_id) }),
  );
  readonly getPriceAdjustments = this.read<{ worktypeId: string }, PriceAdjustmentRows>(
    '/carpet/CP_Worktype/getPriceAdjustments',
  );
  readonly getPriceRangesByWorktype = this.read<Fields, unknown>(
    '/carpet/CP_User_PriceRange/getPriceRanges_byWorktype',
  );
  readonly getBuildingType = this.read<{ buildingType: string }, BuildingType>(
    '/carpet/CP_BuildingType/getBuildingTypeInfo',
  );
  readonly getCarpetedSqft = this.read<OfReport & { report_area_id: string }, SqftRows>(
    '/carpet/CP_Report_Area_Room/getTotalCarpetedSqft_forArea',
  );
  readonly getWorktypesWithFrequenciesForArea = this.read<{ report_area_id: string }, BidWorktype[]>(
    '/carpet/CP_Report_Worktype_Area/getWorktypesWithFrequecies_byAreaId',
  );
  readonly getPricingByUserRes = this.read<Fields, unknown>(
    '/carpet/CP_User_Pricing/getPricing_byUser_isResidential',
  );
  /** The lines are the values of an object. */
  readonly getUpholsteryByResidential = this.read<
    { reportid: string; isResidential: boolean },
    Record<string, UpholsteryLine>
  >('/carpet/CP_Upholstry/getUpholstry_byReport_isResidential');
  /** The rows have no ids, but names. */
  readonly updateUpholstery = this.writeWhole<
    { reportid: string; upholstry: readonly UpholsteryLine[]; fromAngular: true },
    { isResidential: boolean }
  >(
    '/carpet/CP_Upholstry/saveByReportId',
    ['reportid', 'upholstry.name'],
    async ({ reportid = '', upholstry }, options, rest) => {
      // Earlier versions have queued all rows.
      if (!rest) return { upholstry };
      // The body names the report but not whether its lines are the residential ones. That answer
      // comes from what the caller gave as `asked`, so a save without it can't find its stored
      // lines. The live reply is keyed like an object, and rowsOf makes it the list that the body
      // needs.
      const { isResidential } = rest.asked!;
      const stored = await this.getUpholsteryByResidential.liveOnly({ reportid, isResidential }, options);
      return { upholstry: rowsOf(stored) };
    },
  );
}
