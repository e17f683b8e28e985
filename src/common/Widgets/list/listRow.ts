import { Directive, inject, input, type Signal, TemplateRef } from '@angular/core';
import type { ListHeader } from '@/common/Lists/listHeader';
import type { PagedList } from '@/common/Lists/pagedList';

export interface ListRowContext<T> {
  $implicit: T;
  header?: ListHeader<T>;
}

/**
 * How one row of a list looks, written inside the list: `<div *svListRow="let row of headers()">{{ row.name }}</div>`.
 * Rows come and go while the list scrolls, and a search gives them other data, so a row shows its data and keeps nothing itself.
 */
@Directive({ selector: '[svListRow]' })
export class ListRow<T> {
  /** The list's own rows; read only for their type. */
  readonly svListRowOf = input.required<readonly ListHeader<T>[] | PagedList<T> | Signal<readonly T[]>>();
  readonly template = inject<TemplateRef<ListRowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: ListRow<T>, _context: unknown): _context is ListRowContext<T> {
    return true;
  }
}
