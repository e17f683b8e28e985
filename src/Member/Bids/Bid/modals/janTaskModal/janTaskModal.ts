/*
 * Closes with the scope that belongs to the button pressed: both areas buttons give a word and
 * Cancel gives undefined. Nothing is stored here; the answer reaches the opener through the
 * handle.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';

/**
 * Undefined is a cancelled choice, not a third scope, so a caller has to check for it before it
 * saves the wording.
 */
export type TaskScope = 'all' | 'this' | undefined;

/** Asks where the wording of a janitorial task is to apply. */
@Component({
  selector: 'sv-jan-task-modal',
  template: `
    <h2 class="svDialogTitle" [id]="handle.titleId">Save the wording for</h2>
    <div class="svDialogChoices">
      <button matButton="tonal" (click)="handle.close('all')">All Areas</button>
      <button matButton="tonal" (click)="handle.close('this')">This Area Only</button>
      <button matButton (click)="handle.close(undefined)">Cancel</button>
    </div>
  `,
  styles: 'h2 { text-align: center; }',
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class JanTaskModalController {
  protected readonly handle = inject<DialogHandle<TaskScope>>(DialogHandle);
}
