import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { FollowUpReminder, FollowUpSchedule } from '@/domain/FollowUps/followUp';

@Injectable({ providedIn: 'root' })
export class FollowUpReminderDialog {
  private readonly dialogs = inject(DialogOpener);

  /** Sets when and how the user is reminded of a follow-up. The result is stored already; null on "Cancel". */
  open(reminderInfo: FollowUpSchedule): DialogHandle<FollowUpReminder | null> {
    const load = async () => (await import('./followUpReminderModal')).FollowUpReminderModalController;
    return this.dialogs.open(load, { windowClass: 'followUpReminderModal', data: reminderInfo });
  }
}
