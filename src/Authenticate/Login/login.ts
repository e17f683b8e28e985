import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignInLoop } from '@/common/Account/signInLoop';
import { isMaintenancePage } from '@/common/Account/Steps/isMaintenancePage';
import { StoredCredential, type Credential } from '@/common/Account/storedCredential';
import { ValidationService } from '@/common/Account/validationService';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import { PasswordField } from '@/common/SignInPage/passwordField';
import { SignInPage } from '@/common/SignInPage/signInPage';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import { runOnce } from '@/common/Utils/runOnce';
import { incomingAlertConst, mobileAppConst, usernameConst, usernameExistsConst } from '@/wiring/storageKeys';
import { signInTexts, troubleOf } from '../signInTexts';
import { FormerSession } from './formerSession';
import { noMaintenance } from './maintenanceNotice';
import { MaintenanceService } from './maintenanceService';
import { SignIn } from './signIn';

/** Leaves the platform time to fill the fields, and a notice that opens the app time to say so. */
const settleTime = 500;
/** A notice that can't be opened leaves the user here; after this they may sign in themselves. */
const noticeTime = 20_000;

/** Where every use of the app begins: first the username, then the password. */
@Component({
  selector: 'sv-login',
  templateUrl: './login.html',
  imports: [PasswordField, SignInPage],
  providers: [MaintenanceService, SignIn],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginController {
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);
  private readonly history = inject(HistoryService);
  private readonly storage = inject(LocalStorageService);
  private readonly loop = inject(SignInLoop);
  private readonly network = inject(NetworkService);
  private readonly credential = inject(StoredCredential);
  private readonly validation = inject(ValidationService);
  private readonly maintenances = inject(MaintenanceService);
  private readonly former = inject(FormerSession);
  private readonly signIns = inject(SignIn);

  protected readonly texts = signInTexts;
  protected readonly username = signal('');
  protected readonly password = signal('');
  /** The username has been matched, so the password is next. */
  protected readonly usernameExists = signal(false);
  protected readonly messageText = signal('');
  protected readonly maintenance = this.maintenances.notice;
  protected readonly openingNotice = signal(false);
  private readonly passwordField = viewChild(PasswordField);

  /** Of the last sign-in. Its password counts until the user touches the password field. */
  private kept: Credential = { username: '', password: '' };

  constructor() {
    const { app, logout } = inject(UIRouterGlobals).params as { app?: string; logout?: string };
    if (app === 'Y') this.storage.set(mobileAppConst, 'Y');
    if (logout === 'Y') this.messageText.set(this.signIns.loopReason || signInTexts.loggedOut);
    const events = inject(AppEvents);
    events.on('appResumed', () => void this.signInByItself(), this.destroyRef);
    // The word that the user was removed may come after the refusal that led here.
    events.on('loggedOut', () => this.forgetKeptPassword(), this.destroyRef);
    void this.start();
  }

  protected readonly signIn = runOnce(async () => {
    const credential = { username: this.username(), password: this.password() || this.keptPassword() };
    this.messageText.set('');
    this.messageText.set(await this.signIns.run(credential));
    // The cover has taken the focus.
    if (this.messageText() && this.password()) this.focusPassword();
  });

  protected readonly matchUsername = runOnce(async () => {
    this.messageText.set('');
    const username = this.username();
    if (!username) return;
    try {
      const isKnown = await this.isKnown(username);
      // Whoever answers is no longer in maintenance.
      this.maintenance.set(noMaintenance);
      if (isKnown) this.askForPassword();
      else this.messageText.set(signInTexts.noUsername);
    } catch (error) {
      const failure = toFailure(error);
      if (isMaintenancePage(failure.body)) await this.maintenances.isServiceOpen();
      if (!this.maintenance().isActive) this.messageText.set(troubleOf(failure));
    }
  });

  protected next(): void {
    void (this.usernameExists() ? this.signIn() : this.matchUsername());
  }

  protected editUsername(): void {
    this.usernameExists.set(false);
    this.password.set('');
  }

  /** Only what is typed counts from now on. */
  protected forgetKeptPassword(): void {
    this.kept = { ...this.kept, password: '' };
  }

  /** The recovery screen offers a new password only to somebody who knows their username. */
  protected recover(): void {
    this.storage.set(usernameExistsConst, this.usernameExists() ? 'true' : 'false');
    void this.history.go('authenticate.recover');
  }

  private async start(): Promise<void> {
    await this.former.end();
    this.kept = await this.credential.read();
    this.username.update((typed) => typed || this.kept.username);
    await pause(settleTime);
    if (this.destroyRef.destroyed) return;
    if (this.storage.get(incomingAlertConst)) this.waitForNotice();
    else await this.signInByItself();
  }

  private async signInByItself(): Promise<void> {
    const isServiceOpen = await this.maintenances.isServiceOpen();
    if (this.maintenance().isActive) this.messageText.set('');
    const { username, password } = this.kept;
    const isReady = password && username === this.username() && !this.storage.get(incomingAlertConst);
    if (!isServiceOpen || !isReady || this.signIns.loopReason || this.destroyRef.destroyed) return;
    this.loop.noteAutomaticSignIn();
    await this.signIn();
  }

  /** A notice that was tapped signs in and leaves this screen by itself, unless it can't be opened. */
  private waitForNotice(): void {
    this.openingNotice.set(true);
    const timer = setTimeout(() => {
      this.openingNotice.set(false);
      this.storage.remove(incomingAlertConst);
      void this.signInByItself();
    }, noticeTime);
    this.destroyRef.onDestroy(() => clearTimeout(timer));
  }

  /** Offline the phone knows the username of its last sign-in. */
  private async isKnown(username: string): Promise<boolean> {
    if (this.network.isOfflineApp()) return username === this.storage.get(usernameConst);
    return this.validation.matchUsername(username);
  }

  private askForPassword(): void {
    this.usernameExists.set(true);
    // To touch the field would give up the kept password.
    if (!this.keptPassword()) this.focusPassword();
  }

  private focusPassword(): void {
    if (this.destroyRef.destroyed) return;
    afterNextRender(() => this.passwordField()?.focus(), { injector: this.injector });
  }

  private keptPassword(): string {
    return this.username() === this.kept.username ? this.kept.password : '';
  }
}
