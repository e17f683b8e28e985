/*
 * Turns the web site's actions for areas, layouts, rooms, footage and stairwells into typed
 * functions, made with `read`, `write`, `writeWhole` and `live` from `AreaActions`. Where a path
 * holds `:db` and `:table`, the caller names the trade's table, as `BidAreas` does; the moving and
 * janitorial paths are mostly fixed. A write also says what it concerns: the fields that identify
 * its record, or `adds` when it makes a new one. Saving a whole room or stairwell that is stored
 * already can first read the current rows live, so those two saves depend on the reads declared
 * here.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_SECRET } from '@/common/Requests/requestContext';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { SitePages } from '@/common/Requests/sitePages';
import { adds } from '@/common/Requests/subject';
import type { AreaFootage, BidArea, RoomMeasurement, SqftRows } from '../Records/bidArea';
import type { Fields, InTable, Numeric, TradeTable } from '../Records/wire';
import { storedRow } from '../replies';
import { AreaActions } from './areaActions';

/** The web site's cached sets that a change of a janitorial room or stairwell makes stale. */
export const roomCacheSets = ['user_roomstoarea', 'user_stairwells'] as const;

/** The areas or layouts of a bid, with their rooms. `BidAreas` builds the usual requests from the trade table. */
@Injectable({ providedIn: 'root' })
export class AreaService extends AreaActions {
  private readonly pages = inject(SitePages);
  private readonly user = inject(SignedInUser);

  // Areas and layouts
  readonly getAreasForBid = this.read<InTable, BidArea[]>('/:db/:table/getAreas_byReport');
  readonly getLayouts = this.read<{ report_id: string }, BidArea[]>(
    '/Moving/Report_Layout/getLayouts_byReport_mobile',
  );
  readonly getLayoutsByReport = this.read<{ report_id: string }, BidArea[]>(
    '/Moving/Report_Layout/getLayouts_byReport',
  );
  /**
   * The same function under a second name, so it too is called with `report_id`. Fields are set
   * from top to bottom, so this one must stay below `getLayoutsByReport`.
   */
  readonly getLayoutsByBuildingType = this.getLayoutsByReport;
  readonly getAreasByBuildingType = this.read<InTable, Fields[]>('/:db/:table/getAreasByBuildingType');
  readonly getAreasWithStairs = this.read<{ buildingTypeId: string }, { areaid: string; areadesc: string }[]>(
    '/Janitorial/AreaBuild/getAreasByBuildingType_withStairs',
  );
  readonly addAreaToReport = this.write<InTable>('/:db/:table/addAreaToReport', adds);
  readonly addAreaToExpress = this.write<InTable>('/:db/:table/addArea_toExpress', adds);
  readonly getExpress = this.read<InTable, Fields[]>('/:db/:table/getExpress');
  readonly renameArea = this.write<InTable<{ id: string; desc: string; bidId?: string }>>(
    '/:db/:table/renameArea',
    ['id'],
  );
  /**
   * The identifying paths reach into the `areas` array, because one request carries the order of
   * many areas. Rows are known by `id` in some trades and by `u_a2b__id` in janitorial bids, hence
   * both.
   */
  readonly updateAreaOrder = this.write<InTable<{ areas: readonly BidArea[]; report_id?: string }>>(
    '/:db/:table/updateAreaOrder',
    ['areas.id', 'areas.u_a2b__id'],
  );
  readonly deleteArea = this.write<{ id: string }>('/Janitorial/Users_areaBuilding/deleteArea', ['id']);
  /**
   * `BidAreas.deleteArea` puts the area's id under the field name that the trade's `deleteBy`
   * gives, for example `{ db, table, bidAreaId: '8' }`. A trade with another field name needs that
   * name in this list as well.
   */
  readonly deleteAreaFromBid = this.write<InTable>('/:db/:table/deleteArea', [
    'id',
    'bidAreaId',
    'report_area_id',
  ]);
  readonly addLayoutToReport = this.write<{
    db: string;
    report_id: string;
    layout_id: string;
    userId: string;
  }>('/Moving/Report_Layout/addLayoutToReport', adds);
  readonly deleteLayoutFromBid = this.write<{ layout_id: string }>('/Moving/Report_Layout/deleteLayout', [
    'layout_id',
  ]);

