/*
 * Turns the hash of a link into a user, takes a password for that user and moves on to the welcome
 * page. The constructor starts open(), which stores the user that setPassword() later needs. A
 * missing hash or an answer without a user id marks the link as expired, while a failed call marks
 * it as unread. The names that open() puts into SignUp are what the welcome page can greet with.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Transition } from '@uirouter/angular';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { HistoryService } from '@/common/Navigation/historyService';
import { parseAnswer } from '@/common/Requests/answer';
import { toFailure } from '@/common/Requests/requestFailure';
import { PasswordField } from '@/common/SignInPage/passwordField';
import { webApp } from '@/wiring/makers';
import { SignUp } from '../signUp';
import { isResetLink, passwordProblem } from './setupRules';

const failedText = 'The password could not be set. Please try again, or open the link once more.';
const mayBeSetText = 'Your password may have been set already. Please try to log in with it.';

interface LinkedUser {
  UserAccess__userAccessId: string;
  UserAccess__username: string;
}

/** Takes a first password, or a new one, from whoever has the link that the server sent. */
@Component({
  selector: 'sv-setup',
  templateUrl: './setup.html',
  imports: [PasswordField],
  host: { class: 'svSignUpPage', '[class.centred]': 'isExpired()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetupController {
  private readonly signUp = inject(SignUp);
  private readonly history = inject(HistoryService);
  private readonly authenticate = inject(AuthenticateService);

  /**
   * Taken from the path and not from the Transition, as the hash is. For example,
   * "?hash=1&reset=0" gives true and "?reset=&hash=1" gives false.
   */
  protected readonly isReset = isResetLink(inject(Location).path());
  protected readonly recovery = `${webApp}#/recover`;
  protected readonly login = `${webApp}#/login`;
  protected readonly user = signal<LinkedUser | undefined>(undefined);
  protected readonly isExpired = signal(false);
  /** The server didn't say whose link this is. */
  protected readonly isUnread = signal(false);
  protected readonly password = signal('');
  protected readonly repeated = signal('');
  protected readonly error = signal('');
  protected readonly mayBeSet = signal(false);

  constructor() {
    const { hash } = inject(Transition).params<{ hash?: string }>();
    // A constructor can't wait, so a rejection has to be caught here. As open() is async, an
    // answer that can't be parsed ends up here too.
    if (hash) this.open(hash).catch(() => this.isUnread.set(true));
    else this.isExpired.set(true);
  }

  protected async setPassword(user: LinkedUser): Promise<void> {
    // An empty result also removes the message of the former try. The length is checked first:
    // "shine" with "shin" is told to be too short, not to differ.
    this.error.set(passwordProblem(this.password(), this.repeated()));
    if (this.error()) {
      this.password.set('');
      this.repeated.set('');
      return;
    }
    try {
      await this.authenticate.setupPassword(user.UserAccess__userAccessId, this.password());
    } catch (error) {
      // Unclear means that the failure doesn't tell whether the server took the password. A broken
      // connection counts as such, a reply with status 403 doesn't.
      const { isUnclear } = toFailure(error);
      // If the server took a try whose reply was lost, the link is used up, and every further one is refused.
      this.error.set(!isUnclear && this.mayBeSet() ? mayBeSetText : failedText);
      // Set only after the message was chosen. A first lost reply therefore shows failedText, and
      // a refusal that follows it shows mayBeSetText. Nothing sets it back, so it holds for as
      // long as the page does.
      if (isUnclear) this.mayBeSet.set(true);
      return;
    }
    // These become the parameters of the welcome page, which leaves out its greeting when reset is
    // true.
    const flags = { type: 'password', altView: true, reset: this.isReset };
    // The link is used up, so nothing leads back to it.
    void this.history.goToNoHistory('registration.welcome', flags, { location: 'replace' });
  }

  private async open(hash: string): Promise<void> {
    const user = parseAnswer(await this.authenticate.getUserByHash(hash)) as LinkedUser | undefined;
    // The cast above checks nothing, so this line is what ensures that setPassword() has an id to
    // send.
    if (!user?.UserAccess__userAccessId) return this.isExpired.set(true);
    // Set before the names are asked for, so the form needn't wait for them.
    this.user.set(user);
    // For the greeting on the next page.
    const names = await this.authenticate.getEmployeeByUserAccessId(user.UserAccess__userAccessId);
    const { firstName: firstname = '', lastName: lastname = '' } = names ?? {};
    // setAccountData() fills up from the empty account, so without the spread the other fields
    // would be blanked.
    this.signUp.setAccountData({ ...this.signUp.account(), firstname, lastname });
  }
}
