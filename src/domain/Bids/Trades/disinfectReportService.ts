/*
 * Gives the disinfecting worksheet its requests, from creating, copying and deleting a bid to its
 * worktypes, prices and tasks. Unlike the other worksheets here, it is typed to be asked by bidId.
 * An action without a leading slash belongs to the bid's own table, and one with a slash names
 * another table in full.
 */
import { Injectable } from '@angular/core';
import { adds } from '@/common/Requests/subject';
import { disinfectBidFields } from '../Records/bid';
import type { ActiveWorktype, BuildingType } from '../Records/bidRows';
import type { CopySource } from '../Records/newBidRows';
import type { WorktypeLine } from '../Records/priceRows';
import type { Fields, Numeric } from '../Records/wire';
import { WorksheetService } from './worksheetService';

@Injectable({ providedIn: 'root' })
export class DisinfectReportService extends WorksheetService<{ bidId: string }> {
  constructor() {
    super('Janitorial/DisinfectBid', disinfectBidFields, '/Janitorial/DisinfectBidWorktypeWording');
  }

  readonly getConfirmedCase = this.read<{ id: string }, Numeric>('getConfirmedCase');
  readonly createBid = this.live<Fields>('createBid');
  readonly getBidsForCopy = this.read<{ userAccessId: string; customerId: null }, CopySource[]>(
    'getBidsForCopy',
  );
  /** Gives the id of the new bid. */
  readonly createCopy = this.live<{ originalBidId: string; newBidName: string }, string>('createCopy');
  readonly deleteBid = this.write<{ bidId: string }>('deleteBid', ['bidId']);

  readonly getBuildingType = this.read<{ buildingtypeid: string }, BuildingType[]>(
    '/Janitorial/BuildingType/getBuildingType',
  );
  readonly getPricingByUser = this.read<{ userAccessId: string; isResidential: Numeric | boolean }, Fields[]>(
    '/Janitorial/DisinfectPricePrefs/getPricingByUser',
  );

  readonly getBidWorktype = this.read<
    { userAccessId: string; bidId: string; residential: Numeric | boolean },
    WorktypeLine[]
  >('/Janitorial/DisinfectBidWorktype/getBidWorktype');
  readonly getActiveWorktypes = this.read<{ bidId: string }, ActiveWorktype[]>(
    '/Janitorial/DisinfectBidWorktype/getActiveWorktype_desc',
  );
  /**
   * The default takes report_id as the bid's id when a row has no bidId member. It applies to
   * undefined alone, so a row with a null bidId would ask for the bid "null".
   */
  readonly updateWorktype = this.writeRows(
    '/Janitorial/DisinfectBidWorktype/updateWorktype',
    'worktype',
    this.getBidWorktype,
    ({ report_id, bidId = report_id }) => ({
      userAccessId: this.user.userAccessId,
      bidId: String(bidId),
      residential: '' as Numeric | boolean,
    }),
  );
  /**
   * Known by bidWorktypeId alone: the text and the database may differ between two saves for the
   * same row.
   */
  readonly setDescription = this.write<{ db: string; description: string; bidWorktypeId: string }>(
    '/Janitorial/DisinfectBidWorktype/setDescription',
    ['bidWorktypeId'],
  );
  /**
   * Marked with `adds` instead of a list of members, since its body names a bid and a worktype but
   * no row of the bid that is there already.
   */
  readonly insertWorktypeTotalBuilding = this.write<{
    userAccessId: string;
    bidId: string;
    worktypeId: string;
  }>('/Janitorial/DisinfectBidWorktype/insertWorktypeTotalBuilding', adds);
  /** Gives the id of the new task in the user's settings, by which it is then added to the bid. */
  readonly insertTaskFromBid = this.live<
    { worktypeId: string; userAccessId: string; description: string; isResidential: Numeric | boolean },
    string
  >('/Janitorial/DisinfectTaskCustom/insertTaskFromBid');
}
