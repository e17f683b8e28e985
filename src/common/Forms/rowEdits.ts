import type { SaveResult } from '@/common/Requests/saveResult';
import { changedFields } from './changedFields';

interface Row {
  id?: string | number | null;
}

/**
 * What has been changed here in a list whose rows travel whole, since their fields belong together. Colleagues change
 * the same rows: before a save they are read anew, and the changes made here go on top.
 */
export class RowEdits<T extends Row> {
  private before = new Map<string, T>();
  /** Sent with an unclear ending. The server may have them, so they are sent again even if the edit was undone. */
  private readonly unclear = new Set<string>();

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
      for (const { id } of changed) this.unclear.add(String(id));
    return result;
  }

  private changesOf(row: T): Partial<T> {
    const before = this.before.get(String(row.id));
    return before && !this.unclear.has(String(row.id)) ? changedFields(row, before, this.together) : row;
  }
}
