import type { SaveResult } from '@/common/Requests/saveResult';
import { changedNames, withPartners } from './changedFields';

interface Row {
  id?: string | number | null;
}

/**
 * What has been changed here in a list whose rows travel whole, since their fields belong together. Colleagues change
 * the same rows: before a save they are read anew, and the changes made here go on top.
 */
export class RowEdits<T extends Row> {
  private before = new Map<string, T>();
  /** Fields of rows that the server may have taken, so that undoing such an edit is a change too. */
  private readonly unclear = new Map<string, string[]>();

  constructor(private readonly together: readonly (readonly string[])[] = []) {}

  /** From now on, changes are those against these rows. A row without an id is new, and counts as changed. */
  watch(rows: readonly T[]): void {
    this.before = new Map(rows.filter(({ id }) => id != null).map((row) => [String(row.id), row]));
    this.unclear.clear();
  }

  isChanged = (row: T): boolean => Object.keys(this.changesOf(row)).length > 0;

  /** The rows as they are stored now, with the changes made here. One that a colleague has deleted stays so. */
  onto(stored: readonly T[], rows: readonly T[]): T[] {
    const own = new Map(rows.map((row) => [String(row.id), row]));
    const edited = stored.map((row) => {
      const ownRow = own.get(String(row.id));
      return ownRow ? { ...row, ...this.changesOf(ownRow) } : row;
    });
    for (const row of stored) this.before.set(String(row.id), { ...this.before.get(String(row.id)), ...row });
    return edited;
  }

  /** Sends the changed rows, and nothing when there are none. */
  async save(rows: readonly T[], write: (changed: T[]) => Promise<SaveResult>): Promise<SaveResult> {
    const changed = rows.filter(this.isChanged);
    if (!changed.length) return { outcome: 'saved', data: undefined };
    const result = await write(changed);
    if (result.outcome === 'failed' && result.failure.isUnclear)
      for (const row of changed) this.unclear.set(String(row.id), Object.keys(this.changesOf(row)));
    return result;
  }

  private changesOf(row: T): Partial<T> {
    const id = String(row.id);
    const before = this.before.get(id);
    if (!before) return row;
    return withPartners(row, [...changedNames(row, before), ...(this.unclear.get(id) ?? [])], this.together);
  }
}
