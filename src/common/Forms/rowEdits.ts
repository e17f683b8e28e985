import type { SaveResult } from '@/common/Requests/saveResult';
import { changedNames, withPartners } from './changedFields';
import { UnclearFields } from './unclearFields';

interface Row {
  id?: string | number | null;
}

/**
 * What has been changed here in a list whose rows travel whole, since their fields belong together. Colleagues change
 * the same rows: before a save they are read anew, and the changes made here go on top.
 */
export class RowEdits<T extends Row> {
  private before = new Map<string, T>();
  private readonly unclear = new UnclearFields();

  constructor(private readonly together: readonly (readonly string[])[] = []) {}

  /** From now on, changes are those against these rows. A row without an id is new, and counts as changed. */
  watch(rows: readonly T[]): void {
    this.before = new Map(rows.filter(({ id }) => id != null).map((row) => [String(row.id), row]));
    this.unclear.forget();
  }

  isChanged = (row: T): boolean => Object.keys(this.changesOf(row)).length > 0;

  /** The rows as they are stored now, with the changes made here. One that a colleague has deleted stays so. */
  onto(stored: readonly T[], rows: readonly T[]): T[] {
    const own = new Map(rows.map((row) => [String(row.id), row]));
    const edited = stored.map((row) => {
      const ownRow = own.get(String(row.id));
      return ownRow ? { ...row, ...this.changesOf(ownRow) } : row;
    });
    this.note(stored);
    return edited;
  }

  /** Sends the changed rows, and nothing when there are none. */
  async save(rows: readonly T[], write: (changed: T[]) => Promise<SaveResult>): Promise<SaveResult> {
    const changed = rows.filter(this.isChanged);
    return changed.length ? this.follow(changed, write(changed)) : { outcome: 'saved', data: undefined };
  }

  /** Notes how a save of these rows ends. */
  async follow(rows: readonly T[], write: Promise<SaveResult>): Promise<SaveResult> {
    const known = rows.filter(({ id }) => this.before.has(String(id)));
    await Promise.all(known.map((row) => this.unclear.follow(row.id, this.changesOf(row), write)));
    const result = await write;
    // Another part of the save may fail, and these edits be undone before the next try.
    if (result.outcome !== 'failed') this.note(known);
    return result;
  }

  private note(stored: readonly T[]): void {
    for (const row of stored) this.before.set(String(row.id), { ...this.before.get(String(row.id)), ...row });
  }

  private changesOf(row: T): Partial<T> {
    const before = this.before.get(String(row.id));
    if (!before) return row;
    return withPartners(row, [...changedNames(row, before), ...this.unclear.of(row.id)], this.together);
  }
}