  // Rooms
  readonly getRoomsByArea = this.read<InTable, RoomMeasurement[]>('/:db/:table/getRooms_byArea');
  readonly getRoomsByLayout = this.read<{ layout_id: string }, RoomMeasurement[]>(
    '/Moving/Report_Layout_Room/getRooms_byLayout',
  );
  /** Gives the id of the new room. */
  readonly addMeasurementToRoom = this.write<InTable<{ measurementInfo: RoomMeasurement }>, string>(
    '/:db/:table/addMeasurementToRoom',
    adds,
  );
  /** Makes the room when it has no key. `asked` is what the rooms of its area or layout are read by. */
  readonly saveRoom = this.writeWhole<InTable<{ roomInfo: RoomMeasurement }>, Fields>(
    '/:db/:table/saveRoom',
    ['roomInfo.roomid', 'roomInfo.id'],
    async ({ db = '', table = '', roomInfo = {} }, options, rest) => {
      // Either key marks a stored room: `{ roomid: '3' }` or `{ id: '3' }` goes on to the live
      // read, while a room with neither returns early and no rooms are read.
      const isNew = !roomInfo.roomid && !roomInfo.id;
      // Earlier versions have queued whole rooms.
      if (isNew || !rest) return {};
      // `BidAreas.saveRoom` passes `asked` as one field named by the trade's `roomsBy`. `{
      // layout_id: '8' }` leads to the layout's rooms; `{ areaId: '5' }` leaves `layout_id`
      // undefined and stays whole in `area`.
      const { layout_id, ...area } = rest.asked ?? {};
      // Read live, as a cached copy could lack what was changed since. `db` and `table` come after
      // the spread, so they win over fields of the same name in `area`.
      const rooms = layout_id
        ? await this.getRoomsByLayout.liveOnly({ layout_id: String(layout_id) }, options)
        : await this.getRoomsByArea.liveOnly({ ...area, db, table }, options);
      return { roomInfo: storedRow(rooms, roomInfo, ['roomid', 'id']) };
    },
  );
  /**
   * The trade's `roomKey` decides which of the two names the id arrives under.
   */
  readonly deleteRoom = this.write<InTable>('/:db/:table/deleteRoom', ['roomid', 'id']);
  /** Live-only: sent later, it could take the rooms that were measured since. */
  readonly deleteReportRooms = this.live<InTable>('/:db/:table/deleteReportRoomsAngular');
  readonly addRoomToArea = this.write<InTable<{ sqft: Numeric; floortype: string } & Fields>>(
    '/:db/:table/addRoomToArea',
    adds,
  );
  readonly addRoomToLayout = this.write<
    InTable<{ sqft: Numeric; id: string; description: string; floorType: string }>
  >('/Moving/Report_Layout_Room/addRoomToLayout', adds);

  // Footage
  readonly getFootageForBid = this.read<InTable, AreaFootage>('/:db/:table/getFootage_forBuilding');
  readonly getFootageForArea = this.read<InTable, AreaFootage>('/:db/:table/getFootage_forArea');
  readonly getFootageForLayouts = this.read<{ layout_id: string } & Partial<TradeTable>, AreaFootage>(
    '/Moving/Report_Layout_Room/getFootage_forLayout',
  );
  readonly getTotalSqFtForArea = this.read<InTable, SqftRows>('/:db/:table/getTotalSqft_forArea');
  /**
   * Takes `InTable` although its path is fixed, so that `BidAreas.getAreaTotal` can pick this or
   * `getTotalSqFtForArea` and call either with the same arguments.
   */
  readonly getTotalSqFtForLayout = this.read<InTable, SqftRows>(
    '/Moving/Report_Layout_Room/getTotalSqft_forLayout',
  );

  // Janitorial stairwells
  readonly getStairwellsForReport = this.read<{ reportId: string }, RoomMeasurement[]>(
    '/Janitorial/Users_stairwells/getStairwellsForReport',
  );
  readonly getTotalFlights = this.read<{ reportid: string }, Numeric | null>(
    '/Janitorial/Users_stairwells/getTotalFlights',
  );
  /** Makes the stairwell when it has no key, and gives that. */
  readonly saveStairs = this.writeWhole<{ stairInfo: RoomMeasurement }, { reportId: string }, string>(
    '/Janitorial/Users_stairwells/saveStairs',
    ['stairInfo.roomid'],
    async ({ stairInfo = {} }, options, rest) => {
      // Only `roomid` counts as the key here; unlike in `saveRoom`, an `id` alone doesn't make the
      // stairwell a stored one.
      if (!stairInfo.roomid || !rest) return {};
      // A caller that passes `rest` for a stored stairwell must give `asked` with its `reportId`:
      // the `!` only satisfies the compiler, and there is no fallback as in `saveRoom`.
      const stairs = await this.getStairwellsForReport.liveOnly(rest.asked!, options);
      return { stairInfo: storedRow(stairs, stairInfo, ['roomid']) };
    },
  );
  readonly deleteStairs = this.write<{ roomid: string }>('/Janitorial/Users_stairwells/deleteStairs', [
    'roomid',
  ]);
  /**
   * `frequencyId` isn't among the identifying fields, because it is the value being set: choosing
   * '2' and then '3' for one area of a bid concerns the same record twice.
   */
  readonly saveStairFrequency = this.write<{ reportId: string; frequencyId: string; areaid: string }>(
    '/Janitorial/Users_stairwells/saveStairFrequency',
    ['areaid', 'reportId'],
  );

  /** Asks the web site to drop its cached data of a janitorial bid: these sets, or all. */
  invalidateCacheSets(
    bidId: string,
    tables?: readonly string[],
    flags: LiveOptions['flags'] = [],
  ): Promise<unknown> {
    const body = { token: this.user.find()?.token, bidId, tables };
    // The body carries the user's token, so `IS_SECRET` goes along whatever the caller passes;
    // `flags` can only add to it.
    return this.pages.postJson('/modules/invalidateCacheFromAngular.php', body, [IS_SECRET, ...flags]);
  }
}
