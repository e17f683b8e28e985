/*
 * Narrows the cached rows step by step, by status and building, then by the menu choice, then by
 * the search, and sorts what is left. The status test needs the current work day from the caller,
 * as 'Overdue', 'Today' and 'Upcoming' are not stored on a row but follow from its date.
 */
import { matchingRows, type RowFilters } from '@/common/Lists/rowFilter';
import { sortRows } from '@/common/Lists/sortRows';
import { svMultiColumnSearchFilter } from '@/common/Lists/rowSearch';
import { readMoment } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { isAtBuilding, type BuildingParams } from './buildingFilter';
import { chosenIn, type ListFilters } from './listFilters';
import type { TaskListKind, TaskListRow } from './taskListKind';

// What the server does for a list, done on the phone from the cached answer.

export interface OfflineQuery {
  filters: ListFilters;
  /** Only on a customer's tab. */
  building?: BuildingParams;
  /** The current work day. */
  today: WallClockDate;
}

/** The rows that pass the filters, in the list's order. */
export function filteredRows<Row extends TaskListRow>(
  rows: readonly Row[],
  kind: Pick<TaskListKind<Row>, 'menu' | 'searchKeys' | 'textsOf'>,
  { filters, building, today }: OfflineQuery,
): Row[] {
  const hasStatus = statusTest(filters.statusSelect.name, today);
  const kept = rows.filter((row) => hasStatus(row) && (!building || isAtBuilding(row, building)));
  const chosen = { [kind.menu.field]: chosenIn(filters, kind.menu) } as RowFilters<Row>;
  const found = svMultiColumnSearchFilter(matchingRows(kept, chosen), kind.searchKeys, filters.searchValue);

  // Sort keys are set beside the row, so gaps can be filled without changing the cached row
  // itself. A missing local id counts as 0 and falls behind real ones.
  const keyed = found.map((row) => ({
    row,
    localId: row.localId ?? 0,
    date: row.displayDate ?? '',
    number: kind.textsOf(row).number,
  }));
  // Only the presence of `sortValues` counts here, not its text.
  const sorted = sortRows(keyed, filters.sortValues ? ['-date'] : ['-localId', 'date', 'number']);
  return sorted.map(({ row }) => row);
}

const aDay = 24 * 60 * 60 * 1000;

function statusTest(name: string, today: WallClockDate): (row: TaskListRow) => boolean {
  const start = Date.UTC(today.getFullYear(), today.getMonth(), today.getDate());
  // A time that is not a number fails all three comparisons, so such a row is in none of the dated
  // groups. For 10 March, 'Today' includes that midnight and excludes the next.
  const due = (test: (time: number) => boolean) => (row: TaskListRow) =>
    row.status === 'Open' && !!row.scheduledDate && test(readMoment(row.displayDate).getTime());
  switch (name) {
    case 'Overdue':
      return due((time) => time < start);
    case 'Today':
      return due((time) => time >= start && time < start + aDay);
    case 'Upcoming':
      return due((time) => time >= start + aDay);
    case 'Unscheduled':
      return (row) => row.status === 'Open' && !row.scheduledDate;
    case 'All':
      return () => true;
    default:
      return (row) => row.status === name;
  }
}
