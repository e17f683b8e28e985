/*
 * Puts the view of a sent e-mail's body into a dialog. The opener passes the body as the dialog's
 * data, which goes on to the view unchanged. Both ways of closing here give null, so the opener
 * has no choice of the user's to act on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import type { EmailBody } from './bodyMarkup';
import { EmailBodyView } from './emailBodyView';

/** A sent body on a desktop. Phones have the screen `member.viewEmail`. */
@Component({
  selector: 'sv-email-body-modal',
  template: `
    <sv-dialog-title text="Email" (closed)="handle.close(null)" />
    <sv-email-body-view [body]="body" />
    <div class="svDialogButtons"><button matButton="filled" (click)="handle.close(null)">Close</button></div>
  `,
  imports: [DialogTitle, EmailBodyView, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBodyModalController {
  protected readonly handle = inject<DialogHandle<null>>(DialogHandle);
  /**
   * The cast checks nothing at run time, so the opener must pass an `EmailBody`.
   */
  protected readonly body = inject(DIALOG_DATA) as EmailBody;
}
