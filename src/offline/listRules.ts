import type { Change } from '@/common/Requests/changes';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';

/** How the writes to some tables change the answer of a read. */
export interface ListRule<A, R> {
  /** Their URLs. */
  tables: readonly string[];
  /** Pure, and safe to repeat: the answer may have the change already. Gives `answer` itself if it is unaffected. */
  apply(answer: R, change: Change, args: A): R;
  /**
   * For a new row that doesn't tell its record, or not its id: the arguments of the answer that gets it. Asked when the
   * server takes the write, as the app may not know them after a restart.
   */
  onlyIn?(change: Change): A | undefined;
  /** Whether only the next answer tells the row's id. After the sync that is fetched. */
  lacksId?(change: Change): boolean;
}

interface Row {
  id: Id;
}

/** For a record that is read by its id. */
export function followRecord<T>(table: string): ListRule<Id, T> {
  return {
    tables: [table],
    apply: (record, { kind, target, fields }) =>
      kind === 'save' && sameText((record as Row | null)?.id, target) ? { ...record, ...fields } : record,
  };
}

/** For a list of a table's own records. */
export function followRows<A, T>(table: string): ListRule<A, T[]> {
  return {
    tables: [table],
    apply: recordsWithChange,
  };
}

/** With the fields of the record that was saved, or without the one that was deleted. */
export function recordsWithChange<T>(rows: T[], { kind, target, fields }: Change): T[] {
  const isTarget = (row: T) => sameText((row as Row).id, target);
  // Some tables answer an empty list with nothing.
  if ((kind !== 'save' && kind !== 'delete') || !Array.isArray(rows) || !rows.some(isTarget)) return rows;
  if (kind === 'delete') return rows.filter((row) => !isTarget(row));
  return rows.map((row) => (isTarget(row) ? { ...row, ...fields, id: (row as Row).id } : row));
}

/** For `CachedLists.patch`: a list with new rows of the server, each once. */
export const withRows =
  <T extends Row>(created: readonly T[]) =>
  (rows: T[]): T[] => [...rows, ...created.filter(({ id }) => !rows.some((row) => sameText(row.id, id)))];
