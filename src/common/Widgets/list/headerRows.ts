/*
 * Turns the rows of a list header into those to show, through a chain of computed signals. The
 * search comes after sorting and filtering, so a new search text causes neither to run again.
 */
import { computed, type Signal } from '@angular/core';
import type { ListHeader } from '@/common/Lists/listHeader';
import { matchingRows, type RowFilters } from '@/common/Lists/rowFilter';
import { sortRows } from '@/common/Lists/sortRows';
import { prepareSearch, type SearchKey } from '@/common/Lists/rowSearch';

export interface RowCriteria<T> {
  filters: Signal<RowFilters<T> | null | undefined>;
  searchKeys: Signal<readonly SearchKey<T>[]>;
  search: Signal<string>;
}

/** A header's rows sorted, filtered, searched and limited. Each step is recomputed only when its input changes. */
export class HeaderRows<T extends object> {
  private readonly sorted = computed(() => {
    const { items, propertyName, reverse } = this.header;
    return sortRows(items(), propertyName(), { reverse: reverse() });
  });
  private readonly matching = computed(() => matchingRows(this.sorted(), this.criteria.filters()));
  /**
   * Holds a search function, not rows: it is prepared once for the matching rows and keys, then
   * called for each new text.
   */
  private readonly find = computed(() => prepareSearch(this.matching(), this.criteria.searchKeys()));

  readonly found = computed(() => this.find()(this.criteria.search()));
  /**
   * Only this step is cut: with 45 rows found and a limit of 20, it holds 20 while found keeps 45.
   */
  readonly shown = computed(() => this.found().slice(0, this.header.limit()));
  /** Loaded, and nothing to show. */
  readonly isEmpty = computed(() => this.header.eventComplete() && !this.found().length);

  constructor(
    readonly header: ListHeader<T>,
    private readonly criteria: RowCriteria<T>,
  ) {}
}
