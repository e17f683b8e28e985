/*
 * Decides whether a user may check out of a ticket, and asks only if one of the checklists in use
 * there is unfinished. `mayCheckOut` reads the progress, compares the counts, and either answers
 * true at once or waits for the dialog that `open` shows.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { ChecklistProgress } from '@/domain/Checklists/checklist';
import { ChecklistService } from '@/domain/Checklists/checklistService';

/**
 * Imported on demand, and shared by `fetch` and `open` so that both mean the same component.
 */
const load = async () => (await import('./unfinishedChecklists')).ConfirmChecklistCheckOutModalController;

@Injectable({ providedIn: 'root' })
export class UnfinishedChecklistsDialog {
  private readonly dialogs = inject(DialogOpener);
  private readonly checklists = inject(ChecklistService);
  private readonly user = inject(SignedInUser);
  private readonly saving = inject(ScreenSave);

  /** Warns only when something is unfinished. False keeps the user checked in. */
  async mayCheckOut(ticketId: string): Promise<boolean> {
    const { userAccessId } = this.user;
    const read = () => this.checklists.getInUseChecklistInfoForTicket({ ticketId, userAccessId });
    // The dialog's code is fetched along with the data, so both are there before the question is
    // asked. If either fails, `mayCheckOut` rejects.
    const [checklists] = await this.saving.readFirst(() => Promise.all([read(), this.dialogs.fetch(load)]));
    // Null gives undefined and an empty list gives false, so both let the user go.
    const isUnfinished = checklists?.some(
      ({ completedTasks, numTasks }) => Number(completedTasks) !== Number(numTasks),
    );
    return isUnfinished ? this.open(checklists).result : true;
  }

  /** True when the user still wants to check out. */
  open(checklists: ChecklistProgress[]): DialogHandle<boolean> {
    return this.dialogs.open(load, { windowClass: 'confirmChecklistCheckOutModal', data: checklists });
  }
}
