/*
 * Lets the user edit a prepared e-mail in a dialog and sends it from there. The dialog's data
 * becomes a draft in one signal; the form reports edits as partial fields, which are merged into
 * it, and "Send" passes on whatever the signal holds when the save runs. The title's close and
 * "Cancel" both give the opener false. While a save is busy, the whole content is inert.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { ComposerInputs } from '../composerInputs';
import { preparedDraft, type MailText } from './mailDraft';
import { MailForm } from './mailForm';
import { MailSender } from './mailSender';

/** The composer as a dialog, for an e-mail that its opener has prepared. Its result tells whether that was sent. */
@Component({
  selector: 'sv-email-modal',
  template: `
    <div [attr.inert]="saving.busy() || null">
      <sv-dialog-title text="Email" (closed)="handle.close(false)" />
      <sv-mail-form class="svForm" [draft]="draft()" (edited)="change($event)" />
      <div class="svDialogButtons">
        <button matButton="text" (click)="handle.close(false)">Cancel</button>
        <button matButton="filled" [disabled]="saving.busy()" (click)="send()">
          {{ saving.busy() ? 'Sending' : 'Send' }}
        </button>
      </div>
    </div>
  `,
  imports: [DialogTitle, MailForm, MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailModalController {
  protected readonly handle = inject<DialogHandle<boolean>>(DialogHandle);
  protected readonly saving = inject(ScreenSave);
  private readonly sender = inject(MailSender);

  protected readonly draft = signal(preparedDraft(inject(DIALOG_DATA) as ComposerInputs));

  protected change(fields: Partial<MailText>): void {
    // A new object is needed: a signal compares by identity, so a draft changed in place would not
    // reach the form. Fields that the edit leaves out keep their values.
    this.draft.update((draft) => ({ ...draft, ...fields }));
  }

  protected send(): Promise<void> {
    // The dialog gets its result before the confirmation opens. A rejection of the confirmation is
    // swallowed, so it can't surface as an unhandled one.
    const leave = () => {
      this.handle.close(true);
      this.sender.confirmSent().catch(() => undefined);
    };
    return this.saving.leaveAfter(() => this.sender.send(this.draft()), leave, 'Sending');
  }
}
