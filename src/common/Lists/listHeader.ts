import { signal, type WritableSignal } from '@angular/core';

/** Rows that a header shows at first, and again after every change of filters. */
export const multiHeaderListLimitConst = 20;
/** Rows added each time that the end of a header comes near. */
export const mHLIncreaseLimitConst = 20;

/** A field of a row, "-" in front for descending. */
export type SortKey<T> = (keyof T & string) | `-${keyof T & string}`;

export interface HeaderFields<T> {
  /** Title shown above the rows. */
  name: string;
  /** Sort keys of the rows, in order of precedence. */
  propertyName: readonly SortKey<T>[];
  grouping?: string;
  status?: string;
  statusSort?: number;
  /** 1 to 12 on a month's header, 0 or none on others. */
  month?: number;
  year?: number;
  /** The day of a day's header, as the server wrote it. */
  date?: string;
  /** Position of a day's header in the server's full list, counted from 1. */
  rowNum?: number;
}

/** One group of a grouped list: its title, its rows once they are loaded, and how many of them are shown. */
export class ListHeader<T> {
  readonly name: string;
  readonly grouping?: string;
  readonly status?: string;
  readonly statusSort?: number;
  readonly month?: number;
  readonly year?: number;
  readonly date?: string;
  readonly rowNum?: number;

  readonly propertyName: WritableSignal<readonly SortKey<T>[]>;
  /** Reverses the order of the rows. */
  readonly reverse = signal(false);
  /** All rows of the header, also those that a filter or the limit hides. */
  readonly items = signal<readonly T[]>([]);
  readonly limit = signal(multiHeaderListLimitConst);
  readonly checkedItems = signal<readonly T[]>([]);

  readonly eventInProgress = signal(false);
  /** The rows are loaded. */
  readonly eventComplete = signal(false);
  /** The last try to load the rows failed. */
  readonly eventFailed = signal(false);

  constructor(fields: HeaderFields<T>) {
    this.name = fields.name;
    this.propertyName = signal(fields.propertyName);
    this.grouping = fields.grouping;
    this.status = fields.status;
    this.statusSort = fields.statusSort;
    this.month = fields.month;
    this.year = fields.year;
    this.date = fields.date;
    this.rowNum = fields.rowNum;
  }

  /** For a header that the screen adds and fills itself: the list won't query it. */
  markLoaded(): this {
    this.eventComplete.set(true);
    return this;
  }

  /** Removes the first matching row, also from the ticked rows. */
  remove(fits: (row: T) => boolean): void {
    for (const rows of [this.items, this.checkedItems]) {
      const index = rows().findIndex(fits);
      if (index >= 0) rows.set(rows().filter((_, each) => each !== index));
    }
  }

  /** Sorts the rows by these keys; the same keys again reverse the order. */
  sortBy(keys: readonly SortKey<T>[]): void {
    if (!keys.length) return;
    const same = keys.join() === this.propertyName().join();
    this.reverse.update((reverse) => same && !reverse);
    this.propertyName.set(keys);
  }
}
