/*
 * Opens the account that the earlier pages collected in SignUp. A tap runs signUp(), which leaves
 * the decision to openAccount() and then greets, offers the login or shows an error. Because a
 * reply can get lost, openAccount() relies on what the server says about the username and
 * password, not on the reply to the sign-up alone. The busy signal belongs to SignUp, so it also
 * holds for a second summary.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AnchorUISref, UISref } from '@uirouter/angular';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { ValidationService } from '@/common/Account/validationService';
import { ModalService } from '@/common/Dialogs/modalService';
import { CityStateZip } from '@/common/Filters/cityStateZip';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { msg } from '@/common/Utils/msg';
import { PhoneFilter } from '@/common/Widgets/phone/phoneFilter';
import { supportPhone } from '@/wiring/makers';
import type { StateName } from '@/wiring/stateName';
import { affiliateConst, referralIdConst } from '@/wiring/storageKeys';
import { SignUp } from '../signUp';
import { registrationRequest } from '../signUpAccount';

/** Shows what was entered, and opens the account. */
@Component({
  selector: 'sv-summary',
  templateUrl: './summary.html',
  styleUrl: './summary.scss',
  imports: [AnchorUISref, CityStateZip, PhoneFilter, UISref],
  host: { class: 'svSignUpPage' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SummaryController {
  private readonly history = inject(HistoryService);
  private readonly validation = inject(ValidationService);
  private readonly authenticate = inject(AuthenticateService);
  private readonly modals = inject(ModalService);
  private readonly storage = inject(LocalStorageService);
  private readonly shared = inject(SignUp);
  /**
   * Read once, when the page is made. Either may be null: registrationRequest() turns an absent or
   * non-numeric affiliateId into 0 and passes the referralId on as it is.
   */
  private readonly cameThrough = {
    affiliateId: this.storage.get(affiliateConst),
    referralId: this.storage.get(referralIdConst),
  };

  /**
   * A snapshot, not the signal. It keeps its values when keepNames() empties the shared record, so
   * the page and the login offer can still show the username.
   */
  protected readonly account = this.shared.account();
  protected readonly busy = this.shared.busy;
  protected readonly agreement: StateName = 'registration.agreement';

  constructor() {
    // A page that was loaded again has forgotten the account.
    if (!this.account.company || !this.account.username) {
      void inject(HistoryService).goToNoHistory('registration.account', {}, { location: 'replace' });
    }
  }

  protected async signUp(): Promise<void> {
    // Nothing is awaited between this check and the next line, so two quick taps can't both get
    // through.
    if (this.busy()) return;
    this.busy.set(true);
    // A username or password question that fails ends here as a plain failure. The user may tap
    // again, as the next try starts by asking the server anew.
    const outcome = await this.openAccount().catch(() => 'failed');
    // Busy stays set until greet() has left the page, so no tap can start another sign-up in
    // between.
    if (outcome === 'opened') return this.greet();
    this.busy.set(false);
    if (outcome === 'taken') await this.offerLogin();
    else this.modals.openErrorModal(`Failed to sign up, please call ${supportPhone}`);
  }

  private async openAccount(): Promise<'opened' | 'taken' | 'failed'> {
    const { username, password } = this.account;
    const isTaken = () => this.validation.matchUsername(username);
    // Asked before each try: a former one whose reply was lost, or another tab, may have opened this very account.
    if (!(await isTaken())) {
      // A false result may mean a refusal or a lost reply. If the username is still free, nothing
      // was opened; if it is taken now, the password has to decide.
      if (await this.register()) return 'opened';
      if (!(await isTaken())) return 'failed';
    }
    // The same username with the same password is taken for this very account, whichever try or
    // tab opened it.
    return (await this.authenticate.isOwnUsername(username, password)) ? 'opened' : 'taken';
  }

  /** Nothing leads back to the summary, which would have nothing to show. */
  private async greet(): Promise<void> {
    // The welcome page reads the names from the shared record, so they stay while the rest, with
    // the password, goes.
    this.shared.keepNames();
    await this.history.go('registration.welcome', { type: 'mobile_success' }, { location: 'replace' });
    this.history.clearHistory();
    this.busy.set(false);
  }

  private async register(): Promise<boolean> {
    const request = registrationRequest(this.account, this.cameThrough);
    // Only the text "true" counts as success. A failed request becomes "false" instead of a
    // rejection, so that openAccount() goes on to ask about the username again.
    return (await this.validation.register(request).catch(() => 'false')) === 'true';
  }

  private async offerLogin(): Promise<void> {
    const message = msg`An account with the username <b>${this.account.username}</b> exists already.<br>If you have just signed up, log in with it.`;
    const wantsLogin = await this.modals.openOkCancelModal(message, '', { okLabel: 'Log In' }).result;
    // Whoever declines stays on the summary with the record untouched, and can go back to choose
    // another username.
    if (!wantsLogin) return;
    // The browser may keep this page as it is, for the way back from the login.
    this.shared.keepNames();
    await this.history.go('authenticate.login');
  }
}
