import { matchingRows, type RowFilters } from '@/common/Lists/rowFilter';
import { sortRows } from '@/common/Lists/sortRows';
import { svMultiColumnSearchFilter } from '@/common/Lists/rowSearch';
import { formatDate } from '@/common/Time/dateLibrary';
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
  const hasStatus = statusTest(filters.statusSelect.name, formatDate(today, 'YYYY-MM-DD'));
  const kept = rows.filter((row) => hasStatus(row) && (!building || isAtBuilding(row, building)));
  const chosen = { [kind.menu.field]: chosenIn(filters, kind.menu) } as RowFilters<Row>;
  const found = svMultiColumnSearchFilter(matchingRows(kept, chosen), kind.searchKeys, filters.searchValue);

  const dateKey = dateKeys();
  const keyed = found.map((row) => ({
    row,
    localId: row.localId ?? 0,
    date: dateKey(row.displayDate ?? ''),
    number: kind.textsOf(row).number,
  }));
  const sorted = sortRows(keyed, filters.sortValues ? ['-date'] : ['-localId', 'date', 'number']);
  return sorted.map(({ row }) => row);
}

/** Only the digits, since the server and the offline stores write dates differently. Many rows share a date. */
function dateKeys(): (date: string) => number {
  const length = 'YYYYMMDDHHmmss'.length;
  const known = new Map<string, number>();
  return (date) => {
    if (!known.has(date))
      known.set(date, Number(date.replace(/\D/g, '').slice(0, length).padEnd(length, '0')));
    return known.get(date)!;
  };
}

function statusTest(name: string, today: string): (row: TaskListRow) => boolean {
  const due = (test: (day: string) => boolean) => (row: TaskListRow) =>
    row.status === 'Open' &&
    !!row.scheduledDate &&
    !!row.displayDate &&
    test(row.displayDate.slice(0, today.length));
  switch (name) {
    case 'Overdue':
      return due((day) => day < today);
    case 'Today':
      return due((day) => day === today);
    case 'Upcoming':
      return due((day) => day > today);
    case 'Unscheduled':
      return (row) => row.status === 'Open' && !row.scheduledDate;
    case 'All':
      return () => true;
    default:
      return (row) => row.status === name;
  }
}
