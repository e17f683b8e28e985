import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { ScheduleSelection } from '@/domain/Schedules/scheduleSelection';

export interface ScheduleSelectData {
  /** Whole days from the selected day to today; negative for a day ahead. */
  dateDiff: number;
}

export interface ScheduleChoice {
  selection: ScheduleSelection;
  /** Of a customer or of one of its buildings. */
  customerName?: string;
}

/** Asks whose schedule shall be shown. */
@Injectable({ providedIn: 'root' })
export class ScheduleSelectDialog {
  private readonly dialogs = inject(DialogOpener);

  /** Nothing on "Cancel". */
  open(data: ScheduleSelectData): Promise<ScheduleChoice | undefined> {
    const load = async () => (await import('./scheduleSelect')).ScheduleSelectModalController;
    const dialog = this.dialogs.open<ScheduleChoice>(load, { windowClass: 'scheduleSelectModal', data });
    return dialog.result.catch(() => undefined);
  }
}
