import { Directive, inject, input, type Signal, TemplateRef } from '@angular/core';

/** What a row shows beside its drag handle: `<span *svSortableRow="let area of areas">{{ area.name }}</span>` */
@Directive({ selector: '[svSortableRow]' })
export class SortableRow<T> {
  /** The list's own rows; read only for their type. */
  readonly svSortableRowOf = input.required<Signal<readonly T[]> | readonly T[]>();
  /** Gives a row's id, so that a copy of the row keeps its elements, the focus and a drag. */
  readonly svSortableRowTrackBy = input<(row: T) => unknown>((row) => row);
  readonly template = inject<TemplateRef<{ $implicit: T }>>(TemplateRef);

  static ngTemplateContextGuard<T>(_: SortableRow<T>, _context: unknown): _context is { $implicit: T } {
    return true;
  }
}
