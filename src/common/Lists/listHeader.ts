import { signal } from '@angular/core';

/** Rows that a header shows at first, and again after every change of filters. */
export const multiHeaderListLimitConst = 20;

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

/** One group of a grouped list: its title, its rows once they are loaded, and how many of them are on show. */
export class ListHeader<T> implements HeaderFields<T> {
  readonly name: string;
  readonly grouping?: string;
  readonly status?: string;
  readonly statusSort?: number;
  readonly month?: number;
  readonly year?: number;
  readonly date?: string;
  readonly rowNum?: number;

  readonly propertyName: readonly SortKey<T>[];
  readonly items = signal<readonly T[]>([]);
  readonly limit = signal(multiHeaderListLimitConst);
  readonly eventInProgress = signal(false);
  /** The rows are there. */
  readonly eventComplete = signal(false);

  constructor(fields: HeaderFields<T>) {
    this.name = fields.name;
    this.propertyName = fields.propertyName;
    this.grouping = fields.grouping;
    this.status = fields.status;
    this.statusSort = fields.statusSort;
    this.month = fields.month;
    this.year = fields.year;
    this.date = fields.date;
    this.rowNum = fields.rowNum;
  }
}
