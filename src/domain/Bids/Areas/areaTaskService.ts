import { Injectable } from '@angular/core';
import { adds, sumsUp } from '@/common/Requests/subject';
import type { Density } from '../Records/bidArea';
import type { AreaItem, AreaTask, Frequency, ItemTask, NewItem, NewTask } from '../Records/bidWork';
import type { Fields, InTable, Numeric } from '../Records/wire';
import { AreaActions } from './areaActions';

/** A janitorial area of a bid, by its `u_a2b__id`. */
interface OfArea {
  areaid: string;
}

/** The tasks and items of a bid's areas, layouts and worktypes, and how often they are done. */
@Injectable({ providedIn: 'root' })
export class AreaTaskService extends AreaActions {
  // Tasks of a janitorial area
  readonly getTasksByAreaId = this.read<InTable<OfArea>, AreaTask[]>('/:db/:table/getTasks_byAreaId_surface');
  /** In this and the next, `areaid` is the id in the catalogue. */
  readonly getNewTasks_byUA2BId = this.read<{ ua2b_id: string; reportid: string; areaid: string }, NewTask[]>(
    '/Janitorial/Users_tasks/getNewTasks_byUA2BId',
  );
  readonly getNewCustomTasks_byUA2Bid = this.read<
    { ua2b_id: string; userAccessId: string; areaid: string },
    NewTask[]
  >('/Janitorial/Users_tasks/getNewCustomTasks_byUA2Bid');
  /** Sets the frequency of a task that the area has already, as after a lost reply. Items get their number so. */
  readonly addTask = this.write<{ data: Fields }>('/Janitorial/Users_tasks/addTaskAngular', [
    'data.user_tasks__taskid',
    'data.u_a2b__id',
  ]);
  readonly addCustomTask = this.write<{ customData: Fields; data: Fields }>(
    '/Janitorial/Users_tasks/addCustomTaskAngular',
    adds,
  );
  readonly saveCustomTask = this.write<{ customData: Fields; data: Fields }>(
    '/Janitorial/Users_tasks/saveCustomTaskAngular',
    adds,
  );
  /** The task's own description in this bid; empty when it has none. */
  readonly getTaskDesc = this.read<{ table: string } & Fields, string | null>(
    '/Janitorial/:table/getTaskDesc',
  );
  readonly setTaskDesc = this.write<{ table: string; type?: 'item'; id: string; taskDesc: string }>(
    '/Janitorial/:table/setTaskDesc',
    ['id', 'type'],
  );
  /** For that task in every area of the bid. */
  readonly setAllTaskDesc = this.write<{
    table: string;
    reportId: string;
    userTaskId: string;
    taskDesc: string;
  }>('/Janitorial/:table/setAllTaskDesc', [
    'reportId',
    'userTaskId',
    '/Janitorial/Users_taskstoarea/setTaskDesc',
  ]);
  readonly resetUserFreq = this.write<{ table: string } & ({ user_areaid: string } | { userAreaId: string })>(
    '/Janitorial/:table/resetUserFreq',
    [
      'user_areaid',
      'userAreaId',
      '/Janitorial/Users_taskstoarea/updateFrequency',
      '/Janitorial/Users_tasks/updateTaskItemFrequency',
      '/Janitorial/Users_tasks/addTaskAngular',
      '/Janitorial/Users_tasks/addCustomTaskAngular',
      '/Janitorial/Users_tasks/saveCustomTaskAngular',
    ],
  );
  readonly updateAreaDifficulty = this.write<OfArea & { density: Density }>(
    '/Janitorial/Users_tasks/updateAreaDifficulty',
    ['areaid', '/Janitorial/Users_areaRoom/saveRoom', '/Janitorial/Users_areaRoom/addMeasurementToRoom'],
  );

  // Items of a janitorial area
  readonly getItemsByArea = this.read<InTable<OfArea>, AreaItem[]>('/:db/:table/getItems_byAreaid');
  readonly getStairItemsbyArea = this.read<InTable<OfArea & { reportid: string }>, AreaItem[]>(
    '/:db/:table/getStairItems_byAreaid',
  );
  /** `areaid` is the id in the catalogue. */
  readonly getNewItemsByArea = this.read<InTable<{ areaid: string; userAreaId: string }>, NewItem[]>(
    '/:db/:table/getNewItems_byItemId',
  );
  readonly getTasksByItemId = this.read<InTable<{ itemid: string }>, ItemTask[]>(
    '/:db/:table/getTasks_byItemsId',
  );
  readonly addItemAngular = this.write<{ data: Fields }>('/Janitorial/Users_tasks/addItemAngular', [
    'data.user_itemstoarea__itemid',
    'data.user_itemstoarea__user_areaid',
  ]);
  readonly addOptionalItem = this.write<{ data: Fields }>('/Janitorial/Users_tasks/addOptionalItem', [
    'data.itemid',
    'data.user_areaid',
  ]);
  readonly saveQuantity = this.write<InTable<{ id: string; qty: Numeric }>>('/:db/:table/saveQuantity', [
    'id',
  ]);
  readonly deleteItem = this.write<{ id: string }>('/Janitorial/Users_tasks/deleteItemFromArea', ['id']);
  readonly calculateItemCounts = this.write<{
    reportId: string;
    areas: readonly { areaId: string; id: string }[];
  }>('/Janitorial/Users_areaRoom/calculateItemCounts', sumsUp);

  // Tasks of moving layouts and of worktypes
  readonly insertTask = this.write<InTable>('/:db/:table/insertTask', adds);
  readonly insertCustomTask = this.write<InTable<{ description: string } & Fields>>(
    '/:db/:table/insertCustomTask',
    adds,
  );
  readonly insertPreferenceCustomTask = this.write<InTable<{ userAccessId: string } & Fields>>(
    '/:db/:table/insertPreferenceCustomTask',
    adds,
  );
  /** Gives the id of the new task in the user's settings, by which it is then added to the bid. */
  readonly addPreferenceWorktypeTask = this.live<
    {
      db: string;
      worktype_id: string;
      userAccess_id: string;
      taskData: { description: string; useCustom: 1; show: 0 };
    },
    string
  >('/:db/Preference_Worktype_Task/addPreferenceWorktypeTask');
  readonly deleteTask = this.write<InTable<{ id: string }>>('/:db/:table/deleteTask', ['id']);
  readonly updateTaskDescription = this.write<InTable<{ id: string; description: string }>>(
    '/:db/:table/updateTaskDescription',
    ['id'],
  );
  readonly updateAreaTaskDescription = this.write<InTable<{ id: string; description: string }>>(
    '/:db/:table/updateAreaTaskDescription',
    ['id'],
  );

  // Frequencies and minutes
  readonly getFrequencies = this.read<{ db: string }, Frequency[]>('/:db/Frequency/getFrequencies');
  readonly updateFrequency = this.write<InTable<{ id: string } & Fields>>('/:db/:table/updateFrequency', [
    'id',
  ]);
  readonly updateTaskItemFrequency = this.write<
    InTable<{ type: 'item'; data: { id: string; userfrequencyid: string; reportid: string } }>
  >('/:db/:table/updateTaskItemFrequency', ['data.id', 'type']);
  readonly updateMinutes = this.write<InTable<{ id: string; minutes: Numeric; reportId: string }>>(
    '/:db/:table/updateMinutes',
    ['id'],
  );
}
