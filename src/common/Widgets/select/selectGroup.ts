/** Rows of a drop-down under a heading. A group without rows is not shown. */
export interface SelectGroup<T> {
  name: string;
  items: readonly T[];
}

export interface SelectChange<T> {
  newItem: T;
  oldItem: T | null | undefined;
}
