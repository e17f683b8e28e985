import { inject, Injectable } from '@angular/core';
import type { ReadAction } from '@/common/Requests/serverActions';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { AreaTask, ItemTask, LayoutTask } from '../Records/bidWork';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { MovingReportService } from '../Trades/movingReportService';
import { AreaTaskService } from './areaTaskService';
import { itemTable } from './itemLists';
import {
  areaTaskEffects,
  itemTaskEffects,
  layoutTaskEffects,
  tasksWithChange,
  type TaskEffects,
} from './taskChanges';
import { withMembers } from './withMembers';

export const layoutTaskTable = { db: 'Moving', table: 'Report_Layout_Task' };

/** The tasks of janitorial areas, of their items and of layouts, with the edits that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class TaskLists {
  private readonly service = inject(AreaTaskService);
  private readonly lists = inject(CachedLists);

  readonly getAreaTasks: (area: { areaid: string }) => Promise<AreaTask[]> = this.follow(
    withMembers(this.service.getTasksByAreaId, itemTable),
    ['Janitorial/Users_tasks', 'Janitorial/Users_taskstoarea'],
    areaTaskEffects,
  );
  readonly getItemTasks: (item: { itemid: string }) => Promise<ItemTask[]> = this.follow(
    withMembers(this.service.getTasksByItemId, itemTable),
    ['Janitorial/Users_tasks', 'Janitorial/Users_taskstoitems'],
    itemTaskEffects,
  );
  readonly getLayoutTasks: (layout: { reportLayoutId: string }) => Promise<LayoutTask[]> = this.follow(
    withMembers(inject(MovingReportService).getTasks),
    ['Moving/Report_Layout_Task'],
    layoutTaskEffects,
  );

  private follow<Task extends object>(
    read: ReadAction<Fields, Task[]>,
    tables: string[],
    effects: TaskEffects,
  ) {
    const followed = this.lists.follow(read, {
      tables: tables.map((table) => `${api}/${table}`),
      apply: (tasks, change) => tasksWithChange(rowsOf(tasks), change, effects),
      concerns: ({ target }) => (target in effects ? 'all' : 'none'),
    });
    return async (args: Fields) => rowsOf(await followed(args));
  }
}
