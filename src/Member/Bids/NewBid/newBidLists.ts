/*
 * Reads what the forms of a new bid offer and brings replies with differing column names into
 * choices with an `id` and a `name`. A `TradeModule` picks the database, table and service call
 * for nearly all of these reads, so the callers need no branches of their own per trade.
 * `tradeChoices` joins two private reads, the frequencies and the offered work, and has `workList`
 * turn the latter into unticked rows. No result is kept here, so a repeated call asks the services
 * again.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { sameText } from '@/common/Utils/sameText';
import { BidService } from '@/domain/Bids/bidService';
import type { BuildingType } from '@/domain/Bids/Records/bidRows';
import type { OfferedWorktype } from '@/domain/Bids/Records/newBidRows';
import { rowsOf } from '@/domain/Bids/replies';
import type { BuildingFrequency } from '@/domain/Bids/Trades/buildingFrequencyService';
import { DisinfectReportService } from '@/domain/Bids/Trades/disinfectReportService';
import type { WorkListColumns } from '@/wiring/tradeColumns/newBidColumns';
import type { TradeModule } from '@/wiring/tradeTable';
import type { Choice } from './choice';
import type { TradeChoices } from './tradeChoices';
import { workList } from './workList';

export interface TypeChoice extends Choice {
  isResidential: boolean;
}

/** What the forms of a new bid offer, in one shape for all trades. Each read throws when it fails. */
@Injectable({ providedIn: 'root' })
export class NewBidLists {
  private readonly bids = inject(BidService);
  private readonly disinfecting = inject(DisinfectReportService);
  private readonly user = inject(SignedInUser);

  /**
   * Asks for the bids of the signed-in user, not of a user passed in as `tradeChoices` does. A bid
   * without a name gives an empty string, so the result has one entry per row.
   */
  async existingNames({ newBid, bidTable }: TradeModule): Promise<string[]> {
    const request = { db: newBid.namesDb, model: bidTable, user_id: this.user.userId };
    return rowsOf(await this.bids.getAllBidsForUser(request)).map((bid) => bid.reportname ?? '');
  }

  async buildingTypes(trade: TradeModule): Promise<TypeChoice[]> {
    // The replies name their columns in two ways. A row with `id` 3 and `description` "Office" but
    // no `buildingtypeid` gives the id 3 and the name "Office". Only null and undefined fall
    // through, so an empty `buildingtypeid` would be kept.
    return (await this.buildingTypeRows(trade)).map((type) => ({
      id: type.buildingtypeid ?? type.id ?? '',
      name: type.buildingtypedesc ?? type.description ?? '',
      isResidential: sameText(type.residential, 1),
    }));
  }

  async layouts(buildingId: string): Promise<Choice[]> {
    const layouts = await this.bids.getBuildingLayoutsByBuildingId({ buildingId });
    return rowsOf(layouts).map(({ id, description }) => ({ id, name: description }));
  }

  /** With nothing chosen yet. The worktypes are those of that user. */
  async tradeChoices(trade: TradeModule, userAccessId: string): Promise<TradeChoices> {
    // These are promises already under way, so the lists load side by side with the frequencies.
    const lists = trade.newBid.work.map(async (columns) =>
      workList(columns, await this.offeredWork(trade, columns, userAccessId)),
    );
    // `Promise.all` keeps the order, so `work[1]` belongs to `newBid.work[1]` whichever reply
    // comes first. One failed read rejects the whole.
    const [frequencies, work] = await Promise.all([this.frequencies(trade), Promise.all(lists)]);
    return { frequencies, work };
  }

  async bidsToCopy({ newBid, bidDB }: TradeModule, userAccessId: string): Promise<Choice[]> {
    // `NewBidRequests.copy` goes by the same flag, so a bid is listed and copied through the same
    // service.
    const bids = newBid.copiesByApi
      ? await this.disinfecting.getBidsForCopy({ userAccessId, customerId: null })
      : await this.bids.getBidsForCopy({ db: bidDB, userAccess_id: userAccessId, linkId: null });
    return rowsOf(bids).map((bid) => ({
      id: bid.reportid ?? bid.id ?? '',
      name: bid.reportName ?? bid.reportname ?? '',
    }));
  }

  async bidsToImport(source: TradeModule, target: TradeModule, userAccess_id: string): Promise<Choice[]> {
    // The database is that of the source, while this name tells the server which trade the bids
    // are to go to.
    const exportToModule = target.newBid.importName ?? target.key;
    const request = { db: source.bidDB, table: 'Report', userAccess_id, exportToModule };
    return rowsOf(await this.bids.getExportableBids(request));
  }

  private async buildingTypeRows({ newBid: { buildingTypes }, bidDB }: TradeModule): Promise<BuildingType[]> {
    // A trade without building types costs no request.
    if (!buildingTypes) return [];
    if (buildingTypes === 'moving') return rowsOf(await this.bids.getMovingBuildingTypes());
    if (buildingTypes === 'maid') {
      const all = await this.bids.viewList<BuildingType>({ db: bidDB, table: 'BuildingType' });
      // The whole table is read, and the rows are picked here by their flag.
      return rowsOf(all).filter((type) => sameText(type.maidService, 1));
    }
    return rowsOf((await this.bids.getBuildingTypes({ db: buildingTypes.commonOf })).common);
  }

  private async frequencies({ newBid, bidDB }: TradeModule): Promise<Choice[]> {
    const sorted = async <Row>(table: string) =>
      rowsOf(await this.bids.viewList<Row>({ db: bidDB, table, sortParam: 'printorder' }));
    // Frequencies of the building take precedence over those of the work, as in `tradeMessages`.
    // When neither is in use the list is empty and nothing is requested.
    if (newBid.hasBuildingFrequency) {
      const rows = await sorted<BuildingFrequency>('BuildingFrequency');
      return rows.map((row) => ({ id: row.bfrequencyid, name: row.bfrequencydesc }));
    }
    return newBid.work.some((list) => list.frequencyPrefix) ? sorted<Choice>('Frequency') : [];
  }

  private async offeredWork(
    { bidDB: db }: TradeModule,
    { source }: WorkListColumns,
    userAccessId: string,
  ): Promise<OfferedWorktype[]> {
    if (source === 'worktypes')
      return rowsOf(
        await this.bids.getWorktypes_byUserAccessId({ db, table: 'Worktype', userAccess_id: userAccessId }),
      );
    // These rows and those of a plain table bring neither `parent_id` nor `indexNum`, so
    // `workList` makes no sub-rows of them and numbers them by their place, from 1.
    if (source === 'disinfecting')
      return rowsOf(await this.bids.getWorktypesForCreateDisplay({ userAccessId })).map((row) => ({
        id: row.DisinfectWorktype__id,
        description: row.DisinfectWorktype__description,
      }));
    const rows = await this.bids.viewList<Choice>({ db, table: source.table });
    return rowsOf(rows).map(({ id, name }) => ({ id, description: name }));
  }
}
