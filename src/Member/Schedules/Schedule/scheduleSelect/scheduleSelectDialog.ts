/*
 * Opens the selection dialog and hands its result back as a promise.
 */
import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { ScheduleChoice, ScheduleSelectData } from './scheduleSelect';

/** Asks whose schedule shall be shown. */
@Injectable({ providedIn: 'root' })
export class ScheduleSelectDialog {
  private readonly dialogs = inject(DialogOpener);

  /** Nothing on "Cancel". */
  open(data: ScheduleSelectData): Promise<ScheduleChoice | undefined> {
    // Imported on demand, so the dialog's code loads apart from its callers; the import above
    // brings types only.
    const load = async () => (await import('./scheduleSelect')).ScheduleSelectModalController;
    const dialog = this.dialogs.open<ScheduleChoice>(load, { windowClass: 'scheduleSelectModal', data });
    // A rejected result becomes undefined, so callers need no catch.
    return dialog.result.catch(() => undefined);
  }
}
