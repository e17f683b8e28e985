/*
 * Offers two ways to get a photo and closes with the number of the choice: 1 to take one, 2 to
 * import one, 0 to cancel. "Cancel" thus resolves the handle's result with a falsy value and
 * doesn't reject it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '../dialogHandle';

/** Camera, library or neither. */
export type ImageSource = 1 | 2 | 0;

@Component({
  selector: 'sv-image-select-dialog',
  template: `
    <div class="svDialogChoices">
      <button matButton="filled" (click)="handle.close(1)">Take Photo</button>
      <button matButton="tonal" (click)="handle.close(2)">Import Photo</button>
      <button matButton="text" (click)="handle.close(0)">Cancel</button>
    </div>
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageSelectDialog {
  protected readonly handle = inject<DialogHandle<ImageSource>>(DialogHandle);
}
