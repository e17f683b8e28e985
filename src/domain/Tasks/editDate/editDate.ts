/*
 * Lets the user pick another date for a status and hands it to the opener as the dialog's result.
 * It saves nothing itself: the edited date lives in a signal until save closes the dialog with it.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import type { WallClockDate } from '@/common/Time/wallClock';
import { BrowserService } from '@/common/Utils/browserService';
import { DateField } from '@/common/Widgets/dateField/dateField';

export interface EditDateData {
  date: WallClockDate;
  dateFormat: string;
  /** "Completed" or "Skipped". */
  status: string;
}

/**
 * False means that save was called with an empty date.
 */
export type EditDateResult = { statusDate: WallClockDate } | false | undefined;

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
  /**
   * Starts from the opener's date. Field initializers run in order, so this has to stay below
   * `data`.
   */
  protected readonly date = signal<WallClockDate | null>(this.data.date);

  protected save(field: DateField): void {
    // While the field reports a problem, the dialog stays open and nothing is returned.
    if (field.problem()) return;
    const statusDate = this.date();
    this.handle.close(statusDate ? { statusDate } : false);
  }
}
