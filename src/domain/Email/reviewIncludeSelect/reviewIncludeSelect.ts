/*
 * Asks which parts to include and collects the answer as one number, a bit for each part. The
 * masks are distinct powers of two, so any combination has its own sum: from 0 for nothing to 7
 * for all three.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { BrowserService } from '@/common/Utils/browserService';

/** Open it with `EmailService.openIncludeSelectModal`. */
@Component({
  selector: 'sv-review-include-select',
  templateUrl: './reviewIncludeSelect.html',
  styles: 'mat-checkbox { display: block; }',
  imports: [DialogTitle, MatButton, MatCheckbox],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewIncludeSelectController {
  protected readonly handle = inject<DialogHandle<number>>(DialogHandle);
  protected readonly title = inject(BrowserService).isMobile() ? 'Select to Include:' : 'Select to include:';
  /**
   * Must stand before `choices`, whose initialiser reads it. When false, the sum can't exceed 3.
   */
  private readonly showSignatureCheckbox = inject(DIALOG_DATA) as boolean;

  /** With the number that each adds to the answer. */
  protected readonly choices = [
    { name: 'Images', mask: 1 },
    { name: 'Notes', mask: 2 },
    ...(this.showSignatureCheckbox ? [{ name: 'Signatures', mask: 4 }] : []),
  ];
  protected included = 0;

  protected toggle(mask: number): void {
    // XOR adds a bit that is missing and removes one that is there: Images and Signatures give 1 ^
    // 4 = 5, and Images again gives 4. It doesn't look at the checkbox, so it must run once for
    // each change.
    this.included ^= mask;
  }
}
