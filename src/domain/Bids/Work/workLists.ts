/*
 * Reads the worktypes and tasks at a place in a bid, and lays the waiting changes over them. On
 * construction, the lists of each trade with worktypes are registered under their URL, together
 * with the tables whose writes touch them and the function that applies such a write. A later read
 * builds its request in the same way, looks up the URL, and takes the registered read or else the
 * plain one. Lists of what can be added are not registered. Additions can't be laid over a list,
 * so `hasWaitingAdditions` reports them separately.
 */
import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import type { ReadAction } from '@/common/Requests/serverActions';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { WorkRequest, WorktypeView } from '@/wiring/tradeColumns/worktypeColumns';
import { moduleLookupConst, worktypesOf, type TradeModule } from '@/wiring/tradeTable';
import { AreaService } from '../Areas/areaService';
import { AreaTaskService } from '../Areas/areaTaskService';
import { withMembers } from '../Areas/withMembers';
import { WorktypeService } from '../Areas/worktypeService';
import type { BidWorktype, BidWorktypeTask, Frequency } from '../Records/bidWork';
import type { Fields } from '../Records/wire';
import { firstRow, rowsOf } from '../replies';
import { CarpetReportService } from '../Trades/carpetReportService';
import { TileReportService } from '../Trades/tileReportService';
import { WindowReportService } from '../Trades/windowReportService';
import { isAddition, tasksWithChange, worktypesWithChange } from './workChanges';
import { bodyAt, columnsAt, type WorkPlace } from './workPlace';

type Row = BidWorktype | BidWorktypeTask;

/** The square feet of an area: all that is measured, and the kind of floor that the trade cleans. */
export interface FloorCheck {
  measured: number;
  floor: number;
}

/** The worktypes and tasks of a building or an area, with the changes that still wait in the queue. */
@Injectable({ providedIn: 'root' })
export class WorkLists {
  private readonly service = inject(WorktypeService);
  private readonly areas = inject(AreaService);
  private readonly tasks = inject(AreaTaskService);
  private readonly window = inject(WindowReportService);
  private readonly carpet = inject(CarpetReportService);
  private readonly tile = inject(TileReportService);
  private readonly lists = inject(CachedLists);

  /**
   * The requests in a trade's columns name their action by these keys. Being a field, the table is
   * ready before the constructor needs it.
   */
  private readonly actions = {
    ofBuilding: this.service.getWorktypesByBuilding,
    ofBuildingByType: this.service.getWorktypesByBuildingCommRes,
    ofWindow: this.window.getWorktype,
    ofArea: this.service.getWorktypesByAreaId,
    ofAreaBySurface: this.service.getWorktypesByAreaIdSurface,
    ofCarpetArea: this.carpet.getWorktypesWithFrequenciesForArea,
    ofTileArea: this.tile.getWorktypesWithFrequenciesForArea,
    forBuilding: this.service.getUnusedWorktypesForBuilding,
    forWindow: this.window.getUnusedWorktypes,
    forArea: this.service.getUnusedWorktypesForArea,
    ofWork: this.service.getWorktypeTasks,
    ofBuildingWork: this.service.getWorktypeTasksForBuilding,
    ofWindowWork: this.window.getWorktypeTasks,
  };
  /** By URL. */
  private readonly followed = new Map<string, ReadAction<Fields, Row[]>>();

  constructor() {
    for (const trade of Object.values(moduleLookupConst).filter(({ worktypes }) => worktypes)) {
      this.followView(trade, 'building');
      if (trade.areas) this.followView(trade, 'area');
    }
  }

  getWorktypes(place: WorkPlace): Promise<BidWorktype[]> {
    // A trade without a residential list of its own uses the common one for both.
    const { list, residentialList = list } = columnsAt(place);
    return this.read(place, place.isResidential ? residentialList : list);
  }

  getAddableWorktypes(place: WorkPlace): Promise<BidWorktype[]> {
    return this.read(place, columnsAt(place).addable);
  }

  getWorktypeTasksByModule(place: WorkPlace, worktype: BidWorktype): Promise<BidWorktypeTask[]> {
    // The worktype's id joins the place, from which `bodyAt` makes the body.
    return this.read({ ...place, work: worktype.id }, columnsAt(place).tasks);
  }

  /** In an area the server must be told which `tasks` the worktype has. */
  async getAddableTasks(place: WorkPlace, worktype: BidWorktype, tasks: readonly BidWorktypeTask[] = []) {
    const { catalogue, saved } = worktypesOf(place.trade).taskFields;
    // A task without a catalogue id was written by hand: '0', '' and null count as none, '14' as
    // one.
    const isWritten = (task: BidWorktypeTask) => !Number(task[catalogue]);
    // A task with catalogue id '14' goes into `taskIds`. One with '0' and a saved id of '9' goes
    // into `customTaskIds` as '9', and one that has neither is left out, as there is nothing to
    // name it by.
    const taken = {
      areaId: place.catalogueArea,
      taskIds: tasks.filter((task) => !isWritten(task)).map((task) => task[catalogue]),
      customTaskIds: tasks.filter((task) => isWritten(task) && task[saved]).map((task) => task[saved]),
    };
    const { trade, user, view } = place;
    return rowsOf(
      await this.service.getUnusedWorktypeTasksByModule(trade, user, { ...worktype, ...taken }, view),
    );
  }

