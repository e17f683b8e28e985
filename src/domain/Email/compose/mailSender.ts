/*
 * Takes a draft through the steps before the mail request in a fixed order: permission and
 * recipient, daily limit, address check, PDF. A step that stops the mail makes `send` give false,
 * and errors thrown on the way end in a dialog and false as well. The recipient and address checks
 * also serve the saving of templates.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { parseAnswer } from '@/common/Requests/answer';
import { toFailure } from '@/common/Requests/requestFailure';
import { escapeMarkup, msg } from '@/common/Utils/msg';
import { EmailService } from '../emailService';
import { kindOfMail } from '../mailKinds';
import { UserEmailLimitsService } from '../userEmailLimitsService';
import { supportPhone } from '@/wiring/makers';
import { outgoingEmail, type MailDraft } from './mailDraft';
import { PdfAttacher } from './pdfAttacher';

const notSent = 'There was a problem sending your email. Please try again.';
const perhapsSent =
  'There was no reply, so your email may have been sent. Please check before you send it again.';
const limitReached = msg`You have reached the daily email limit.<br>Please contact support ${supportPhone}.`;

/** The site's words may hold "<br>", so they aren't escaped; the dialog drops unsafe markup. */
function siteWords(error: unknown, otherwise: string): string {
  // Only a non-empty string counts, so an answer without a `message`, or with one of another type,
  // gives `otherwise`.
  const words = parseAnswer(toFailure(error).body)?.['message'];
  return typeof words === 'string' && words ? words : otherwise;
}

/** The steps from "Send" to the web site's mail page. One that fails tells the user why. */
@Injectable({ providedIn: 'root' })
export class MailSender {
  private readonly email = inject(EmailService);
  private readonly limits = inject(UserEmailLimitsService);
  private readonly attacher = inject(PdfAttacher);
  private readonly user = inject(SignedInUser);
  private readonly modals = inject(ModalService);
  private readonly saving = inject(ScreenSave);

  /** True once the site has taken the mail. */
  async send(draft: MailDraft): Promise<boolean> {
    if (!this.saving.mayWrite() || !this.hasRecipient(draft)) return false;
    // Read before the first await, so that the comparison after the PDF step is with the user who
    // started the sending.
    const { userId, userAccessId } = this.user;
    let isOnItsWay = false;
    try {
      const kind = kindOfMail(draft.emailData);
      // The inner await keeps a failing alert request inside this try; a bare return would let its
      // rejection slip past the catch.
      if (!(await this.limits.allows(kind, userId))) return await this.reportLimit(kind, userId);
      const verified = this.email.verifyMultipleEmailsByString([...draft.to, ...draft.bcc].join(','));
      if (!(await this.passes(verified, notSent))) return false;
      // Null means that there is no PDF to attach, and the mail goes on. False means that making
      // it failed and the user has been told, so the test below must compare with false and not
      // just look for a falsy key.
      const attachmentKey = await this.attach(draft);
      // After a log-out meanwhile, it could go out in the next user's name.
      if (attachmentKey === false || !this.user.is(userAccessId)) return false;
      // Set right before the request, because a failure in an earlier step can't have sent the
      // mail and needs no warning that it may have.
      isOnItsWay = true;
      await this.email.sendEmail(outgoingEmail(draft, attachmentKey));
      return true;
    } catch (error) {
      console.error('Error: Could not send email', error);
      const { gotNoReply, status } = toFailure(error);
      // A status of 502 from the mail request leaves open whether the mail went out, so it gives
      // `perhapsSent`; 400 gives `notSent`, as does 502 from an earlier step. Words from the site
      // replace either text.
      const mayBeSent = isOnItsWay && (gotNoReply || status >= 500);
      return this.inform(siteWords(error, mayBeSent ? perhapsSent : notSent));
    }
  }

  confirmSent(): Promise<unknown> {
    return this.modals.openConfirmModal('Successfully Sent!');
  }

  /** Whether the addresses may be stored in a template. */
  async maySave(draft: MailDraft): Promise<boolean> {
    if (!this.hasRecipient(draft)) return false;
    const verified = this.email.verifyMultipleEmails([...draft.to, ...draft.bcc]);
    return this.passes(verified, 'Failed to Validate Email Addresses');
  }

  private hasRecipient({ to }: MailDraft): boolean {
    // `refuse` returns false, so the right-hand side both shows the message and supplies the
    // answer.
    return to.length > 0 || this.refuse('Enter an email address');
  }

  private passes(verified: Promise<void>, otherwise: string): Promise<boolean> {
    // The error's message quotes the address as it was typed, so it is escaped before the dialog
    // takes it as markup.
    return verified.then(
      () => true,
      (error: Error) => this.refuse(escapeMarkup(error.message || otherwise)),
    );
  }

  private async reportLimit(attemptType: string, userId: string): Promise<false> {
    const alert = { type: 'emailLimitAlert', userId, attemptType, ignoreValidation: true };
    await this.email.sendEmail(alert);
    return this.inform(limitReached);
  }

  private attach(draft: MailDraft): Promise<string | null | false> {
    return this.attacher.attach(draft).catch((error: unknown) => {
      console.error('Error: Could not attach the PDF', error);
      return this.refuse(siteWords(error, 'Failed to upload PDF'));
    });
  }

  private inform(markup: string): false {
    // The dialog isn't awaited, so the caller gets its false at once.
    this.modals.openConfirmModal(markup).catch(() => undefined);
    return false;
  }

  private refuse(markup: string): false {
    this.modals.openErrorModal(markup);
    return false;
  }
}
