/*
 * Takes the user from lookup to a new password with one button: `next` runs the handler of the
 * current step, and the handler moves `step` on once its own request has succeeded. What a handler
 * refuses goes into `error`, and what it throws reaches the same signal through `next`, so the
 * user stays on the step and can press again. The user found by the lookup is kept in `user`,
 * which the later steps read without checking, so none of them may run before `findUser` has set
 * it.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { AuthenticateService, type FoundUser } from '@/common/Account/authenticateService';
import { StoredCredential } from '@/common/Account/storedCredential';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { toFailure } from '@/common/Requests/requestFailure';
import { PasswordField } from '@/common/SignInPage/passwordField';
import { SignInPage } from '@/common/SignInPage/signInPage';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { runOnce } from '@/common/Utils/runOnce';
import { Autofocus } from '@/common/Widgets/autofocus/autofocus';
import { IntlTelInput } from '@/common/Widgets/phone/intlTelInput';
import { passResetConst, usernameExistsConst } from '@/wiring/storageKeys';
import { troubleOf } from '../signInTexts';
import { channelFor, channelsOf, type CodeChannel } from './codeChannel';
import { passwordProblem } from './passwordProblem';
import { PasswordReset } from './passwordReset';

/**
 * `channel` is skipped when the lookup settles the way, but a resend leads there in any case.
 */
type Step = 'lookup' | 'channel' | 'code' | 'reset';

/** Longest number that any country has. */
const longestNumber = 15;

/**
 * Finds the account, proves by a code that it is the user's, and then shows the username or takes a new
 * password and signs in with it.
 */
@Component({
  selector: 'sv-recover',
  templateUrl: './recover.html',
  imports: [Autofocus, IntlTelInput, MatRadioButton, MatRadioGroup, PasswordField, SignInPage],
  providers: [PasswordReset],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecoverController {
  /**
   * Focus is asked for after an `await`, outside the injection context, so `afterNextRender` must
   * be handed the injector.
   */
  private readonly injector = inject(Injector);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly authenticate = inject(AuthenticateService);
  private readonly credential = inject(StoredCredential);
  /**
   * Provided by this component, so its memory of uncertain passwords spans the tries on this
   * screen and ends with it.
   */
  private readonly passwordReset = inject(PasswordReset);

  /** Somebody who doesn't know their username is shown it, and nothing more. */
  protected readonly setsPassword = this.storage.takeOnce(usernameExistsConst) !== 'false';
  protected readonly lookupLabel = this.setsPassword ? 'Username or Email' : 'Email';
  protected readonly step = signal<Step>('lookup');
  protected readonly error = signal('');

  protected readonly byMobile = signal(false);
  protected readonly lookup = signal('');
  /**
   * Reading a required child that isn't drawn throws, so `findUser` touches it only when
   * `byMobile` is set.
   */
  private readonly mobile = viewChild.required(IntlTelInput);
  protected readonly user = signal<FoundUser | undefined>(undefined);
  protected readonly channels = computed(() => channelsOf(this.user()));
  protected readonly channel = signal<CodeChannel>('phone');
  protected readonly codeAddress = computed(
    () => this.channels().find(({ name }) => name === this.channel())?.address,
  );
  protected readonly isResend = signal(false);
  protected readonly code = signal('');
  protected readonly username = signal('');
  protected readonly password = signal('');
  protected readonly confirmation = signal('');
  private readonly passwordField = viewChild(PasswordField);

  protected readonly button = computed(() => {
    if (this.step() === 'channel') return this.isResend() ? 'Resend' : 'Send';
    return this.step() === 'reset' ? 'Reset Password' : 'Continue';
  });

  constructor() {
    inject(PageBackground).svBackgroundClass.set('svBlueBackground');
  }

  /** A second tap would send a second code, and the first to arrive would be worth nothing. */
  protected readonly next = runOnce(async () => {
    // The methods are taken off the instance here, hence the `call(this)` below.
    const steps = { lookup: this.findUser, channel: this.sendCode, code: this.checkCode, reset: this.reset };
    try {
      await steps[this.step()].call(this);
    } catch (error) {
      this.error.set(troubleOf(toFailure(error)));
    }
  });

  /**
   * Sends nothing yet: the user and the last channel are kept, and the code goes out with the next
   * press.
   */
  protected resend(): void {
    this.error.set('');
    this.isResend.set(true);
    this.step.set('channel');
  }

  protected async backToLogin(): Promise<void> {
    // Another username drops the stored password, without which nobody can sign in offline.
    if (this.username()) await this.credential.changeUsername(this.username());
    // Comes after the change of username, because the login screen reads the stored credential as
    // it starts.
    await this.history.go('authenticate.login');
  }

  private async findUser(): Promise<void> {
    this.error.set('');
    const isMobile = this.byMobile();
    const value = isMobile ? this.mobile().handler.getCleanNumber() : this.lookup();
    // 15 digits pass and 16 are refused before any request.
    if (isMobile && value.length > longestNumber) return this.error.set('Phone number length exceeded');
    const [user] = await this.authenticate.lookupUser({ isMobile, value });
    // An empty reply leaves `user` undefined, and a user may have no usable channel; both end as
    // no match.
    const channel = user && channelFor(user);
    if (!channel) return this.error.set('Sorry, no match');
    this.user.set(user);
    if (channel === 'choice') {
      this.channel.set('phone');
      this.step.set('channel');
    } else {
      this.channel.set(channel);
      // Awaited, so one press covers lookup and sending. If the sending fails, the step is still
      // `lookup` and the next press looks the user up again.
      await this.sendCode();
    }
  }

  private async sendCode(): Promise<void> {
    const { userAccessId, employeeId } = this.user()!;
    await this.authenticate.sendRecoveryCode(this.channel(), userAccessId, employeeId);
    this.error.set('');
    this.step.set('code');
  }

  private async checkCode(): Promise<void> {
    // An empty reply means a wrong code. A match brings the username, which the login needs and
    // the user may not have typed, having searched by email or phone.
    const [match] = await this.authenticate.verifyRecoveryCode(this.user()!.userAccessId, this.code());
    this.error.set(match ? '' : 'Sorry, code not valid');
    if (!match) return;
    this.username.set(match.username);
    this.step.set('reset');
    // The password field is drawn only after the step has changed, so it can't take the focus yet.
    afterNextRender(() => this.passwordField()?.focus(), { injector: this.injector });
  }

  private async reset(): Promise<void> {
    // Also clears the old message when the passwords pass. Five characters stop here, without
    // using up the code.
    this.error.set(passwordProblem(this.password(), this.confirmation()));
    if (this.error()) return;
    const result = await this.passwordReset.run(this.user()!.userAccessId, this.username(), this.password());
    // Compared with `undefined` because that is what tells the two results apart; past this line
    // `state` is certain to be there.
    if (result.problem !== undefined) return this.error.set(result.problem);
    this.storage.set(passResetConst, '1');
    await this.history.go(result.state);
  }
}