  /** None for a trade whose work has no frequency. */
  async getFrequencies(trade: TradeModule): Promise<Frequency[] | undefined> {
    // Without a `floor` in the trade's columns this ends at undefined, and the server isn't asked.
    return worktypesOf(trade).floor && rowsOf(await this.tasks.getFrequencies({ db: trade.bidDB }));
  }

  /** Only for an area of a trade that cleans one kind of floor. */
  async getFloorCheck({ trade, area, bid }: WorkPlace): Promise<FloorCheck | undefined> {
    const kind = worktypesOf(trade).floor?.total;
    if (!kind || !area) return undefined;
    const ids = { report_area_id: area, report_id: bid };
    // The kind picks one of the two reads, and only that one is called. It runs beside the total,
    // since neither needs the other.
    const [floor, measured] = await Promise.all([
      { carpeted: this.carpet.getCarpetedSqft, waxable: this.tile.getWaxableSqft }[kind](ids),
      this.areas.getTotalSqFtForArea({ db: trade.bidDB, table: 'Report_Area_Room', ...ids }),
    ]);
    // No row, no `sqft` or one that isn't a number all become 0, so both members can be compared
    // as numbers.
    return { floor: Number(firstRow(floor)?.sqft) || 0, measured: Number(firstRow(measured)?.sqft) || 0 };
  }

  /** Whether work or tasks were added in this trade that the lists can't show before the server has them. */
  async hasWaitingAdditions({ trade, view }: WorkPlace): Promise<boolean> {
    const { worktypes, tasks } = tablesOf(trade, view);
    // A waiting change or deletion doesn't count, as the lists can already show it.
    return (await this.lists.waitingIn([...worktypes, ...tasks])).some(isAddition);
  }

  private async read(place: WorkPlace, request: WorkRequest<keyof WorkLists['actions']>): Promise<Row[]> {
    const plain = this.readOf(place.trade, request);
    // `call({})` gives the request without sending it. Its URL is the key here and in `follow`,
    // and has to be taken from a read made by `readOf` in both, or the waiting changes would be
    // missed.
    const read = this.followed.get(plain.call({}).url) ?? plain;
    return rowsOf(await read(bodyAt(place, request.by)));
  }

  private readOf({ bidDB: db }: TradeModule, { action, fixed, by }: WorkRequest<keyof WorkLists['actions']>) {
    // The trade's database is added only for a request that asks for it, and gives way to a `db`
    // among the fixed members.
    return withMembers<Row[]>(this.actions[action], 'db' in by ? { db, ...fixed } : fixed);
  }

  private followView(trade: TradeModule, view: WorktypeView): void {
    const { list, residentialList = list, tasks } = worktypesOf(trade)[view];
    const tables = tablesOf(trade, view);
    // When the trade has one list for both, the second round finds the URL taken and does nothing.
    for (const request of [list, residentialList]) {
      this.follow(this.readOf(trade, request), tables.worktypes, worktypesWithChange);
    }
    this.follow(this.readOf(trade, tasks), tables.tasks, tasksWithChange);
  }

  private follow(
    read: ReadAction<Fields, Row[]>,
    tables: string[],
    apply: (rows: Row[], change: Change) => Row[],
  ) {
    const { url } = read.call({});
    // The first registration of a URL holds, with its tables and its way to apply a change. Later
    // views or trades that share the URL use it too.
    if (this.followed.has(url)) return;
    // The reply is turned into rows first, because the functions that apply a change expect an
    // array.
    this.followed.set(
      url,
      this.lists.follow(read, { tables, apply: (rows, change) => apply(rowsOf(rows), change) }),
    );
  }
}

/** The URLs of the tables whose writes change a view's lists. */
function tablesOf(trade: TradeModule, view: WorktypeView) {
  const { bidWorktypeTable, [view]: columns } = worktypesOf(trade);
  const urlOf = (table: string) => `${api}/${trade.bidDB}/${table}`;
  // The bid's table and the view's can be the same one; the set then keeps a single URL. With the
  // database 'Window', a table 'T' becomes the API's address followed by '/Window/T'.
  return {
    worktypes: [...new Set([bidWorktypeTable, columns.worktypeTable])].map(urlOf),
    tasks: [urlOf(columns.taskTable)],
  };
}
