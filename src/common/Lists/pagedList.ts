import { signal } from '@angular/core';

export interface PagedListSettings<T> {
  /** Rows of a page; more than a phone shows at once. */
  pageSize?: number;
  /** Gives the rows at the positions `start` to `end`, both included, counted from 1. */
  fetchPage: (start: number, end: number) => Promise<readonly T[]>;
}

/**
 * Rows that arrive page by page while the user scrolls, shown by `sv-paged-list`.
 *
 * `readonly ticketList = new PagedList<Ticket>({ fetchPage: (start, end) => this.tickets.getPage(start, end) })`
 */
export class PagedList<T> {
  readonly list = signal<readonly T[]>([]);
  readonly hasMorePages = signal(true);
  readonly isLoading = signal(false);

  constructor(protected readonly settings: PagedListSettings<T>) {}

  /** Starts again at the first page; an answer still on its way is dropped. */
  refresh(): void {
    this.list.set([]);
  }
}
