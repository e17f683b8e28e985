/*
 * Shows the legend in a dialog that "OK" closes without a result. The heading is hidden from view
 * but carries the handle's `titleId`, as a hidden element can still give a dialog its accessible
 * name.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { EmailStatusLegend } from './emailStatusLegend';

/** The legend as a dialog, for screens without a pointer to rest on it. */
@Component({
  selector: 'sv-email-status',
  template: `
    <h2 hidden [id]="handle.titleId">What the statuses mean</h2>
    <sv-email-status-legend />
    <div class="svDialogButtons"><button matButton="filled" (click)="handle.close()">OK</button></div>
  `,
  imports: [MatButton, EmailStatusLegend],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailStatusModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
}
