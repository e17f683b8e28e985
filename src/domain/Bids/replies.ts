import { recordMissing } from '@/common/Requests/requestFailure';
import type { Subject } from '@/common/Requests/subject';
import { sameIn } from '@/common/Requests/wholeBody';

type Rows<T> = readonly T[] | Readonly<Record<string, T>> | '' | null | undefined;

/** The server says "none" in several ways, and an empty list is truthy. */
export function isEmptyReply(data: unknown): boolean {
  return !data || (typeof data === 'object' && Object.keys(data).length === 0);
}

/** The rows of a reply, which may be a list, an object whose values are the rows, or nothing. */
export function rowsOf<T>(data: Rows<T>): T[] {
  return data ? Object.values(data) : [];
}

/** The row that a change is about, as the server has it. One that a colleague has deleted isn't made anew. */
export function storedRow<T extends object>(rows: Rows<T>, changed: object, keys: Subject): T {
  const row = sameIn(rowsOf(rows) as Record<string, unknown>[], { ...changed }, keys);
  if (!row) throw recordMissing();
  return row as T;
}

export function firstRow<T>(data: Rows<T>): T | undefined {
  return rowsOf(data)[0];
}
