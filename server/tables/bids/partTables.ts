import { whoChanges, whoSees } from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';
import { bidsOf, estimators, janitorialBid } from './tables.ts';
import type { TradeName } from './trades.ts';

/** The columns that name other rows of the same bid. The first names the row that this one is a part of. */
type Links = Record<string, Table>;

/** Every table below a bid, each after those it links to. Copying and deleting follow these links. */
export const linksOf = new Map<Table, Links>();

interface PartOptions {
  columns: string;
  numbers?: string;
  key?: string;
  /** Only what its actions do, unless false. */
  actionsOnly?: boolean;
}

/** Declares a table whose rows are seen, changed, copied and deleted with their bid. */
export function partTable(address: string, links: Links, options: PartOptions): Table {
  const [[column, parent]] = Object.entries(links);
  const part = table(address, {
    actionsOnly: true,
    ...options,
    columns: `${Object.keys(links).join(' ')} ${options.columns}`,
    seenBy: whoSees(parent, column),
    changedBy: whoChanges(parent, column),
  });
  linksOf.set(part, links);
  return part;
}

// Areas, rooms and worktypes have the same columns in every trade. `spellings.ts` has their names in replies.

export interface AreaTables {
  areas: Table;
  rooms: Table;
}

function areaTables(bids: Table, areaName: string, roomName: string, roomKey?: string): AreaTables {
  const areas = partTable(
    `${bids.database}/${areaName}`,
    { bidId: bids },
    {
      columns: 'catalogueId description originalDescription floorType surface frequencyId pageBreak',
      numbers: 'printOrder',
    },
  );
  const rooms = partTable(
    `${bids.database}/${roomName}`,
    { bidAreaId: areas },
    { key: roomKey, columns: 'description qty length width sqft surface density' },
  );
  return { areas, rooms };
}

export type AreaTrade = Exclude<TradeName, 'Window'>;

/** The areas of a move in/out bid are its layouts. Window bids have floors instead. */
export const areasOf: Record<AreaTrade, AreaTables> = {
  Janitorial: areaTables(janitorialBid, 'Users_areaBuilding', 'Users_areaRoom', 'roomid'),
  Disinfect: areaTables(bidsOf.Disinfect, 'DisinfectBidArea', 'DisinfectBidRoom'),
  Moving: areaTables(bidsOf.Moving, 'Report_Layout', 'Report_Layout_Room'),
  Maid: areaTables(bidsOf.Maid, 'Report_Area', 'Report_Area_Room'),
  Carpet: areaTables(bidsOf.Carpet, 'Report_Area', 'Report_Area_Room'),
  Tile: areaTables(bidsOf.Tile, 'Report_Area', 'Report_Area_Room'),
  Construction: areaTables(bidsOf.Construction, 'Report_Area', 'Report_Area_Room'),
};

export const areaTrades = Object.keys(areasOf) as AreaTrade[];

/** Where a worktype is done, in the whole building or in one area, and its tasks there. */
export interface WorkLevel {
  worktypes: Table;
  tasks: Table;
}

export interface WorkTables {
  /** One row for each worktype in use on the bid, which holds its description. */
  bidWorktypes: Table;
  building: WorkLevel;
  area: WorkLevel;
  /** The tasks that users keep for their later bids. */
  savedTasks: Table;
}

const worktypeColumns = { columns: 'worktypeId description frequencyId pageBreak' };

/** `taskId` is "0" for a task that a user wrote; `reportDescription` is the bid's own wording. */
const workTasks = (address: string, worktypes: Table) =>
  partTable(address, { workId: worktypes }, { columns: 'taskId savedTaskId description reportDescription' });

const savedTasks = (address: string, columns = 'worktypeId isResidential') =>
  table(address, {
    columns: `userAccessId description ${columns}`,
    seenBy: estimators,
    changedBy: estimators,
    actionsOnly: true,
  });

const usualWorkNames = {
  bidWorktypes: 'Report_Worktype',
  building: 'Report_Building_Worktype',
  buildingTasks: 'Report_Building_Worktype_Task',
  area: 'Report_Worktype_Area',
  areaTasks: 'Report_Worktype_Task',
  savedTasks: 'Preference_Worktype_Task',
};

function workTables(trade: AreaTrade, names = usualWorkNames): WorkTables {
  const bids = bidsOf[trade];
  const at = (name: string) => `${bids.database}/${name}`;
  const bidWorktypes = partTable(at(names.bidWorktypes), { bidId: bids }, worktypeColumns);
  const level = (name: string, taskName: string, parent: Links): WorkLevel => {
    const links = { ...parent, bidWorktypeId: bidWorktypes };
    const worktypes = partTable(at(name), links, { columns: 'frequencyId pageBreak' });
    return { worktypes, tasks: workTasks(at(taskName), worktypes) };
  };
  return {
    bidWorktypes,
    building: level(names.building, names.buildingTasks, { bidId: bids }),
    area: level(names.area, names.areaTasks, { bidAreaId: areasOf[trade].areas }),
    savedTasks: savedTasks(at(names.savedTasks)),
  };
}

