import { computed, signal } from '@angular/core';

export interface PagedListSettings<T> {
  /** Rows of a page; more than a phone shows at once. */
  pageSize?: number;
  /** Gives the rows at the positions `start` to `end`, both included, counted from 1. */
  fetchPage: (start: number, end: number) => Promise<readonly T[]>;
}

/**
 * Rows that arrive page by page while the user scrolls, shown by `sv-paged-list`.
 *
 *     readonly ticketList = new PagedList<Ticket>({ fetchPage: (start, end) => this.getPage(start, end) });
 */
export class PagedList<T> {
  readonly list = signal<readonly T[]>([]);
  readonly hasMorePages = signal(true);
  readonly isLoading = signal(false);
  /** The last page could not be fetched; `loadMore` tries again. */
  readonly hasFailed = signal(false);
  readonly isEmpty = computed(() => !this.list().length && !this.hasMorePages());
  readonly refreshCount = signal(0);
  /** The rows are still those from before a refresh. */
  readonly isOutdated = signal(false);

  private readonly pageSize: number;
  /** The request whose reply counts. */
  private latest?: symbol;

  constructor(private readonly settings: PagedListSettings<T>) {
    this.pageSize = settings.pageSize ?? 25;
  }

  /**
   * Starts again at the first page and at the top of the view, for other filters. The old rows stay until the new ones
   * are there. The reply to a pending request is dropped.
   */
  async refresh(): Promise<boolean> {
    this.refreshCount.update((count) => count + 1);
    this.isOutdated.set(this.list().length > 0);
    this.hasMorePages.set(true);
    return this.fetch([], 1);
  }

  /** Fetches the next page, one at a time. A page that isn't full is the last one. */
  async loadMore(): Promise<void> {
    if (this.isLoading() || !this.hasMorePages()) return;
    await this.fetch(this.list(), this.list().length + 1);
  }

  /**
   * Fetches the rows that are there once more. They stay until all have come, and so does the view. After a failure it
   * gives false.
   */
  async readAgain(): Promise<boolean> {
    const { length } = this.list();
    return length && !this.isOutdated() ? this.fetch([], length) : this.refresh();
  }

  /** Adds pages to `rows` until there are that many. */
  private async fetch(rows: readonly T[], count: number): Promise<boolean> {
    const read = (this.latest = Symbol());
    const isStale = () => this.latest !== read;
    this.isLoading.set(true);
    this.hasFailed.set(false);
    try {
      let hasMore = true;
      while (hasMore && rows.length < count) {
        const page = await this.settings.fetchPage(rows.length + 1, rows.length + this.pageSize);
        if (isStale()) return false;
        rows = [...rows, ...page];
        hasMore = page.length >= this.pageSize;
      }
      this.list.set(rows);
      this.hasMorePages.set(hasMore);
      return true;
    } catch {
      if (isStale()) return false;
      if (this.isOutdated()) this.list.set([]);
      // With all rows there, `loadMore` would have nothing to try again.
      this.hasFailed.set(this.hasMorePages());
      return false;
    } finally {
      if (!isStale()) {
        this.isOutdated.set(false);
        this.isLoading.set(false);
      }
    }
  }
}
