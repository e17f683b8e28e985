import { computed, signal, type Signal, type WritableSignal } from '@angular/core';
import { notesToStore } from '@/common/Customers/notesToStore';
import { followUpFields, type FormLayout, type FormRecord } from './formLayout';
import { cutToLimits } from './limits';

/** Changing these alone doesn't raise "Changes NOT Saved". */
const uncounted = ['email', 'additional_email', 'isCommercial'];

/** A record while it is edited, beside its copy as loaded or last saved. */
export class RecordDraft<T extends FormRecord = FormRecord> {
  private readonly edited: WritableSignal<T>;
  private readonly copy: WritableSignal<T>;
  readonly values: Signal<T>;
  readonly stored: Signal<T>;

  private readonly changedFields = computed(() => {
    const [now, before] = [this.edited(), this.copy()];
    // The server leaves an empty field out, and a field that the user emptied holds "".
    return (Object.keys(now) as (keyof T & string)[]).filter(
      (key) => String(now[key] ?? '') !== String(before[key] ?? ''),
    );
  });
  readonly isChanged = computed(() => this.changedFields().some((key) => !uncounted.includes(key)));
  readonly followUpChanged = computed(() => this.changedFields().some((key) => followUpFields.includes(key)));

  constructor(
    readonly layout: FormLayout,
    record: T,
  ) {
    // The photo saves its own fields. Sent along with an edit, their old values would undo that.
    const { hasPhoto: _flag, photoNum: _number, ...fields } = record;
    this.edited = signal(fields as T);
    this.copy = signal(fields as T);
    this.values = this.edited.asReadonly();
    this.stored = this.copy.asReadonly();
  }

  change(fields: Partial<T> | Partial<FormRecord>): void {
    this.edited.update((now) => ({ ...now, ...fields }));
  }

  toStore(): T {
    const record = cutToLimits(this.edited(), this.layout.limits);
    return { ...record, notes: notesToStore(record.notes) };
  }

  markSaved(record: T): void {
    this.edited.set(record);
    this.copy.set(record);
  }
}

/** An address that is still being typed joins its list when its field is left, and iPhones don't leave it for a button. */
export function endTyping(): void {
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur();
}
