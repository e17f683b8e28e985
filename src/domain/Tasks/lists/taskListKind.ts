import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import type { SearchKey } from '@/common/Lists/rowSearch';
import type { Flag } from '@/wiring/sessionUser';
import type { TaskRow } from '../listGrouping';
import type { TaskKind } from '../multiHeaderListService';
import type { PlacedRow } from './buildingFilter';

/** What the list screens read of a ticket or an inspection. */
export interface TaskListRow
  extends Pick<TaskRow, 'id' | 'status' | 'scheduledDate' | 'statusDate'>, PlacedRow {
  /** Only on a row from an offline store. */
  localId?: number | null;
  name?: string | null;
  displayDate?: string | null;
}

/** What a row shows besides its name, date and status. */
export interface RowTexts {
  /** Before the date. */
  mark?: string | null;
  number?: string | null;
  building?: string | null;
  /** Before the status: a category, a score. */
  detail?: string | null;
}

export interface MenuChoice {
  label: string;
  /** None for "All". */
  value?: string;
}

/** The filter menu that a kind has beside the status, such as a ticket's category. */
export interface KindMenu<Row> {
  label: string;
  /** Where the filters keep the chosen label, and where their `filterParams` keep its value. */
  displayKey: `${string}Display`;
  param: string;
  /** The field of a row that must equal that value. */
  field: keyof Row & string;
  /** Without "All". */
  choices(): Promise<MenuChoice[]>;
}

export interface ListOwner {
  userId: string;
  userAccessId: string;
}

export interface PageQuery extends ListOwner {
  start: number;
  end: number;
  sortValues: string[] | null;
  searchValue: string;
  statusSelect: string;
  dateSelect: null;
  customerFilter: string[] | null;
  buildingFilter: string[] | null;
  employeeFilter: null;
  hasBuildingRestrictions: Flag;
}

export interface GroupQuery extends ListOwner {
  status: string;
  grouping: string;
  filters: Record<string, never>;
  hasBuildingRestrictions: Flag;
  customerFilter: null;
  buildingFilter: null;
  employeeFilter: null;
  dateFilter: null;
  simplified: true;
}

/**
 * All that differs between the lists of tickets and of inspections. A screen provides its own under this token
 * and shows `sv-paged-task-list` or `sv-grouped-task-list`.
 */
export abstract class TaskListKind<Row extends TaskListRow = TaskListRow> {
  abstract readonly listType: TaskKind;
  abstract readonly title: string;
  /** Its entry of the main menu. */
  abstract readonly selectedTab: string;
  abstract readonly menu: KindMenu<Row>;
  abstract readonly searchKeys: readonly SearchKey<Row>[];
  /** Without it, rows and "+" do nothing. */
  abstract readonly hasAccess: boolean;
  abstract readonly showsCreate: boolean;

  abstract textsOf(row: Row): RowTexts;
  abstract getDatePref(): Promise<DateOrder>;
  /** `chosen` is the value picked in `menu`. */
  abstract getPage(query: PageQuery, chosen: string | undefined): Promise<Row[]>;
  abstract getGroup(query: GroupQuery): Promise<Row[]>;
  /** Both are read online only to have their answers in the cache. */
  abstract getAll(owner: ListOwner): Promise<unknown>;
  abstract getHeaders(owner: ListOwner): Promise<unknown>;
  /** The cached answer of `getAll`, with the records made or changed offline. */
  abstract getOffline(): Promise<Row[]>;
  /** False when the record's screen didn't open. */
  abstract open(row: Row): Promise<boolean>;
  abstract create(): unknown;
}
