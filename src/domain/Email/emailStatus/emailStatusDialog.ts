/*
 * Opens the status legend as a dialog and returns the handle to it.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';

@Injectable({ providedIn: 'root' })
export class EmailStatusDialog {
  private readonly dialogs = inject(DialogOpener);

  /** What the icons in the e-mail history mean. */
  openEmailStatusModal(): DialogHandle {
    // The import runs only when `load` is called, so the dialog's code can stay in a separate
    // chunk until then.
    const load = async () =>
      (await import('@/domain/Email/emailStatus/emailStatus')).EmailStatusModalController;
    return this.dialogs.open(load, { windowClass: 'emailStatusModal' });
  }
}
