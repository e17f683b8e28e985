import type { ByTrade } from './tradeKey';

/** Where a trade keeps the areas of a bid and their rooms, in its `bidDB`. */
export interface AreaColumns {
  /** Layouts have actions of their own. */
  kind: 'area' | 'layout';
  areaTable: string;
  roomTable: string;
  /** The name of the bid's id in the requests for its areas and its footage. */
  bidField: 'reportId' | 'bidId' | 'report_id';
  /** Whether the removal of all rooms names the bid by that field, or inside a `report` record. */
  removesRoomsBy: 'bidField' | 'report';

  // Fields of an area's row.
  idField: 'id' | 'u_a2b__id';
  catalogueField: 'area_id' | 'area__id' | 'areaId' | 'layout_id';
  nameField: 'description' | 'area__areadesc';
  orderField: 'printorder' | 'printOrder' | 'u_a2b__printorder';

  // Fields of a room's row.
  roomKey: 'id' | 'roomid';
  roomLink: 'report_area_id' | 'areaid' | 'bidAreaId' | 'report_layout_id';

  /** The name of the area's id in the requests for its rooms and its footage. */
  roomsBy: 'area_id' | 'areaId' | 'layout_id';
  /** The names of the area's and the bid's id in the request for the area's total. */
  totalBy: { area: string; bid: string };
}

const common: AreaColumns = {
  kind: 'area',
  areaTable: 'Report_Area',
  roomTable: 'Report_Area_Room',
  bidField: 'report_id',
  removesRoomsBy: 'report',
  idField: 'id',
  catalogueField: 'area_id',
  nameField: 'description',
  orderField: 'printorder',
  roomKey: 'id',
  roomLink: 'report_area_id',
  roomsBy: 'area_id',
  totalBy: { area: 'report_area_id', bid: 'report_id' },
};

export const areaColumns: ByTrade<AreaColumns | undefined> = {
  janitorial: {
    kind: 'area',
    areaTable: 'Users_areaBuilding',
    roomTable: 'Users_areaRoom',
    bidField: 'reportId',
    removesRoomsBy: 'bidField',
    idField: 'u_a2b__id',
    catalogueField: 'area__id',
    nameField: 'area__areadesc',
    orderField: 'u_a2b__printorder',
    roomKey: 'roomid',
    roomLink: 'areaid',
    roomsBy: 'areaId',
    totalBy: { area: 'userAreaId', bid: 'reportId' },
  },
  maid: common,
  carpet: common,
  construction: common,
  tile: common,
  // Floors and panes take their place.
  window: undefined,
  moving: {
    ...common,
    kind: 'layout',
    areaTable: 'Report_Layout',
    roomTable: 'Report_Layout_Room',
    catalogueField: 'layout_id',
    orderField: 'printOrder',
    roomLink: 'report_layout_id',
    roomsBy: 'layout_id',
    totalBy: { area: 'report_layout_id', bid: 'report_id' },
  },
  disinfecting: {
    ...common,
    areaTable: 'DisinfectBidArea',
    roomTable: 'DisinfectBidRoom',
    bidField: 'bidId',
    removesRoomsBy: 'bidField',
    catalogueField: 'areaId',
    orderField: 'printOrder',
    roomLink: 'bidAreaId',
  },
};
