import type { TemplateRef } from '@angular/core';

/** Rows of a drop-down under a heading. A group without rows is not shown. */
export interface SelectGroup<T> {
  name: string;
  items: readonly T[];
}

/** Rows drawn as a table, under a line of headings. */
export interface SelectColumns<T> {
  headings: TemplateRef<unknown>;
  row: TemplateRef<{ $implicit: T }>;
}

export interface SelectChange<T> {
  newItem: T;
  oldItem: T | null | undefined;
}
