/*
 * Asks for two yes-or-no answers in a dialog whose wording comes from the opener as a list of
 * strings. The answers live in two signals, and the result is either an object with both or a
 * plain 0. Two times "No" is still an object, hence truthy, and so differs from "Cancel".
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { BrowserService } from '@/common/Utils/browserService';

/** 1 is "Yes". */
type Answer = 0 | 1;

/** 0 on "Cancel". */
export type IncludeResult = { firstRadio: Answer; secondRadio: Answer } | 0;

/**
 * "PHOTOS TO INCLUDE" becomes "Photos to Include". "to" and "and" stay small even as the first
 * word.
 */
const titleCase = (text: string) =>
  text
    .toLowerCase()
    .split(' ')
    .map((word) => (word === 'to' || word === 'and' ? word : word.charAt(0).toUpperCase() + word.slice(1)))
    .join(' ');

/** Open it with `EmailService.openIncludeModal`. */
@Component({
  selector: 'sv-review-include',
  templateUrl: './reviewInclude.html',
  styles: `
    p {
      margin: var(--sv-space-4) 0 var(--sv-space-1);
      font-weight: 600;
    }
  `,
  imports: [DialogTitle, FormsModule, MatButton, MatRadioButton, MatRadioGroup],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewIncludeController {
  protected readonly handle = inject<DialogHandle<IncludeResult>>(DialogHandle);
  /**
   * Must stand before `title`, which reads the first string while the fields are being
   * initialised.
   */
  protected readonly modalStrings = inject(DIALOG_DATA) as string[];
  protected readonly title = inject(BrowserService).isMobile()
    ? this.modalStrings[0]
    : titleCase(this.modalStrings[0]);

  /**
   * An untouched question counts as 0.
   */
  protected readonly first = signal<Answer>(0);
  protected readonly second = signal<Answer>(0);
}
