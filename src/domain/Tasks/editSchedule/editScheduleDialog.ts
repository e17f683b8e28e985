/*
 * Opens the schedule editor and hands the caller a handle to its result. The component is imported
 * when a dialog needs it; the import at the top brings in types alone, which keeps it that way.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { EditScheduleData, ScheduleEditResult } from './editSchedule';

@Injectable({ providedIn: 'root' })
export class EditScheduleDialog {
  private readonly dialogs = inject(DialogOpener);

  /** The dialog loads and saves the schedule itself. Nothing on "Cancel". */
  openEditScheduleModal(data: EditScheduleData): DialogHandle<ScheduleEditResult | undefined> {
    const load = async () => (await import('./editSchedule')).EditScheduleCtrl;
    return this.dialogs.open(load, { windowClass: 'editScheduleModal', data });
  }
}
