import { Injectable, type WritableSignal } from '@angular/core';
import { ListHeader, type SortKey } from '@/common/Lists/listHeader';

/** One of the server's list of days. */
export interface ListDay {
  /** The header's title. */
  displayDate: string;
  date: string;
  rowNum?: number;
}

const sortKeys = {
  alert: ['-dateCreated', 'firstName', 'lastName', 'number'],
  timesheet: ['-inDate', 'firstName', 'lastName', '-inTime', '-outTime'],
};

type Headers<T> = WritableSignal<readonly ListHeader<T>[]>;

/** Headers of the lists that are grouped by day. The headers themselves stay with the screen. */
@Injectable({ providedIn: 'root' })
export class TimesheetMultiHeaderListService {
  createHeader<T>(
    { displayDate, date, rowNum }: ListDay,
    kind: keyof typeof sortKeys = 'timesheet',
  ): ListHeader<T> {
    return new ListHeader({ name: displayDate, date, rowNum, propertyName: sortKeys[kind] as SortKey<T>[] });
  }

  /** The day's header, added when there is none. Nothing while it has yet to be loaded. */
  findHeader<T>(day: ListDay, headers: Headers<T>): ListHeader<T> | undefined {
    const known = headers().find((header) => header.date === day.date);
    if (known) return known.eventComplete() ? known : undefined;
    const header = this.createHeader<T>(day).markLoaded();
    headers.update((all) => [...all, header]);
    return header;
  }

  spliceFromList<T extends { id: unknown }>(row: T, day: ListDay, headers: Headers<T>): void {
    this.findHeader(day, headers)?.remove((each) => each.id === row.id);
  }

  retrieveFromList<T extends { id: unknown }>(row: T, day: ListDay, headers: Headers<T>): T | undefined {
    return this.findHeader(day, headers)
      ?.items()
      .find((each) => each.id === row.id);
  }
}
