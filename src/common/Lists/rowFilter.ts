/** Wanted values by field. Null matches only null; undefined matches every row. */
export type RowFilters<T> = { readonly [K in keyof T]?: T[K] | string | number | null };

/** The rows whose fields equal every wanted value, compared as case-insensitive strings. */
export function matchingRows<T extends object>(
  rows: readonly T[],
  filters: RowFilters<T> | null | undefined,
): readonly T[] {
  const wanted = Object.entries(filters ?? {}).filter(([, value]) => value !== undefined);
  if (!wanted.length) return rows;
  return rows.filter((row) => wanted.every(([field, value]) => isSame(row[field as keyof T], value)));
}

function isSame(value: unknown, wanted: unknown): boolean {
  if (value == null || wanted === null) return value === wanted;
  return String(value).toLowerCase() === String(wanted).toLowerCase();
}
