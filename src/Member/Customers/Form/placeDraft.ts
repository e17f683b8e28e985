import { computed } from '@angular/core';
import { RecordDraft } from '@/common/Forms/recordDraft';
import { notesToStore } from '@/common/Widgets/notesEditor/notesToStore';
import { followUpFields, type FormLayout, type FormRecord } from './formLayout';
import { cutToLimits } from './limits';

/** A customer or building while it is edited. */
export class PlaceDraft<T extends FormRecord = FormRecord> extends RecordDraft<T> {
  readonly followUpChanged = computed(() => this.changedFields().some((key) => followUpFields.includes(key)));

  constructor(
    readonly layout: FormLayout,
    record: T,
  ) {
    // The photo saves its own fields. Sent along with an edit, their old values would undo that.
    const { hasPhoto: _flag, photoNum: _number, ...fields } = record;
    super(fields as T, {
      together: [1, 2, 3].map((slot) => [`phone${slot}`, `phone${slot}Type`]),
    });
  }

  /** The form knows only the fields that all its records share. */
  override change(fields: Partial<T> | Partial<FormRecord>): void {
    super.change(fields as Partial<T>);
  }

  override toStore(): T {
    const record = cutToLimits(this.values(), this.layout.limits);
    const { email, additional_email, notes } = record;
    return {
      ...record,
      email: email ?? '',
      additional_email: additional_email ?? '',
      notes: notesToStore(notes, this.stored().notes),
    };
  }
}
