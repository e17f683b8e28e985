import type { ByTrade } from './tradeKey';

/** Worktypes are chosen for the whole building, or for one area. */
export type WorktypeView = 'building' | 'area';

/** What the requests for worktypes and their tasks are made from. */
export interface WorkValues {
  db: string;
  bid: string;
  /** The `userAccessId` of the bid's owner, and of whoever is signed in. */
  owner: string;
  user: string;
  isResidential: 0 | 1;
  /** The area's row, and its entry in the catalogue. */
  area?: string;
  catalogueArea?: string;
  /** The worktype's entry in the catalogue, its row in the bid, and its row in this building or area. */
  worktype?: string;
  bidWorktype?: string;
  work?: string;
  frequency?: string;
  /** The chosen worktype with its frequency, as a list of one. */
  choices?: readonly object[];
  /** In the catalogue, or in the user's settings. */
  task?: string;
}

/** A body: each member with the value that fills it. */
export type Members = Readonly<Record<string, keyof WorkValues>>;

export interface WorkRequest<Action extends string> {
  action: Action;
  fixed?: Readonly<Record<string, string>>;
  by: Members;
}

export type WorktypeList = WorkRequest<
  | 'ofBuilding'
  | 'ofBuildingByType'
  | 'ofWindow'
  | 'ofArea'
  | 'ofAreaBySurface'
  | 'ofCarpetArea'
  | 'ofTileArea'
>;

interface ViewColumns {
  worktypeTable: string;
  taskTable: string;
  list: WorktypeList;
  /** In place of `list` for a residential bid. */
  residentialList?: WorktypeList;
  addable: WorkRequest<'forBuilding' | 'forWindow' | 'forArea'>;
  add: WorkRequest<'toBuilding' | 'toDisinfectedBuilding' | 'toWindow' | 'toArea'>;
  deleteBy: Members;
  tasks: WorkRequest<'ofWork' | 'ofBuildingWork' | 'ofWindowWork'>;
  /** The body of the request for tasks that can be added: each member with the worktype's field that fills it. */
  unusedTasksBy: Readonly<Record<string, string>>;
  /** The ids with which a task is added: from the catalogue, from the user's settings, or newly written. */
  taskBy: Readonly<Record<'catalogue' | 'saved' | 'written', Members>>;
}

/** Where a trade keeps the worktypes of a bid and their tasks, in its `bidDB`. */
export interface WorktypeColumns extends Readonly<Record<WorktypeView, ViewColumns>> {
  /** Holds each worktype's description, once for the bid. */
  bidWorktypeTable: string;
  /** Where a task's row names its entry in the catalogue, and that in the user's settings. */
  taskFields: { catalogue: 'task_id' | 'taskId'; saved: 'preferenceWorktypeTaskId' | 'customTaskId' };
  /** Whether the user's own tasks are kept apart for homes and businesses. */
  savesTasksByType?: true;
  /** The trades that clean one kind of floor. Their worktypes have a frequency. */
  floor?: { total: 'carpeted' | 'waxable'; missingText: string };
}

const takenTasks = { areaId: 'areaId', taskIds: 'taskIds', customTaskIds: 'customTaskIds' };
const ofReport = { db: 'db', report_id: 'bid' } as const;

const taskBy = (link: string): ViewColumns['taskBy'] => ({
  catalogue: { task_id: 'task', [link]: 'work' },
  saved: { preferenceTaskId: 'task', [link]: 'work' },
  written: { preferenceWorktypeTaskId: 'task', [link]: 'work' },
});

const building: ViewColumns = {
  worktypeTable: 'Report_Building_Worktype',
  taskTable: 'Report_Building_Worktype_Task',
  list: { action: 'ofBuildingByType', fixed: { table: 'Report_Building_Worktype' }, by: ofReport },
  addable: {
    action: 'forBuilding',
    fixed: { table: 'Worktype' },
    by: { ...ofReport, userAccessId: 'owner' },
  },
  add: {
    action: 'toBuilding',
    by: { db: 'db', userAccessId: 'user', reportId: 'bid', worktypes: 'choices' },
  },
  deleteBy: { id: 'work', reportWorktypeId: 'bidWorktype' },
  tasks: {
    action: 'ofBuildingWork',
    fixed: { table: 'Worktype' },
    by: { db: 'db', reportBuildingWorktypeId: 'work' },
  },
  unusedTasksBy: { reportBuildingWorktypeId: 'id', reportWorktypeId: 'Report_Worktype__id' },
  taskBy: taskBy('report_building_worktype_id'),
};

const inArea = { db: 'db', report_area_id: 'area' } as const;
const bySurface: WorktypeList = { action: 'ofAreaBySurface', by: inArea };

const area: ViewColumns = {
  worktypeTable: 'Report_Worktype_Area',
  taskTable: 'Report_Worktype_Task',
  list: {
    action: 'ofArea',
    fixed: { table: 'Report_Worktype_Area' },
    by: { ...inArea, isResidential: 'isResidential' },
  },
  addable: {
    action: 'forArea',
    fixed: { table: 'Worktype' },
    by: { ...inArea, report_id: 'bid', area_id: 'catalogueArea' },
  },
  add: {
    action: 'toArea',
    fixed: { table: 'Report_Worktype' },
    by: { ...inArea, userAccessId: 'user', worktype_id: 'worktype', frequency_id: 'frequency' },
  },
  deleteBy: building.deleteBy,
  tasks: {
    action: 'ofWork',
    fixed: { table: 'Report_Worktype_Task' },
    by: { db: 'db', reportWorktypeAreaId: 'work' },
  },
  unusedTasksBy: { reportWorktypeId: 'Report_Worktype__id', ...takenTasks },
  taskBy: taskBy('report_worktype_area_id'),
};

