/*
 * Sends the requests of the express screen to the bid, area and task services, with the databases,
 * tables and field names that the open bid's trade prescribes. getBid has to come first, because
 * getRows, getCatalogue and addArea take its result for the building type. Replies are reshaped
 * here into rows and catalogue entries, and the writes hand back a SaveResult, so callers need not
 * know how trades differ. The trade and the bid id are read once at construction, so an instance
 * belongs to the bid that was open then.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import type { SaveResult } from '@/common/Requests/saveResult';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { areaTableOf, BidAreas, roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { SiteCopies } from '@/domain/Bids/Areas/siteCopies';
import { UserAreaBuildingService } from '@/domain/Bids/Areas/userAreaBuildingService';
import { BidService } from '@/domain/Bids/bidService';
import type { Surface } from '@/domain/Bids/Records/bidArea';
import { toLoadedBid } from '@/domain/Bids/Records/loadedBid';
import { bodyOf, type Fields } from '@/domain/Bids/Records/wire';
import { firstRow, rowsOf } from '@/domain/Bids/replies';
import { areasOf, measureOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { toExpressRow, type ExpressAreaRow } from './expressRows';

/** What the express screen reads once, at its start. */
export interface ExpressBid {
  title: string;
  buildingTypeId: string;
  frequencyId: string | null | undefined;
  showComma: boolean;
}

export interface CatalogueRow {
  id: string;
  name: string;
}

/** The requests of the express screen, as the open bid's trade spells them. */
@Injectable()
export class ExpressRequests {
  private readonly shell = inject(BidShell);
  private readonly bids = inject(BidService);
  private readonly users = inject(UsersService);
  private readonly areas = inject(AreaService);
  private readonly bidAreas = inject(BidAreas);
  private readonly tasks = inject(AreaTaskService);
  private readonly janitorialAreas = inject(UserAreaBuildingService);
  private readonly siteCopies = inject(SiteCopies);
  private readonly user = inject(SignedInUser).record;

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  private readonly columns = measureOf(this.trade).express;
  /**
   * For reads alone. A trade that names no database for them is read from its bid database, while
   * addArea takes the database that areaTableOf gives.
   */
  private readonly readDB = this.columns.readDB ?? this.trade.bidDB;
  readonly isJanitorial = measureOf(this.trade).isJanitorial;
  readonly hasLayouts = areasOf(this.trade).kind === 'layout';

  async getBid(): Promise<ExpressBid> {
    // Both requests run at once. A failure of the bid record rejects the whole call, whereas a
    // failed number format becomes an empty list.
    const [record, formats] = await Promise.all([
      this.bids.getReportDataForMobile({
        db: this.readDB,
        table: this.trade.record.model,
        reportId: this.bidId,
      }),
      // Only the grouping of digits depends on it.
      this.users.getBidNumFormat({ userId: this.user.userid }).catch(() => []),
    ]);
    // With no format row to go by, the signed-in user's own record decides whether thousands are
    // set off by a comma.
    return {
      title: record.primaryBuilding ?? '',
      buildingTypeId: toLoadedBid(this.trade, record).buildingTypeId,
      frequencyId: record.frequencyid,
      showComma: (firstRow(formats) ?? this.user).numFormatThou_bid === ',',
    };
  }

  async getRows({ buildingTypeId }: ExpressBid): Promise<ExpressAreaRow[]> {
    const { bidId, columns } = this;
    // Trades with a report mapping get a body in their own field names, which carries the building
    // type too. The others need only the bid id.
    const bid = columns.report
      ? { report: bodyOf(columns.report, { bidId, buildingTypeId }) }
      : { reportId: bidId };
    // The order of the spreads counts: areaTableOf brings a db of its own, and readDB must come
    // after it to take its place.
    const rows = await this.areas.getExpress({ ...areaTableOf(this.trade), db: this.readDB, ...bid });
    return rowsOf(rows).map((row) => toExpressRow(row, columns));
  }

  async getCatalogue({ buildingTypeId }: ExpressBid): Promise<CatalogueRow[]> {
    const { table, typeField, idField, nameField } = this.columns.catalogue;
    // Where the trade's catalogue has no table, the choices are building layouts, and the building
    // type id is what goes out as buildingId.
    const rows = await (table
      ? this.areas.getAreasByBuildingType({ db: this.readDB, table, [typeField]: buildingTypeId })
      : this.bids.getBuildingLayoutsByBuildingId({ buildingId: buildingTypeId }));
    return rowsOf(rows).map((row) => ({ id: String(row[idField]), name: String(row[nameField]) }));
  }

  addArea({ buildingTypeId, frequencyId }: ExpressBid, catalogueId: string): Promise<SaveResult> {
    const { db, table } = areaTableOf(this.trade);
    const { userid: userId, userAccessId } = this.user;
    // Offered as a whole to bodyOf, together with the trade's addBody. A trade whose addBody needs
    // a further value must have it added here.
    const values = {
      table,
      bidId: this.bidId,
      catalogueId,
      buildingTypeId,
      frequencyId,
      userId,
      userAccessId,
    };
    // The trade names the service method to use. It is called apart from the service, so a method
    // named by addAction must work without its `this`.
    const add = this.areas[this.columns.addAction] as (body: Fields) => Promise<SaveResult>;
    return add({ db, ...bodyOf(this.columns.addBody, values) });
  }

  renameArea({ key }: ExpressAreaRow, desc: string): Promise<SaveResult> {
    return this.bidAreas.renameArea(this.trade, this.bidId, key, desc);
  }

  deleteArea({ key }: ExpressAreaRow): Promise<SaveResult> {
    // Says what a row's key stands for. 'id' and 'layout_id' have requests of their own, and any
    // other value becomes the field name under which the key is sent, next to the area table.
    const { deleteBy } = this.columns;
    if (deleteBy === 'id') return this.janitorialAreas.delete({ id: key, reportId: this.bidId });
    if (deleteBy === 'layout_id') return this.areas.deleteLayoutFromBid({ layout_id: key });
    return this.areas.deleteAreaFromBid({ ...areaTableOf(this.trade), [deleteBy]: key });
  }

  addRoom({ name, roomsKey }: ExpressAreaRow, surface: Surface, sqft: number): Promise<SaveResult> {
    // Rooms are tied to their area by what roomBody picks, which may be the area's name or its
    // roomsKey. The key used for renaming and deleting is not offered here.
    const room = bodyOf(this.columns.roomBody, { bidId: this.bidId, name, roomsKey, surface });
    const add = this.hasLayouts ? this.areas.addRoomToLayout : this.areas.addRoomToArea;
    // The mapped fields are spread last, so they win over the table's fields and sqft if a name
    // occurs twice.
    return (add as (body: Fields) => Promise<SaveResult>)({ ...roomTableOf(this.trade), sqft, ...room });
  }

  /** For janitorial bids, whose items follow the footage. */
  async calculateItemsCount(rows: readonly ExpressAreaRow[]): Promise<SaveResult> {
    // The two ids are easily swapped: areaId is the catalogue entry that the area was made from,
    // id is the area's own row in the bid.
    const areas = rows.map(({ catalogueId, key }) => ({ areaId: catalogueId, id: key }));
    const result = await this.tasks.calculateItemCounts({ reportId: this.bidId, areas });
    // Any outcome but 'failed' may have changed the items, so the copies held for this bid are
    // dropped before the result is returned. After a failure they stay.
    if (result.outcome !== 'failed') await this.siteCopies.drop(this.bidId);
    return result;
  }
}
