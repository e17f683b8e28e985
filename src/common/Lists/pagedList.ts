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

  private readonly pageSize: number;

  constructor(private readonly settings: PagedListSettings<T>) {
    this.pageSize = settings.pageSize ?? 25;
  }

  /** Starts again at the first page and at the top of the view. The reply to a pending request is dropped. */
  refresh(): void {
    this.refreshCount.update((count) => count + 1);
    this.list.set([]);
    this.hasMorePages.set(true);
    this.hasFailed.set(false);
    this.isLoading.set(false);
  }

  /** Fetches the next page, one at a time. A page that isn't full is the last one. */
  async loadMore(): Promise<void> {
    if (this.isLoading() || !this.hasMorePages()) return;
    const startedAt = this.refreshCount();
    const isStale = () => this.refreshCount() !== startedAt;
    const loaded = this.list().length;
    this.isLoading.set(true);
    this.hasFailed.set(false);
    try {
      const page = await this.settings.fetchPage(loaded + 1, loaded + this.pageSize);
      if (isStale()) return;
      this.list.update((rows) => [...rows, ...page]);
      this.hasMorePages.set(page.length >= this.pageSize);
    } catch {
      if (!isStale()) this.hasFailed.set(true);
    } finally {
      if (!isStale()) this.isLoading.set(false);
    }
  }
}
