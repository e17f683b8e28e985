import type { ByTrade } from './tradeKey';

/** Worktypes are chosen for the whole building, or for one area. */
export type WorktypeView = 'building' | 'area';

interface ViewColumns {
  worktypeTable: string;
  taskTable: string;
  /** The body of the request for tasks that can be added: each member with the worktype's field that fills it. */
  unusedTasksBy: Readonly<Record<string, string>>;
}

/** Where a trade keeps the worktypes of a bid and their tasks, in its `bidDB`. */
export type WorktypeColumns = Readonly<Record<WorktypeView, ViewColumns>>;

const takenTasks = { areaId: 'areaId', taskIds: 'taskIds', customTaskIds: 'customTaskIds' };

const common: WorktypeColumns = {
  building: {
    worktypeTable: 'Report_Building_Worktype',
    taskTable: 'Report_Building_Worktype_Task',
    unusedTasksBy: { reportBuildingWorktypeId: 'id', reportWorktypeId: 'Report_Worktype__id' },
  },
  area: {
    worktypeTable: 'Report_Worktype_Area',
    taskTable: 'Report_Worktype_Task',
    unusedTasksBy: { reportWorktypeId: 'Report_Worktype__id', ...takenTasks },
  },
};

export const worktypeColumns: ByTrade<WorktypeColumns | undefined> = {
  // These two have their tasks directly under an area or layout.
  janitorial: undefined,
  moving: undefined,
  maid: common,
  carpet: common,
  construction: common,
  tile: common,
  window: {
    ...common,
    building: {
      worktypeTable: 'Report_Worktype',
      taskTable: 'Report_Worktype_Task',
      unusedTasksBy: { reportWorktypeId: 'id' },
    },
  },
  disinfecting: {
    building: {
      worktypeTable: 'DisinfectBidBuildingWorktype',
      taskTable: 'DisinfectBidTasksToBuildingWorktypes',
      unusedTasksBy: { bidWorktypeId: 'bidWorktypeId', bidBuildingWorktypeId: 'id' },
    },
    area: {
      worktypeTable: 'DisinfectBidWorktypesToAreas',
      taskTable: 'DisinfectBidTasksToWorktypesToAreas',
      unusedTasksBy: { bidWorktypeId: 'bidWorktypeId', ...takenTasks },
    },
  },
};
