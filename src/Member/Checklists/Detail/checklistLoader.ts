import { inject, Injectable, InjectionToken } from '@angular/core';
import { Resolvable, type Transition } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import type { ShownChecklist } from '@/domain/Checklists/checklist';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import type { StateName } from '@/wiring/stateName';

/** The checklist as it was read before its screen was entered. */
export const LOADED_CHECKLIST = new InjectionToken<ShownChecklist>('checklistData');

const screen: StateName = 'member.checklists.details';

/** Reads a checklist before its screen is entered, and not again when the user changes pages. */
@Injectable({ providedIn: 'root' })
export class ChecklistLoader {
  private readonly checklists = inject(ChecklistService);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);

  /** Entry hook of the checklist screen. After a failure the user is told, and the previous screen stays. */
  async enter(change: Transition): Promise<boolean | 'missing'> {
    const { checklistId } = change.params() as { checklistId: string };
    try {
      const [checklist] = await this.checklists.getChecklistByUserId(this.checklists.keyOf(checklistId));
      if (!checklist) return 'missing';
      change.addResolvable(Resolvable.fromData(LOADED_CHECKLIST, checklist), screen);
      return true;
    } catch {
      if (change.isActive() && this.online.onlineOrNotice()) {
        this.modals.openErrorModal('Error: Failed to load checklist');
      }
      return false;
    }
  }
}