export type WorkTrade = Exclude<AreaTrade, 'Janitorial' | 'Moving'>;

export const workOf: Record<WorkTrade, WorkTables> = {
  Maid: workTables('Maid'),
  Carpet: workTables('Carpet'),
  Tile: workTables('Tile'),
  Construction: workTables('Construction'),
  Disinfect: workTables('Disinfect', {
    bidWorktypes: 'DisinfectBidWorktype',
    building: 'DisinfectBidBuildingWorktype',
    buildingTasks: 'DisinfectBidTasksToBuildingWorktypes',
    area: 'DisinfectBidWorktypesToAreas',
    areaTasks: 'DisinfectBidTasksToWorktypesToAreas',
    savedTasks: 'DisinfectTaskCustom',
  }),
};

export const workTrades = Object.keys(workOf) as WorkTrade[];

/** A task as one janitorial bid uses it, in however many areas. `taskid` is "0" for one that a user wrote. */
export const bidTask = partTable(
  'Janitorial/Users_tasks',
  { reportid: janitorialBid },
  { columns: 'taskid savedTaskId taskdesc minutes' },
);

/** `taskdesc` is the area's own wording, if any; `userfrequencyid` is "0" until a user chooses one. */
export const areaTask = partTable(
  'Janitorial/Users_taskstoarea',
  { bidAreaId: areasOf.Janitorial.areas, usertaskid: bidTask },
  { columns: 'taskdesc frequencyid userfrequencyid' },
);

/** A fixture of an area. `defaultqty` follows the footage; `userqty` is null until a user counts. */
export const areaItem = partTable(
  'Janitorial/Users_itemstoarea',
  { bidAreaId: areasOf.Janitorial.areas },
  { columns: 'itemid itemdesc standard defaultqty userqty' },
);

export const itemTask = partTable(
  'Janitorial/Users_taskstoitems',
  { areaItemId: areaItem },
  { columns: 'taskid taskdesc frequencyid userfrequencyid' },
);

/** `qty` stairwells of `sqft` stories each. Screens disagree on their area's id, so only the bid is kept. */
export const stairwell = partTable(
  'Janitorial/Users_stairwells',
  { reportid: janitorialBid },
  { key: 'roomid', columns: 'description qty sqft surface frequencyid' },
);

export const savedJanitorialTask = savedTasks('Janitorial/Users_customTasks', 'areaid minutes');

export const janitorialProposal = partTable(
  'Janitorial/Users_proposals',
  { reportid: janitorialBid },
  {
    columns: `
      userAccess_id userhours wages taxes overhead otherexpenses profit minprofit finalprice hourly_rate
      usewages usetaxes useoverhead useother useprofit useminprofit overheadchange profitchange
      compensation compensationm1`,
    actionsOnly: false,
  },
);

export const layoutTask = partTable(
  'Moving/Report_Layout_Task',
  { bidAreaId: areasOf.Moving.areas },
  { columns: 'taskId description' },
);

/** The counts and prices are the worksheet's. Without counts it adds up the floor's pane lines. */
export const windowFloor = partTable(
  'Window/Report_Floor',
  { report_id: bidsOf.Window },
  {
    columns: `
      floorName standard sliding french screens grids hwd
      screens_range screens_price grids_range grids_price hwd_range hwd_price`,
  },
);

export const paneLine = partTable(
  'Window/Report_Floor_Servicetype',
  { report_floor_id: windowFloor },
  { columns: 'windowtype_id description panes screens grids hwd' },
);

export const windowCleaning = partTable(
  'Window/Report_Cleaningtype',
  { report_id: bidsOf.Window },
  { columns: 'cleaningtype_id frequency_id' },
);

export const windowService = partTable(
  'Window/Report_Servicetype',
  { report_id: bidsOf.Window },
  { columns: 'servicetype_id frequency_id' },
);

/** A window bid has no areas, so its tasks hang on the bid's worktypes themselves. */
export const windowWorktype = partTable('Window/Report_Worktype', { bidId: bidsOf.Window }, worktypeColumns);
export const windowTask = workTasks('Window/Report_Worktype_Task', windowWorktype);
export const savedWindowTask = savedTasks('Window/Preference_Worktype_Task');

export const partTables = [...linksOf.keys(), ...Object.values(workOf).map((work) => work.savedTasks)];
