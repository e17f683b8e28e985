import type { ByTrade } from './tradeKey';

/** The members of a request's body, each with the name of the value that fills it. */
export type BodyMap<Value extends string> = Readonly<Record<string, Value>>;

export type AddAreaValue =
  'table' | 'bidId' | 'catalogueId' | 'buildingTypeId' | 'frequencyId' | 'userId' | 'userAccessId';
export type ExpressRoomValue = 'bidId' | 'name' | 'roomsKey' | 'surface';

export interface ExpressColumns {
  /** Where it differs from `bidDB`. */
  readDB?: string;
  /** The members of the `report` record that asks for the rows. Layouts are asked for by `reportId` alone. */
  report?: BodyMap<'bidId' | 'buildingTypeId'>;
  /** Layouts have an action of their own, and no table. */
  catalogue: { table?: string; typeField: string; idField: string; nameField: string };
  /** Fields of an express row. `key` renames and deletes it; `roomsKey` gives it rooms. */
  row: { key: string; roomsKey: string; name: string; originalName: string; floorType: string };
  addAction: 'addAreaToExpress' | 'addAreaToReport' | 'addLayoutToReport';
  addBody: BodyMap<AddAreaValue>;
  roomBody: BodyMap<ExpressRoomValue>;
  /** The name of the row's key in the request that deletes it. */
  deleteBy: 'id' | 'layout_id' | 'bidAreaId' | 'report_area_id';
}

/** What differs between the trades on the screens that measure rooms. */
export interface MeasureColumns {
  /** Densities, items, stairwells and the web site's cache of the bid. */
  isJanitorial: boolean;
  /** The catalogue's ids of Other Requirements, which has no rooms. */
  otherRequirements: readonly string[];
  /** What a room from the measurement form carries of its area: each member with the area's field. */
  entryLinks: BodyMap<'id' | 'u_a2b__id' | 'area_id' | 'areaId' | 'printorder' | 'printOrder'>;
  express: ExpressColumns;
}

const areaToAdd = {
  table: 'table',
  reportid: 'bidId',
  areaid: 'catalogueId',
  buildingTypeId: 'buildingTypeId',
} as const;

const commonExpress: ExpressColumns = {
  report: { Report__id: 'bidId', Report__buildingType_id: 'buildingTypeId' },
  catalogue: {
    table: 'Building_Area',
    typeField: 'buildingType_id',
    idField: 'area_id',
    nameField: 'description',
  },
  row: {
    key: 'reportAreaId',
    roomsKey: 'reportArea_id',
    name: 'description',
    originalName: 'default_description',
    floorType: 'carpetWaxRatio',
  },
  addAction: 'addAreaToExpress',
  addBody: { ...areaToAdd, userAccess_id: 'userAccessId' },
  // The server names the room after `area_id`.
  roomBody: { report_id: 'bidId', area_id: 'name', ra_id: 'roomsKey', floortype: 'surface' },
  deleteBy: 'report_area_id',
};

const common: MeasureColumns = {
  isJanitorial: false,
  otherRequirements: ['15', '141'],
  entryLinks: { areaid: 'area_id', report_area_id: 'id', printorder: 'printorder' },
  express: commonExpress,
};

const addingWith = (user: BodyMap<AddAreaValue>): MeasureColumns => ({
  ...common,
  express: { ...commonExpress, addBody: { ...areaToAdd, ...user } },
});

const areaBuild = {
  table: 'AreaBuild',
  typeField: 'buildingTypeId',
  idField: 'areaid',
  nameField: 'areadesc',
};

export const measureColumns: ByTrade<MeasureColumns | undefined> = {
  janitorial: {
    isJanitorial: true,
    otherRequirements: ['15'],
    entryLinks: { areaid: 'u_a2b__id', report_area_id: 'u_a2b__id' },
    express: {
      report: { report__reportid: 'bidId', report__buildingtypeid: 'buildingTypeId' },
      catalogue: areaBuild,
      row: {
        key: 'id',
        roomsKey: 'id',
        name: 'areadesc',
        originalName: 'default_areadesc',
        floorType: 'carpetwax',
      },
      addAction: 'addAreaToExpress',
      addBody: { ...areaToAdd, frequencyId: 'frequencyId' },
      roomBody: { report_id: 'bidId', area_id: 'name', a2b_id: 'roomsKey', floortype: 'surface' },
      deleteBy: 'id',
    },
  },
  maid: addingWith({ userid: 'userId', userAccess_id: 'userAccessId' }),
  carpet: common,
  construction: addingWith({ userAccessid: 'userAccessId' }),
  tile: common,
  window: undefined,
  moving: {
    isJanitorial: false,
    otherRequirements: ['4'],
    entryLinks: { ...common.entryLinks, report_layout_id: 'id' },
    express: {
      catalogue: { typeField: 'buildingId', idField: 'id', nameField: 'description' },
      row: {
        key: 'id',
        roomsKey: 'id',
        name: 'description',
        originalName: 'originalDescription',
        floorType: 'carpetwax',
      },
      addAction: 'addLayoutToReport',
      addBody: { report_id: 'bidId', layout_id: 'catalogueId', userId: 'userId' },
      roomBody: { id: 'roomsKey', description: 'name', floorType: 'surface' },
      deleteBy: 'layout_id',
    },
  },
  disinfecting: {
    ...common,
    entryLinks: { areaid: 'areaId', report_area_id: 'id', bidAreaId: 'id', printOrder: 'printOrder' },
    express: {
      readDB: 'Disinfecting',
      report: { DisinfectBid__id: 'bidId', DisinfectBid__buildingTypeId: 'buildingTypeId' },
      catalogue: areaBuild,
      row: { ...commonExpress.row, roomsKey: 'bidAreaId', floorType: 'carpetWax' },
      addAction: 'addAreaToReport',
      addBody: {
        table: 'table',
        bidId: 'bidId',
        userAccessId: 'userAccessId',
        areaId: 'catalogueId',
        buildingTypeId: 'buildingTypeId',
      },
      roomBody: { bidAreaId: 'roomsKey', desc: 'name', floortype: 'surface' },
      deleteBy: 'bidAreaId',
    },
  },
};
