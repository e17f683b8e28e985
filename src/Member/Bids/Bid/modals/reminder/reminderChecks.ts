/*
 * Checks the addresses and the text number of a reminder side by side, each only if its channel is
 * chosen, and gathers what is wrong in one list that both checks write to. An empty list lets the
 * number through; otherwise one dialog shows the problems together and the caller gets
 * `undefined`. A chosen number comes back in the cleaned form of the phone service where there is
 * one.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { toFailure } from '@/common/Requests/requestFailure';
import { msg } from '@/common/Utils/msg';
import { countryNamed } from '@/common/Widgets/phone/countryDialCodes';
import { PhoneService } from '@/common/Widgets/phone/phoneService';
import { EmailService } from '@/domain/Email/emailService';
import type { ReminderForm } from './reminderForm';

/** Has outside services check whom a reminder goes to. */
@Injectable({ providedIn: 'root' })
export class ReminderChecks {
  private readonly emails = inject(EmailService);
  private readonly phones = inject(PhoneService);
  private readonly modals = inject(ModalService);
  private readonly user = inject(SignedInUser);

  /** Gives the number to store, or nothing when something is wrong, which it tells the user. */
  async check({ byEmail, emails, byText, phone }: ReminderForm): Promise<string | undefined> {
    const problems: string[] = [];
    const note = (problem: string) => void problems.push(msg`<p>${problem}</p>`);
    // Any failure of the address check becomes a problem, while the number has gentler rules in
    // `checkNumber`. Only the second result is kept: without a text channel that is `phone` as it
    // stands.
    const [, number] = await Promise.all([
      byEmail && this.emails.verifyMultipleEmails([...emails]).catch((error: Error) => note(error.message)),
      byText ? this.checkNumber(phone, note) : phone,
    ]);
    if (!problems.length) return number;
    this.modals.openErrorModal(problems.join(''));
    return undefined;
  }

  /** One that can't be checked passes as it was typed. */
  private async checkNumber(phone: string, note: (problem: string) => void): Promise<string> {
    const country = countryNamed(this.user.record.country ?? '');
    try {
      const verdict = await this.phones.verifyMobileNumber(phone, country, { enforceMobile: true });
      if (verdict) return verdict.cleanNumber;
      // The typed number is still returned below, but the note makes `check` drop it.
      note('Invalid Text Number');
    } catch (error) {
      // A failure of another kind leaves no note, so the reminder can still be saved with the
      // typed number.
      if (toFailure(error).kind === 'refused') note('Failed to Contact Server');
    }
    return phone;
  }
}
