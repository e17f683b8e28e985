import { computed, signal, type Signal, type WritableSignal } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { changedNames, withPartners } from './changedFields';
import { UnclearFields } from './unclearFields';

interface DraftOptions {
  /** Fields that only make sense with each other, such as a phone number and its type: they are sent together. */
  together?: readonly (readonly string[])[];
  /** For a form that keeps its values itself, and wouldn't show what a colleague has changed. */
  ignoresReply?: boolean;
}

/**
 * A record while it is edited, beside its copy as loaded or last saved. Colleagues work on the same record, so a
 * save sends only what has been changed here.
 */
export class RecordDraft<T extends object> {
  private readonly edited: WritableSignal<T>;
  private readonly copy: WritableSignal<T>;
  readonly values: Signal<T>;
  readonly stored: Signal<T>;
  private readonly unclear = new UnclearFields();

  readonly changedFields = computed(() => changedNames(this.edited(), this.copy()));

  constructor(
    record: T,
    private readonly options: DraftOptions = {},
  ) {
    this.edited = signal(record);
    this.copy = signal(record);
    this.values = this.edited.asReadonly();
    this.stored = this.copy.asReadonly();
  }

  /** Not a `computed`: the unsaved-changes flag must be set again at each edit, since "Don't Save" clears it. */
  isChanged(): boolean {
    return this.changedFields().length + this.unclear.of('').length > 0;
  }

  change(fields: Partial<T>): void {
    this.edited.update((now) => ({ ...now, ...fields }));
  }

  /** Hands `write` the changed fields, and afterwards takes over the server's copy. Without changes it sends nothing. */
  async save<R>(write: (changes: Partial<T>) => Promise<SaveResult<R>>): Promise<SaveResult<R | undefined>> {
    const changes = this.changes();
    if (!Object.keys(changes).length) return { outcome: 'saved', data: undefined };
    const result = await this.unclear.follow('', changes, write(changes));
    if (result.outcome === 'failed') return result;
    this.markSaved({
      ...this.stored(),
      ...changes,
      ...(result.outcome === 'saved' && this.toRecord(result.data)),
    });
    return result;
  }

  /** What a save sends. */
  changes(): Partial<T> {
    return withPartners(
      this.toStore(),
      [...this.changedFields(), ...this.unclear.of('')],
      this.options.together,
    );
  }

  /** The values as they travel. */
  toStore(): T {
    return this.values();
  }

  /** The way back, from the reply to a save. The replies of actions hold other things. */
  protected toRecord(saved: unknown): Partial<T> {
    if (this.options.ignoresReply) return {};
    const known = Object.entries(saved ?? {}).filter(([name]) => name in this.stored());
    return Object.fromEntries(known) as Partial<T>;
  }

  /** Takes a newer copy of the record, on which the user's edits stay. */
  renew(record: T): void {
    const now = this.edited();
    const edits = this.changedFields().map((key) => [key, now[key]]);
    this.copy.set(record);
    this.edited.set({ ...record, ...Object.fromEntries(edits) });
  }

  /** For fields that were saved apart from the rest, whose edits stay unsaved. */
  changeStored(fields: Partial<T>): void {
    this.change(fields);
    this.copy.update((stored) => ({ ...stored, ...fields }));
  }

  markSaved(record: T): void {
    this.unclear.forget();
    this.edited.set(record);
    this.copy.set(record);
  }
}
