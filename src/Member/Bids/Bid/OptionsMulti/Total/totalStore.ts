/*
 * Loads the worktypes of a building or an area together with what the page needs beside them, and
 * then the tasks of each worktype on their own. `work` holds the answer for the page, while
 * `tasks` fills up later, worktype by worktype. Both start in `loadAreaData`, and a counter ties
 * the late task answers to the load that asked for them.
 */
import { inject, Injectable, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import type { BidWorktype, BidWorktypeTask } from '@/domain/Bids/Records/bidWork';
import { WorkLists } from '@/domain/Bids/Work/workLists';
import { afterSync } from '../../Measuring/afterSync';
import { areaIn, WorkOptions } from '../workOptions';
import { lacksFloor, workNotice } from './workNotice';

/** Each list is absent until its answer has come. */
interface WorkTasks {
  tasks?: BidWorktypeTask[];
  unusedTasks?: BidWorktypeTask[];
  hasFailed?: boolean;
}

/** What the Total tab reads. Provided by its screen. */
@Injectable()
export class TotalStore {
  private readonly lists = inject(WorkLists);

  readonly area = areaIn(inject(UIRouterGlobals).params);
  readonly place = inject(WorkOptions).placeOf(this.area);
  readonly work = new PageLoad(() => this.loadAreaData());

  /** By the id of the worktype's row. They follow the worktypes, which don't wait for them. */
  private readonly tasks = signal<Readonly<Record<string, WorkTasks | undefined>>>({});
  /**
   * The number of the latest load. If a reload makes it 2, task answers that were asked for under
   * 1 no longer match and are dropped.
   */
  private loads = 0;

  constructor() {
    afterSync(() => {
      if (this.work.value()?.hasWaiting) void this.work.reload();
    });
  }

  tasksOf({ id }: BidWorktype): WorkTasks {
    return this.tasks()[id] ?? {};
  }

  /** So that the list doesn't show an old row while it is read again. */
  changeTasks(worktype: BidWorktype, change: (tasks: BidWorktypeTask[]) => BidWorktypeTask[]): void {
    this.setTasks(worktype, { tasks: change(this.tasksOf(worktype).tasks ?? []) });
  }

  private async loadAreaData() {
    const { place, lists } = this;
    const load = ++this.loads;
    const [worktypes, addable, frequencies, floorCheck, hasWaiting] = await Promise.all([
      lists.getWorktypes(place),
      lists.getAddableWorktypes(place),
      lists.getFrequencies(place.trade),
      lists.getFloorCheck(place),
      lists.hasWaitingAdditions(place),
    ]);
    // Not awaited, so slow tasks don't hold back the page. A request that fails here ends in
    // `hasFailed` of its worktype and leaves `work` filled.
    for (const worktype of worktypes) void this.loadTasks(worktype, load);
    const notice = workNotice(place, worktypes.length, floorCheck);
    return {
      worktypes,
      addable,
      frequencies,
      hasWaiting,
      notice,
      mayAdd: addable.length > 0 && !lacksFloor(floorCheck),
    };
  }

  private async loadTasks(worktype: BidWorktype, load: number): Promise<void> {
    const { place, lists } = this;
    const keep = (fields: WorkTasks) => load === this.loads && this.setTasks(worktype, fields);
    keep({ hasFailed: false });
    const ownTasks = lists.getWorktypeTasksByModule(place, worktype);
    // In an area the addable tasks are asked for with the area's own tasks, so they have to wait
    // for these, and fail with them. For a building both requests start at once.
    const addable = this.area
      ? ownTasks.then((tasks) => lists.getAddableTasks(place, worktype, tasks))
      : lists.getAddableTasks(place, worktype);
    await Promise.all([
      ownTasks.then((tasks) => keep({ tasks })),
      addable.then((unusedTasks) => keep({ unusedTasks })),
    ]).catch(() => keep({ hasFailed: true }));
  }

  private setTasks(worktype: BidWorktype, fields: WorkTasks): void {
    // Merges into what the worktype already has: `hasFailed: false` at the start of a reload
    // leaves the old lists in place until new ones come.
    this.tasks.update((all) => ({ ...all, [worktype.id]: { ...all[worktype.id], ...fields } }));
  }
}
