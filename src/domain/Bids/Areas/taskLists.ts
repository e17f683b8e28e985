/*
 * Serves the task lists of areas, items and layouts, and the tasks still on offer to them, with
 * the changes that wait in the queue worked into each answer. Every public read is built once, at
 * construction, when `follow` or `followOffers` registers it with `CachedLists` under the tables
 * whose changes concern it. Changes to task lists go through an effects table, those to offers
 * through `offersWithAdd`. The two waiting methods ask the same queue directly, by area or layout.
 */
import { inject, Injectable } from '@angular/core';
import { tableOf } from '@/common/Requests/changeKind';
import type { ReadAction } from '@/common/Requests/serverActions';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { AreaTask, ItemTask, LayoutTask, NewTask } from '../Records/bidWork';
import type { Fields } from '../Records/wire';
import { rowsOf } from '../replies';
import { MovingReportService } from '../Trades/movingReportService';
import { offersWithAdd, waitingWorkOf, type WaitingWork } from './areaAdds';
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

/**
 * The same table that `layoutTaskTables` names as one path, so a rename has to reach both.
 */
export const layoutTaskTable = { db: 'Moving', table: 'Report_Layout_Task' };

/**
 * Shared by `getAreaTasks` and `getWaitingInArea`, so that both look at the same queued writes.
 */
const areaTaskTables = ['Janitorial/Users_tasks', 'Janitorial/Users_taskstoarea'];
const layoutTaskTables = ['Moving/Report_Layout_Task'];
const urlsOf = (tables: string[]) => tables.map((table) => `${api}/${table}`);

/** The tasks of janitorial areas, their items and layouts, and those on offer, with the writes in the queue. */
@Injectable({ providedIn: 'root' })
export class TaskLists {
  /**
   * These three must stay above the reads: field initialisers run in order, and those below
   * already use them.
   */
  private readonly service = inject(AreaTaskService);
  private readonly moving = inject(MovingReportService);
  private readonly lists = inject(CachedLists);

  /**
   * One queued change can touch several rows: `updateMinutes` with id 7 and 15 minutes sets 15 on
   * each task whose `usertaskid` is 7, not on the task with id 7.
   */
  readonly getAreaTasks: (area: { areaid: string }) => Promise<AreaTask[]> = this.follow(
    withMembers(this.service.getTasksByAreaId, itemTable),
    areaTaskTables,
    areaTaskEffects,
  );
  readonly getItemTasks: (item: { itemid: string }) => Promise<ItemTask[]> = this.follow(
    withMembers(this.service.getTasksByItemId, itemTable),
    ['Janitorial/Users_tasks', 'Janitorial/Users_taskstoitems'],
    itemTaskEffects,
  );
  readonly getLayoutTasks: (layout: { reportLayoutId: string }) => Promise<LayoutTask[]> = this.follow(
    withMembers(this.moving.getTasks),
    layoutTaskTables,
    layoutTaskEffects,
  );

  readonly getStandardOffers: (area: {
    ua2b_id: string;
    reportid: string;
    areaid: string;
  }) => Promise<NewTask[]> = this.followOffers(
    withMembers(this.service.getNewTasks_byUA2BId),
    'addTaskAngular',
    'taskid',
  );
  readonly getCustomOffers: (area: {
    ua2b_id: string;
    userAccessId: string;
    areaid: string;
  }) => Promise<NewTask[]> = this.followOffers(
    withMembers(this.service.getNewCustomTasks_byUA2Bid),
    'addCustomTaskAngular',
    'user_taskid',
  );
  readonly getLayoutOffers: (layout: { reportLayoutId: string }) => Promise<LayoutTask[]> = this.followOffers(
    withMembers(this.moving.getUnusedTasks),
    'insertTask',
    'id',
  );

  async getWaitingInArea(areaId: string): Promise<WaitingWork> {
    return waitingWorkOf(await this.lists.waitingIn(urlsOf(areaTaskTables)), areaId);
  }

  async getWaitingInLayout(layoutId: string): Promise<WaitingWork> {
    return waitingWorkOf(await this.lists.waitingIn(urlsOf(layoutTaskTables)), layoutId);
  }

  /** A cached offer that has been added since would be added twice. */
  private followOffers<Offer>(read: ReadAction<Fields, Offer[]>, add: string, key: keyof Offer) {
    // Called without arguments just to learn the URL, so the table in the path can't depend on
    // them.
    const followed = this.lists.follow(read, {
      tables: [tableOf(read.call({}).url)],
      // Area offers are read by `ua2b_id`, layout offers by `reportLayoutId`; whichever is there
      // tells whose offers these are. Other actions on the table leave the answer as it is.
      apply: (offers, change, { ua2b_id, reportLayoutId }) =>
        change.target === add
          ? offersWithAdd(rowsOf(offers), change, key, ua2b_id ?? reportLayoutId)
          : offers,
    });
    return async (args: Fields) => rowsOf(await followed(args));
  }

  private follow<Task extends object>(
    read: ReadAction<Fields, Task[]>,
    tables: string[],
    effects: TaskEffects,
  ) {
    const followed = this.lists.follow(read, {
      tables: urlsOf(tables),
      // An action that `effects` doesn't list, or one about a row that isn't here, returns the
      // tasks unchanged.
      apply: (tasks, change) => tasksWithChange(rowsOf(tasks), change, effects),
    });
    return async (args: Fields) => rowsOf(await followed(args));
  }
}
