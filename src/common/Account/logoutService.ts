import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { desktopAppConst, mobileAppConst, signInIdConst } from '@/wiring/storageKeys';
import { SignedInUser } from './signedInUser';
import { SignedOutMarks } from './signedOutMarks';
import { SignInLoop } from './signInLoop';
import { StoredCredential } from './storedCredential';

/** A partial log-out leaves the credential, so that the login screen can sign in again by itself. */
export type Clearing = 'full' | 'partial';

/** The one way in which a session ends. */
@Injectable({ providedIn: 'root' })
export class LogoutService {
  private readonly history = inject(HistoryService);
  private readonly screen = inject(CurrentScreen);
  private readonly browser = inject(BrowserService);
  private readonly storage = inject(LocalStorageService);
  private readonly credential = inject(StoredCredential);
  private readonly events = inject(AppEvents);
  private readonly dialogs = inject(DialogOpener);
  private readonly user = inject(SignedInUser);
  private readonly marks = inject(SignedOutMarks);
  private readonly loop = inject(SignInLoop);
  private readonly unfinished: (() => Promise<void>)[] = [];
  private running?: Promise<void>;
  private restored?: Promise<void>;

  /** A log-out that is running already decides everything, the kind of clearing included. */
  logout(error?: string, clearing: Clearing = 'full'): void {
    this.start(() => this.run(error, clearing));
  }

  /**
   * A full log-out with requests that still need the token. They are part of it, so neither a 403 to them nor a
   * kill while they wait keeps the user signed in. `lastRequests` must not reject.
   */
  logoutAfter(lastRequests: () => Promise<void>): void {
    const all = [lastRequests, ...this.unfinished];
    this.start(() => this.run(undefined, 'full', () => Promise.all(all.map((step) => step()))));
  }

  /** For a service with work under way that such a log-out has to wait for. `work` must not reject. */
  finishFirst(work: () => Promise<void>): void {
    this.unfinished.push(work);
  }

  /** For automatic checks: acts only while a signed-in screen is showing. */
  forceLogout(error?: string, clearing: Clearing = 'full'): void {
    // Each request under way forces it once more. By then a message may be open that says what has failed.
    if (!this.screen.isSignedIn() || this.running) return;
    this.dialogs.dismissAll();
    this.logout(error, clearing);
  }

  /** Resolves once no log-out is running and what it clears is gone. */
  async finished(): Promise<void> {
    await this.running;
  }

  /** Repeats a log-out that local storage forgot when the app was killed. Checks once for each start. */
  restoreAfterKill(): Promise<void> {
    return (this.restored ??= this.clearIfSignedOut());
  }

  private start(logout: () => Promise<void>): void {
    this.running ??= logout().finally(() => (this.running = undefined));
  }

  private async run(
    error: string | undefined,
    clearing: Clearing,
    lastRequests?: () => Promise<unknown>,
  ): Promise<void> {
    if (error) console.error(error);
    this.events.emit('loggedOut');
    if (clearing === 'partial') this.loop.noteSessionEnd();
    // Before the login screen says "Logged out", since the app may be killed right after that.
    else await Promise.all([this.credential.forgetPassword(), this.markSignedOut()]);
    if (lastRequests) await lastRequests();
    // Should that fail, the session ends all the same: a signed-in screen has nothing left to use it with.
    await this.history.go('authenticate.login', this.loginParams());
    if (clearing === 'partial') this.storage.clearOnLoad();
    else this.storage.clear();
  }

  private async markSignedOut(): Promise<void> {
    const signIn = this.appSignIn();
    if (signIn) await this.marks.add(signIn);
  }

  private async clearIfSignedOut(): Promise<void> {
    const signIn = this.appSignIn();
    if (!signIn || !(await this.marks.has(signIn))) return;
    // Somebody has signed in meanwhile.
    if (this.appSignIn() !== signIn) return;
    this.storage.clear();
    await this.credential.forgetPassword();
  }

  /** The web site has no local database. A sign-in of an earlier version goes by its user. */
  private appSignIn(): string | undefined {
    const user = this.browser.isMobileApp() ? this.user.find() : null;
    return user ? (this.storage.get(signInIdConst) ?? user.userAccessId) : undefined;
  }

  private loginParams() {
    if (!this.browser.isMobile()) return { logout: '1' };
    const yesOrNo = (value: string | null) => (value === 'Y' ? 'Y' : 'N');
    return {
      logout: 'Y',
      app: yesOrNo(this.storage.get(mobileAppConst)),
      desktop: yesOrNo(this.storage.get(desktopAppConst)),
    };
  }
}
