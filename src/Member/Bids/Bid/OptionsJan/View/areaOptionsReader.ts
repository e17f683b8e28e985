/*
 * Loads what the tabs show of the area or layout that is open. `read` splits at once into a layout
 * path and a janitorial path, and the janitorial one asks first whether the area is measured. The
 * area is taken from the route once, when the reader is created, so an instance serves that one
 * area. Items come back without their tasks: `withTasks` fetches them for one item at a time, as
 * `withOwnText` fetches the wording of one task.
 */
import { inject, Injectable } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { BidAreas, roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import { hoursText } from '@/domain/Bids/Areas/dayPorterRules';
import { ItemLists, itemTable } from '@/domain/Bids/Areas/itemLists';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import { BidService } from '@/domain/Bids/bidService';
import type { AreaItem, AreaTask, Frequency, ItemTask, LayoutTask } from '@/domain/Bids/Records/bidWork';
import type { Fields } from '@/domain/Bids/Records/wire';
import { firstRow, isEmptyReply, rowsOf } from '@/domain/Bids/replies';
import {
  BuildingFrequencyService,
  type BuildingFrequency,
} from '@/domain/Bids/Trades/buildingFrequencyService';
import { JanReportService } from '@/domain/Bids/Trades/janReportService';
import { BidShell } from '../../bidShell';
import { CountSaves } from '../../Measuring/countSaves';
import { injectOpenArea } from '../openArea';
import { difficultyOf, sortedBy, type Difficulty } from '../taskRules';
import { waitingNotice } from './waitingNotice';

export type ItemWithTasks = AreaItem & { taskData: ItemTask[] };

/** All that the tabs show of one area. A layout has only `layoutTasks`. */
export interface AreaData {
  hasMeasurements: boolean;
  tasks: AreaTask[];
  layoutTasks: LayoutTask[];
  items: ItemWithTasks[];
  frequencies: Frequency[];
  otherFrequencies: BuildingFrequency[];
  frequencyId?: string;
  difficulty?: Difficulty;
  dayPorterHrs: string;
}

/**
 * `read` returns this one shared object for unmeasured areas, and `readLayout` spreads it, so its
 * arrays must not be changed in place.
 */
const unmeasured: AreaData = {
  hasMeasurements: false,
  tasks: [],
  layoutTasks: [],
  items: [],
  frequencies: [],
  otherFrequencies: [],
  dayPorterHrs: '',
};

/** The reads of the area whose options are on show. */
@Injectable()
export class AreaOptionsReader {
  private readonly bids = inject(BidService);
  private readonly janitorialBids = inject(JanReportService);
  private readonly areas = inject(AreaService);
  private readonly bidAreas = inject(BidAreas);
  private readonly service = inject(AreaTaskService);
  private readonly roomLists = inject(RoomLists);
  private readonly taskLists = inject(TaskLists);
  private readonly itemLists = inject(ItemLists);
  private readonly countSaves = inject(CountSaves);
  private readonly buildingFrequencies = inject(BuildingFrequencyService);

  private readonly network = inject(NetworkService);

  private readonly trade = inject(BidShell).trade;
  private readonly area = injectOpenArea();

  async read(): Promise<AreaData> {
    if (!this.area.isJanitorial) return this.readLayout();
    // The check is awaited first, so an unmeasured area costs none of the reads in `readArea`.
    return (await this.isMeasured()) ? this.readArea() : unmeasured;
  }

  async readNotice(): Promise<string> {
    const { id, isJanitorial } = this.area;
    const lists = this.taskLists;
    return waitingNotice(await (isJanitorial ? lists.getWaitingInArea(id) : lists.getWaitingInLayout(id)));
  }

  /** The task with its wording in this area, where it has one of its own. */
  withOwnText(task: AreaTask): Promise<AreaTask> {
    const { id: user_areaId, bidId: reportId } = this.area;
    return this.worded(task, 'Users_taskstoarea', { reportId, user_areaId, userTaskId: task.user_taskid });
  }

  async withTasks(item: AreaItem): Promise<ItemWithTasks> {
    const tasks = await this.taskLists.getItemTasks({ itemid: item.id });
    // The wordings are fetched side by side, and `Promise.all` keeps the order of `tasks`. If one
    // of them rejects, the whole item does.
    const worded = tasks.map((task) => this.worded(task, 'Users_taskstoitems', { id: task.id }));
    return { ...item, taskData: await Promise.all(worded) };
  }

  private async worded<Task extends ItemTask>(task: Task, table: string, ids: Fields): Promise<Task> {
    if (task.isReworded) return task;
    // With `||` instead of `??`, an empty text in the reply also falls back to the wording that
    // the task came with.
    return { ...task, taskdesc: (await this.service.getTaskDesc({ table, ...ids })) || task.taskdesc };
  }

  private async isMeasured(): Promise<boolean> {
    const { kind, id: userAreaId, bidId: reportId } = this.area;
    if (kind === 'stairwells') return !isEmptyReply(await this.roomLists.getStairwells(reportId));
    // Of the kinds, only stairwells and rooms can be unmeasured here. A day porter area goes
    // straight on to `readArea`.
    if (kind !== 'rooms') return true;
    // A cached total lacks what waits in the queue.
    if (this.network.isOfflineApp()) return (await this.bidAreas.getRooms(this.trade, userAreaId)).length > 0;
    const row = firstRow(
      await this.areas.getTotalSqFtForArea({ ...roomTableOf(this.trade), userAreaId, reportId }),
    );
    // No row at all counts as measured, but a row without a usable total does not: "250" gives
    // true, while "0", null and an empty text become 0 and give false. For a layout the text "0"
    // is judged the other way.
    return !row || !!Number(row.sqft);
  }

  private async readArea(): Promise<AreaData> {
    const { kind, id: areaid, bidId, areaInfo } = this.area;
    const db = this.trade.bidDB;
    // The reads don't need each other, so they run together, and one that rejects fails the whole
    // area. The names on the left follow the order of the array, so a read that is added or moved
    // must be matched there. `hours` stays undefined unless the area is a day porter's.
    const [frequencies, otherFrequencies, tasks, rooms, items, hours] = await Promise.all([
      this.bids.viewList<Frequency>({ db, table: 'Frequency', sortParam: 'frequencydesc' }),
      this.buildingFrequencies.getOffered(),
      this.taskLists.getAreaTasks({ areaid }),
      this.bidAreas.getRooms(this.trade, areaid),
      kind === 'stairwells'
        ? this.service.getStairItemsbyArea({ ...itemTable, areaid, reportid: bidId })
        : this.countSaves.read(() => this.itemLists.getItems({ areaid })),
      kind === 'dayPorter' ? this.janitorialBids.getDayPorterHours({ reportId: bidId }) : undefined,
    ]);
    // `taskData` begins empty until `withTasks` fills it. The frequencies are sorted again here,
    // without regard to case, and `difficulty` is undefined when the rooms don't agree.
    return {
      hasMeasurements: true,
      tasks,
      layoutTasks: [],
      items: rowsOf(items).map((item) => ({ ...item, taskData: [] })),
      frequencies: sortedBy(rowsOf(frequencies), 'frequencydesc'),
      otherFrequencies: rowsOf(otherFrequencies),
      frequencyId: areaInfo.frequency__id,
      difficulty: difficultyOf(rooms),
      dayPorterHrs: hoursText(hours),
    };
  }

  private async readLayout(): Promise<AreaData> {
    const { id, bidId, kind } = this.area;
    const [layoutTasks, totals] = await Promise.all([
      this.taskLists.getLayoutTasks({ reportLayoutId: id }),
      this.areas.getTotalSqFtForLayout({
        ...roomTableOf(this.trade),
        report_layout_id: id,
        report_id: bidId,
      }),
    ]);
    // The text "0" counts as measured: the layout has rooms then.
    const hasMeasurements = !!firstRow(totals)?.sqft || kind === 'otherRequirements';
    // The layout's tasks are handed over even when nothing is measured; `hasMeasurements` alone
    // tells the two cases apart. The fields that only areas have stay empty.
    return { ...unmeasured, hasMeasurements, layoutTasks };
  }
}
