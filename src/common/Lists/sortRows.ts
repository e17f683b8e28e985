import { readMoment } from '@/common/Time/dateLibrary';
import type { SortKey } from './listHeader';

type Comparable = string | number | undefined;

/**
 * A stable sort by each key in turn, "-" in front for descending. Strings compare case-insensitively, numbers and
 * dates, whatever their form, by value. A row without a value goes last, on a descending key first.
 */
export function sortRows<T>(
  rows: readonly T[],
  keys: readonly SortKey<T>[],
  { reverse = false } = {},
): readonly T[] {
  const orders = keys.map((key) => (key.startsWith('-') === reverse ? 1 : -1));
  const fields = keys.map((key) => key.replace(/^-/, '') as keyof T);
  // Read once, since a sort compares each row many times.
  const read = rows.map((row) => ({ row, values: fields.map((field) => comparable(row[field])) }));
  read.sort((a, b) => {
    // No iterator: this runs 60,000 times for 5,000 rows.
    for (let index = 0; index < orders.length; index++) {
      const result = compare(a.values[index], b.values[index]);
      if (result) return result * orders[index];
    }
    return 0;
  });
  return read.map(({ row }) => row);
}

function comparable(value: unknown): Comparable {
  if (value == null) return undefined;
  if (typeof value === 'number') return value;
  const time = (value instanceof Date ? value : readMoment(String(value))).getTime();
  return Number.isNaN(time) ? String(value).toLowerCase() : time;
}

function compare(a: Comparable, b: Comparable): number {
  if (a === b) return 0;
  if (a === undefined || b === undefined) return a === undefined ? 1 : -1;
  if (typeof a !== typeof b) return String(a) < String(b) ? -1 : 1;
  return a < b ? -1 : 1;
}
