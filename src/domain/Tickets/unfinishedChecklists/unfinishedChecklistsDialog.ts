import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { ChecklistProgress } from './unfinishedChecklists';

@Injectable({ providedIn: 'root' })
export class UnfinishedChecklistsDialog {
  private readonly dialogs = inject(DialogOpener);

  /** True when the user still wants to check out. */
  open(checklists: ChecklistProgress[]): DialogHandle<boolean> {
    const load = async () => (await import('./unfinishedChecklists')).ConfirmChecklistCheckOutModalController;
    return this.dialogs.open(load, { windowClass: 'confirmChecklistCheckOutModal', data: checklists });
  }
}
