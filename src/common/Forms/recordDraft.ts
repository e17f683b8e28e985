import { computed, signal, type Signal, type WritableSignal } from '@angular/core';

/** A record while it is edited, beside its copy as loaded or last saved. */
export class RecordDraft<T extends object> {
  private readonly edited: WritableSignal<T>;
  private readonly copy: WritableSignal<T>;
  readonly values: Signal<T>;
  readonly stored: Signal<T>;

  readonly changedFields = computed(() => {
    const [now, before] = [this.edited(), this.copy()];
    // The server leaves an empty field out, and a field that the user emptied holds "".
    return (Object.keys(now) as (keyof T & string)[]).filter(
      (key) => String(now[key] ?? '') !== String(before[key] ?? ''),
    );
  });

  /** Changing the `uncounted` fields alone doesn't raise "Changes NOT Saved". */
  constructor(
    record: T,
    private readonly uncounted: readonly string[] = [],
  ) {
    this.edited = signal(record);
    this.copy = signal(record);
    this.values = this.edited.asReadonly();
    this.stored = this.copy.asReadonly();
  }

  /** Not a `computed`: the unsaved-changes flag must be set again at each edit, since "Don't Save" clears it. */
  isChanged(): boolean {
    return this.changedFields().some((key) => !this.uncounted.includes(key));
  }

  change(fields: Partial<T>): void {
    this.edited.update((now) => ({ ...now, ...fields }));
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
    this.edited.set(record);
    this.copy.set(record);
  }
}
