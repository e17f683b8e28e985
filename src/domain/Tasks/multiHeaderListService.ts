import { inject, Injectable, type WritableSignal } from '@angular/core';
import { ListHeader, type SortKey } from '@/common/Lists/listHeader';
import { formatDate, type ZoneName } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import type { WallClockDate } from '@/common/Time/wallClock';
import { statusSortConst } from '@/wiring/taskGroups';
import { groupingOf, headerTakes, isClosed, type ListGrouping, type TaskRow } from './listGrouping';
import type { ListStatusChoice } from './listStatusChoices';

/** Names the rows' number field: `ticketNumber`, `inspectionNumber`. */
export type TaskKind = 'ticket' | 'inspection';

type Headers<T> = WritableSignal<readonly ListHeader<T>[]>;

/** Headers of the lists of tasks that are grouped by status and date. The headers themselves stay with the screen. */
@Injectable({ providedIn: 'root' })
export class MultiHeaderListService {
  private readonly timeZones = inject(TimeZoneService);

  /** By grouping. `simplified` adds one header for all months of each status. */
  getOpenHeaders<T>(kind?: TaskKind, { simplified = false } = {}): Record<string, ListHeader<T>> {
    const headers: Record<string, ListHeader<T>> = {};
    const add = (status: keyof typeof statusSortConst, grouping: string, name: string) => {
      const propertyName = this.getSortProperties<T>(status, kind);
      const statusSort = statusSortConst[status];
      headers[grouping] = new ListHeader({ name, grouping, status, statusSort, propertyName });
    };
    for (const grouping of ['Overdue', 'Unscheduled', 'Today']) add('Open', grouping, `Open - ${grouping}`);
    if (simplified) {
      add('Open', 'Upcoming', 'Open - Upcoming');
      for (const status of ['Completed', 'Skipped'] as const) add(status, status, status);
    }
    return headers;
  }

  /** What is due first, or what was done last, comes first. */
  getSortProperties<T>(status: string | undefined, kind?: TaskKind): SortKey<T>[] {
    const keys = ['displayDate', kind ? `${kind}Number` : 'number'];
    return (status === 'Open' ? keys : keys.map((key) => `-${key}`)) as SortKey<T>[];
  }

  /** One that is made while the list is on show isn't queried: follow with `markLoaded()`. */
  createHeader<T>(
    { grouping, status, statusSort, month, year }: ListGrouping,
    kind?: TaskKind,
  ): ListHeader<T> {
    return new ListHeader({
      name: `${status} - ${grouping}`,
      grouping,
      status,
      propertyName: this.getSortProperties<T>(status, kind),
      statusSort: Number(statusSort ?? 0),
      month: Number(month ?? 0),
      year: Number(year ?? 0),
    });
  }

  /** Also notes the grouping on the row, and on a completed or skipped one the date that it is sorted by. */
  getGrouping(row: TaskRow, timezonePref: ZoneName, workdayPref: string | null): ListGrouping {
    return noteGrouping(row, this.timeZones.getTodayTZWorkday(timezonePref, workdayPref));
  }

  /** A header's rows out of a whole cached list, for a screen that has no server to ask. */
  svMultiHeaderListGroupFilter<T extends TaskRow>(
    rows: readonly T[],
    header: ListHeader<T>,
    timezonePref: ZoneName,
    workdayPref: string | null,
  ): T[] {
    const today = this.timeZones.getTodayTZWorkday(timezonePref, workdayPref);
    return rows.filter((row) => headerTakes(header, noteGrouping(row, today)));
  }

  /**
   * The header for a row that has changed, added where the choice allows it. Nothing when the row isn't on show, or
   * when its header has yet to be loaded and will bring the row along.
   */
  findHeader<T>(
    grouping: ListGrouping,
    choice: ListStatusChoice,
    headers: Headers<T>,
    kind?: TaskKind,
  ): ListHeader<T> | undefined {
    if (choice.status && choice.status !== grouping.status) return undefined;
    if (!grouping.grouping) {
      console.error('Error: No grouping found');
      return undefined;
    }
    const known = headers().find(
      (each) => each.status === grouping.status && each.grouping === grouping.grouping,
    );
    if (known) return known.eventComplete() ? known : undefined;
    if (choice.single || (choice.datesOnly && !grouping.isDate)) return undefined;
    const header = this.createHeader<T>(grouping, kind).markLoaded();
    headers.update((all) => [...all, header]);
    return header;
  }

  spliceFromList<T extends TaskRow>(row: T, choice: ListStatusChoice, headers: Headers<T>): void {
    const grouping = { status: row.status ?? undefined, grouping: row.grouping };
    this.findHeader(grouping, choice, headers)?.remove((each) => each.id === row.id);
  }
}

function noteGrouping(row: TaskRow, today: WallClockDate): ListGrouping {
  const grouping = groupingOf(row, today);
  row.grouping = grouping.grouping;
  if (isClosed(row) && grouping.isDate) {
    // As a text like the other rows' dates, or it couldn't be sorted among them.
    const picked = row.selectedStatusDate && formatDate(row.selectedStatusDate, 'YYYY-MM-DDTHH:mm:ss');
    row.displayDate = picked ?? row.statusDate;
  }
  return grouping;
}
