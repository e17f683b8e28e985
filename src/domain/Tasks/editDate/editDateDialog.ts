import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { WallClockDate } from '@/common/Time/wallClock';
import type { EditDateData, EditDateResult } from './editDate';

@Injectable({ providedIn: 'root' })
export class EditDateDialog {
  private readonly dialogs = inject(DialogOpener);

  /** The date on which something got its status. False when the user emptied the field, nothing on "Cancel". */
  openEditDateModal(date: WallClockDate, dateFormat: string, status: string): DialogHandle<EditDateResult> {
    const load = async () => (await import('@/domain/Tasks/editDate/editDate')).EditDateCtrl;
    const data: EditDateData = { date, dateFormat, status };
    return this.dialogs.open(load, { windowClass: 'editStatusModal', data });
  }
}
