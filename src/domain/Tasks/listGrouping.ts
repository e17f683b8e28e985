import type { HeaderFields } from '@/common/Lists/listHeader';
import { readAsWritten } from '@/common/Lists/readAsWritten';
import type { WallClockDate } from '@/common/Time/wallClock';
import { monthNamesConst, statusSortConst } from '@/wiring/taskGroups';

type Maybe<T> = T | null | undefined;

/** What the grouped lists read of a ticket or an inspection. */
export interface TaskRow {
  id?: Maybe<string | number>;
  status?: Maybe<string>;
  grouping?: string;
  displayDate?: Maybe<string | WallClockDate>;
  scheduledDate?: Maybe<string>;
  statusDate?: Maybe<string>;
  /** Put on a row by a screen on which the user has just picked them. */
  selectedScheduledDate?: Maybe<WallClockDate>;
  selectedStatusDate?: Maybe<WallClockDate>;
}

/** Where a row belongs. Without `grouping` it belongs nowhere. */
export interface ListGrouping extends Pick<
  HeaderFields<unknown>,
  'grouping' | 'status' | 'statusSort' | 'month' | 'year'
> {
  /** The grouping is a month, such as "May 2024". */
  isDate?: boolean;
}

type Place = Omit<ListGrouping, 'status' | 'statusSort'>;

export const isClosed = (row: TaskRow): boolean => row.status === 'Completed' || row.status === 'Skipped';

/** Open rows go by the day they are due, completed and skipped ones by the month in which that happened. */
export function groupingOf(row: TaskRow, today: WallClockDate): ListGrouping {
  const status = row.status ?? undefined;
  const statusSort = (statusSortConst as Partial<Record<string, number>>)[status ?? ''];
  if (status === 'Open') return { status, statusSort, ...openPlace(row, today) };
  const closedOn = isClosed(row) ? readAsWritten(row.selectedStatusDate ?? row.statusDate) : undefined;
  return { status, statusSort, ...(closedOn && monthOf(closedOn)) };
}

function openPlace(row: TaskRow, today: WallClockDate): Place {
  const written = row.displayDate || row.selectedScheduledDate || row.scheduledDate;
  if (!written) return { grouping: 'Unscheduled' };
  const due = readAsWritten(written);
  if (!due) return {};
  if (due.toDateString() === today.toDateString()) return { grouping: 'Today' };
  return due < today ? { grouping: 'Overdue' } : monthOf(due);
}

function monthOf(date: WallClockDate): Place {
  const [month, year] = [date.getMonth() + 1, date.getFullYear()];
  return { grouping: `${monthNamesConst[month - 1]} ${year}`, month, year, isDate: true };
}

/** "Upcoming", "Completed" and "Skipped" take all months of their status. */
export function headerTakes(header: ListGrouping, row: ListGrouping): boolean {
  if (header.status !== row.status || !row.grouping) return false;
  const takesAllMonths = header.grouping === 'Upcoming' || header.grouping === header.status;
  return header.grouping === row.grouping || (takesAllMonths && !!row.isDate);
}

/** Open before completed before skipped; in each the fixed headers, then the months from the nearest one on. */
export function customCompare(x: ListGrouping, y: ListGrouping): number {
  const byStatus = (x.statusSort ?? 0) - (y.statusSort ?? 0);
  if (byStatus) return Math.sign(byStatus);
  if (!x.year || !y.year) return Number(!!x.year) - Number(!!y.year);
  const [first, second] = isFuture(x) && isFuture(y) ? [x, y] : [y, x];
  return Math.sign(monthsSinceYearZero(first) - monthsSinceYearZero(second));
}

const monthsSinceYearZero = ({ year = 0, month = 0 }: ListGrouping) => year * 12 + month;

const isFuture = ({ status, grouping }: ListGrouping) =>
  status === 'Open' && grouping !== 'Overdue' && grouping !== 'Today';