const common: WorktypeColumns = {
  building,
  area,
  bidWorktypeTable: 'Report_Worktype',
  taskFields: { catalogue: 'task_id', saved: 'preferenceWorktypeTaskId' },
};

const floorTrade = (action: WorktypeList['action'], floor: WorktypeColumns['floor']): WorktypeColumns => ({
  ...common,
  area: { ...area, list: bySurface, residentialList: { action, by: { report_area_id: 'area' } } },
  floor,
});

const window: WorktypeColumns = {
  ...common,
  building: {
    worktypeTable: 'Report_Worktype',
    taskTable: 'Report_Worktype_Task',
    list: { action: 'ofWindow', by: { report_id: 'bid' } },
    addable: {
      action: 'forWindow',
      fixed: { isComm: '1' },
      by: { report_id: 'bid', userAccess_id: 'owner' },
    },
    add: { action: 'toWindow', by: { userAccess_id: 'user', report_id: 'bid', worktype_id: 'worktype' } },
    deleteBy: { worktype_id: 'work' },
    tasks: { action: 'ofWindowWork', by: { reportId: 'bid', reportWorktypeId: 'work' } },
    unusedTasksBy: { reportWorktypeId: 'id' },
    taskBy: {
      catalogue: { task_id: 'task', report_worktype_id: 'work', report_id: 'bid' },
      saved: area.taskBy.saved,
      written: { preferenceWorktypeTaskId: 'task', report_worktype_id: 'work', report_id: 'bid' },
    },
  },
};

const disinfectedArea: WorktypeList = {
  action: 'ofArea',
  fixed: { table: 'DisinfectBidWorktypesToAreas' },
  by: { db: 'db', bidAreaId: 'area', isResidential: 'isResidential' },
};

const disinfecting: WorktypeColumns = {
  bidWorktypeTable: 'DisinfectBidWorktype',
  taskFields: { catalogue: 'taskId', saved: 'customTaskId' },
  savesTasksByType: true,
  building: {
    worktypeTable: 'DisinfectBidBuildingWorktype',
    taskTable: 'DisinfectBidTasksToBuildingWorktypes',
    list: { ...building.list, fixed: { table: 'DisinfectBidBuildingWorktype' } },
    addable: {
      action: 'forBuilding',
      fixed: { table: 'DisinfectWorktype' },
      by: { db: 'db', userAccessId: 'owner', bidId: 'bid' },
    },
    add: {
      action: 'toDisinfectedBuilding',
      by: { userAccessId: 'user', bidId: 'bid', worktypeId: 'worktype' },
    },
    deleteBy: building.deleteBy,
    tasks: { ...building.tasks, action: 'ofWork', fixed: { table: 'DisinfectBidTasksToBuildingWorktypes' } },
    unusedTasksBy: { bidWorktypeId: 'bidWorktypeId', bidBuildingWorktypeId: 'id' },
    taskBy: {
      catalogue: { taskId: 'task', bidId: 'bid', bidBuildingWorktypeId: 'work' },
      saved: { customTaskId: 'task', bidWorktypeAreaId: 'work', bidBuildingWorktypeId: 'work' },
      written: { customTaskId: 'task', bidBuildingWorktypeId: 'work' },
    },
  },
  area: {
    worktypeTable: 'DisinfectBidWorktypesToAreas',
    taskTable: 'DisinfectBidTasksToWorktypesToAreas',
    list: disinfectedArea,
    residentialList: { ...disinfectedArea, by: { ...disinfectedArea.by, report_area_id: 'area' } },
    addable: {
      action: 'forArea',
      fixed: { table: 'DisinfectWorktype' },
      by: { db: 'db', bidId: 'bid', bidAreaId: 'area', areaId: 'catalogueArea', userAccessId: 'user' },
    },
    add: {
      action: 'toArea',
      fixed: { table: 'DisinfectBidWorktype' },
      by: { db: 'db', userAccessId: 'user', bidId: 'bid', bidAreaId: 'area', worktypeId: 'worktype' },
    },
    deleteBy: building.deleteBy,
    tasks: { ...area.tasks, fixed: { table: 'DisinfectBidTasksToWorktypesToAreas' } },
    unusedTasksBy: { bidWorktypeId: 'bidWorktypeId', ...takenTasks },
    taskBy: {
      catalogue: { taskId: 'task', bidId: 'bid', bidWorktypeToAreaId: 'work' },
      saved: { customTaskId: 'task', bidWorktypeAreaId: 'work' },
      written: { customTaskId: 'task', bidWorktypeToAreaId: 'work' },
    },
  },
};

export const worktypeColumns: ByTrade<WorktypeColumns | undefined> = {
  // These two have their tasks directly under an area or layout.
  janitorial: undefined,
  moving: undefined,
  maid: {
    ...common,
    building: { ...building, list: { ...building.list, action: 'ofBuilding' } },
    area: {
      ...area,
      list: bySurface,
      residentialList: area.list,
      addable: { ...area.addable, by: { ...inArea, reportId: 'bid', area_id: 'catalogueArea' } },
    },
  },
  carpet: floorTrade('ofCarpetArea', { total: 'carpeted', missingText: 'No carpet flooring entered' }),
  tile: floorTrade('ofTileArea', { total: 'waxable', missingText: 'No waxable or non-wax flooring entered' }),
  construction: common,
  window,
  disinfecting,
};
