/*
 * Shows how far each checklist has come, as in "2 of 12", and asks whether the user still wants to
 * check out. The list arrives through `DIALOG_DATA`, and the answer leaves through the dialog's
 * handle. "Yes" closes with true, while "No" and the title's close button both give false.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import type { ChecklistProgress } from '@/domain/Checklists/checklist';

/** Warns at a check-out that the user's checklists of the ticket aren't finished. */
@Component({
  selector: 'sv-unfinished-checklists',
  template: `
    <sv-dialog-title
      [text]="checklists.length > 1 ? 'Checklists' : 'Checklist'"
      (closed)="handle.close(false)"
    />
    <div role="status">
      <ul>
        @for (each of checklists; track $index) {
          <li [class.unfinished]="+each.completedTasks !== +each.numTasks">
            {{ each.completedTasks }} of {{ each.numTasks }}
          </li>
        }
      </ul>
      <p class="svDialogMessage">Still Want to Check Out?</p>
    </div>
    <div class="svDialogButtons">
      <button matButton="text" (click)="handle.close(false)">No</button>
      <button matButton="filled" (click)="handle.close(true)">Yes</button>
    </div>
  `,
  styles: `
    ul {
      margin: 0 0 var(--sv-space-4);
      padding: 0;
      font-size: var(--sv-text-large);
      text-align: center;
      list-style: none;
    }

    .unfinished {
      color: var(--sv-danger);
      font-weight: 600;
    }
  `,
  imports: [DialogTitle, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmChecklistCheckOutModalController {
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);
  /**
   * The cast is unchecked, so the opener has to pass an array. Finished checklists are listed too,
   * and the plural title counts them. The template's `+` turns both counts into numbers, so '3' of
   * 3 isn't marked as unfinished.
   */
  protected readonly checklists = inject(DIALOG_DATA) as ChecklistProgress[];
}
