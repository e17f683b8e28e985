/*
 * Lets the user pick another date for a status and hands the choice back through the dialog's
 * handle. The date lives in a signal that starts with the one given; saving reads it and closes
 * the dialog, unless the field is invalid.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { BrowserService } from '@/common/Utils/browserService';
import { DateField } from '@/common/Widgets/dateField/dateField';
import { DialogHandle } from '../dialogHandle';
import { DIALOG_DATA } from '../dialogOpener';
import { DialogTitle } from '../dialogTitle/dialogTitle';

export interface EditDateData {
  date: Date;
  dateFormat: string;
  /** "Completed" or "Skipped". */
  status: string;
}

/**
 * An object holds the new date; false means that nothing is to change.
 */
export type EditDateResult = { statusDate: Date } | false | undefined;

/** Changes the date on which something got its status. */
@Component({
  selector: 'sv-edit-date',
  templateUrl: './editDate.html',
  imports: [DateField, DialogTitle, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditDateCtrl {
  protected readonly handle = inject<DialogHandle<EditDateResult>>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as EditDateData;
  protected readonly isMobile = inject(BrowserService).isMobile();
  protected readonly date = signal<Date | null>(this.data.date);

  protected save(field: DateField): void {
    // The dialog stays open, so the entry can be corrected.
    if (field.isInvalid()) return;
    const statusDate = this.date();
    // An emptied field gives null here and closes with false, not with an empty date.
    this.handle.close(statusDate ? { statusDate } : false);
  }
}
