import { Directive, inject, input, type Signal, TemplateRef } from '@angular/core';
import type { ListHeader } from '@/common/Lists/listHeader';
import type { PagedList } from '@/common/Lists/pagedList';

export interface ListRowContext<T> {
  $implicit: T;
  header?: ListHeader<T>;
}

/**
 * The template of a list's rows, written inside the list: `<div *svListRow="let row of headers()">{{ row.name }}</div>`.
 * A row's elements are destroyed when it scrolls out of view, so keep its state in the data.
 */
@Directive({ selector: '[svListRow]' })
export class ListRow<T> {
  /** The list's own rows; read only for their type. */
  readonly svListRowOf = input.required<readonly ListHeader<T>[] | PagedList<T> | Signal<readonly T[]>>();
  /** Gives a row's id, so that a copy of the row keeps its elements and the focus. By default rows are compared by reference. */
  readonly svListRowTrackBy = input<(row: T) => unknown>((row) => row);
  /** Set it for rows with buttons, links or fields: screen readers can't reach controls inside a row that is a button. */
  readonly svListRowHasControls = input(false);
  readonly template = inject<TemplateRef<ListRowContext<T>>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: ListRow<T>, _context: unknown): _context is ListRowContext<T> {
    return true;
  }
}
