import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';

@Component({
  selector: 'sv-check-out-modal',
  template: `
    <div class="svDialogChoices">
      <button matButton="text" (click)="handle.close(false)">Cancel</button>
    </div>
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckOutModalController {
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);
}
