import { inject, Injectable } from '@angular/core';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { ValidationService } from '@/common/Account/validationService';
import { countryNamed } from '@/common/Widgets/phone/countryDialCodes';
import { PhoneService } from '@/common/Widgets/phone/phoneService';
import { EmailService } from '@/domain/Email/emailService';
import type { SignUpAccount } from '../signUpAccount';
import { contactProblem, invalidEmail, problem, type Problem, signInProblem } from './accountRules';

export interface Verdict {
  problem?: Problem;
  /** The company phone as it was verified. */
  numbers?: Pick<SignUpAccount, 'phone' | 'mobile'>;
  /** The company has an account already. */
  isKnown?: boolean;
}

/** Checks each part of the account form: by its rules first, then with the server. Rejects when that fails. */
@Injectable({ providedIn: 'root' })
export class AccountChecks {
  private readonly validation = inject(ValidationService);
  private readonly authenticate = inject(AuthenticateService);
  private readonly emails = inject(EmailService);
  private readonly phones = inject(PhoneService);

  async checkContact(account: SignUpAccount): Promise<Verdict> {
    const found = contactProblem(account);
    if (found) return { problem: found };
    const answers = await Promise.all([
      this.validation.checkDomain(account.email.split('@')[1]),
      this.emails.verifyAccountEmail(account.email),
    ]);
    if (answers.every(Boolean)) return {};
    return { problem: { ...invalidEmail(account), windowClass: 'emailValidationErrorModal' } };
  }

  async checkSignIn(account: SignUpAccount, countryName: string): Promise<Verdict> {
    const found = signInProblem(account);
    if (found) return { problem: found };
    const line = await this.phones.verifyMobileNumber(account.phone, countryNamed(countryName));
    if (!line) return { problem: problem('Invalid Phone Number', 'phone') };
    const numbers = { phone: line.cleanNumber, mobile: line.isMobile ? line.cleanNumber : '' };
    const [isTaken, isKnown] = await Promise.all([
      this.validation.matchUsername(account.username),
      this.validation.checkDuplicateAccount({ ...account, ...numbers }),
    ]);
    if (!isTaken) return { numbers, isKnown };
    // After a sign-up whose reply was lost, it is the user's own account that has the name.
    const isOwn = await this.authenticate.isOwnUsername(account.username, account.password);
    return isOwn
      ? { numbers, isKnown: true }
      : { numbers, problem: problem('Username already taken', 'username') };
  }
}
