import type { SaveResult } from '@/common/Requests/saveResult';
import { changedNames, withPartners } from './changedFields';
import { UnclearFields } from './unclearFields';

const idOf = (row: { id?: unknown }) => row.id;

/**
 * What has been changed here in a list of rows. Colleagues change the same rows: before a save they are read anew, and the
 * changes made here go on top.
 */
export class RowEdits<T extends object> {
  private before = new Map<string, T>();
  private readonly unclear = new UnclearFields();

  /**
   * `keyOf` tells the rows apart. A row that a colleague may add as well needs a key that it has before its id, such as
   * its floor: what was entered here is then a change of theirs.
   */
  constructor(
    private readonly together: readonly (readonly string[])[] = [],
    private readonly keyOf: (row: T) => unknown = idOf,
  ) {}

  /** From now on, changes are those against these rows. A row without a key is new, and counts as changed. */
  watch(rows: readonly T[]): void {
    this.before = new Map(
      rows.filter((row) => this.keyOf(row) != null).map((row) => [this.nameOf(row), row]),
    );
    this.unclear.forget();
  }

  isChanged = (row: T): boolean => Object.keys(this.changesOf(row)).length > 0;

  /** The rows as they are stored now, with the changes made here. One that a colleague has deleted stays so. */
  onto(stored: readonly T[], rows: readonly T[]): T[] {
    const own = new Map(rows.map((row) => [this.nameOf(row), row]));
    const edited = stored.map((row) => {
      const ownRow = own.get(this.nameOf(row));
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
  async follow<R extends SaveResult>(rows: readonly T[], write: Promise<R>): Promise<R> {
    const known = rows.filter((row) => this.before.has(this.nameOf(row)));
    await Promise.all(known.map((row) => this.unclear.follow(this.nameOf(row), this.changesOf(row), write)));
    const result = await write;
    // Another part of the save may fail, and these edits be undone before the next try.
    if (result.outcome !== 'failed') this.note(known);
    return result;
  }

  /** The fields changed here, with their partners. */
  changesOf(row: T): Partial<T> {
    const before = this.before.get(this.nameOf(row));
    if (!before) return row;
    const changed = [...changedNames(row, before), ...this.unclear.of(this.nameOf(row))];
    return withPartners(row, changed, this.together);
  }

  private note(stored: readonly T[]): void {
    for (const row of stored) {
      const name = this.nameOf(row);
      this.before.set(name, { ...this.before.get(name), ...row });
    }
  }

  private nameOf(row: T): string {
    return String(this.keyOf(row));
  }
}
