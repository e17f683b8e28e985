/*
 * Takes a message from the user and sends it as an e-mail job of type "feedback". On success it
 * thanks the user and closes once that dialog is done; on failure it shows the reason and closes
 * at once. Either way the handle is closed, which is what the opener of the dialog waits for.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton, MatIconButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { ModalService } from '@/common/Dialogs/modalService';
import { parseAnswer } from '@/common/Requests/answer';
import { toFailure } from '@/common/Requests/requestFailure';
import { escapeMarkup } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import { Field } from '@/common/Widgets/field/field';
import { GrowTextArea } from '@/common/Widgets/growTextArea/growTextArea';
import { Icon } from '@/common/Widgets/icon/icon';
import { EmailService } from '@/domain/Email/emailService';

const notSent = 'There was a problem sending your email. Please try again.';

/** A message to the makers of the app. */
@Component({
  selector: 'sv-feedback',
  templateUrl: './feedback.html',
  styleUrl: './feedback.scss',
  host: { '[class.svBehindDialog]': 'isSent()' },
  imports: [Field, FormsModule, GrowTextArea, Icon, MatButton, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeedbackModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  private readonly email = inject(EmailService);
  private readonly modals = inject(ModalService);

  protected readonly message = signal('');
  protected readonly isSent = signal(false);

  protected readonly send = runOnce(async () => {
    // The server knows who writes and who reads feedback.
    const people = { sender: 'placeholder', recipients: ['placeholder'] };
    const job = { type: 'feedback', message: this.message(), ...people };
    try {
      await this.email.sendEmail(job);
    } catch (error) {
      console.error('Error: Could not send email', error);
      // An answer without a usable `message` leaves this empty, and `notSent` is shown instead.
      const words = parseAnswer(toFailure(error).body)?.['message'];
      // The dialog takes markup, so the server's text is escaped. It isn't awaited: the form
      // closes while the reason stays open.
      void this.modals.openConfirmModal(escapeMarkup(words || notSent));
      this.handle.close();
      return;
    }
    // Set before the thanks open, so that the host has its class for as long as they are shown.
    this.isSent.set(true);
    await this.modals.openConfirmModal('Thanks for<br>your feedback!', 'confirmModal feedbackConfirm', {
      buttonText: 'Close',
      dimmed: false,
    });
    this.handle.close();
  });
}
