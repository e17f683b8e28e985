import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { desktopAppConst, mobileAppConst } from '@/wiring/storageKeys';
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
  private running: Promise<void> | undefined;

  /** A log-out that is running already decides everything, the kind of clearing included. */
  logout(error?: string, clearing: Clearing = 'full'): void {
    this.running ??= this.run(error, clearing).finally(() => (this.running = undefined));
  }

  /** For automatic checks: acts only while a signed-in screen is showing. */
  forceLogout(error?: string, clearing: Clearing = 'full'): void {
    if (!this.screen.isSignedIn()) return;
    this.dialogs.dismissAll();
    this.logout(error, clearing);
  }

  /** Resolves once no log-out is running and what it clears is gone. */
  async finished(): Promise<void> {
    await this.running;
  }

  private async run(error: string | undefined, clearing: Clearing): Promise<void> {
    if (error) console.error(error);
    this.events.emit('loggedOut');
    // At once, so that an app that is closed now doesn't sign in by itself when it opens again.
    const forgotten = clearing === 'full' ? this.credential.forgetPassword() : undefined;
    // Should that fail, the session ends all the same: a signed-in screen has nothing left to use it with.
    await this.history.go('authenticate.login', this.loginParams());
    if (clearing === 'partial') this.storage.clearOnLoad();
    else this.storage.clear();
    await forgotten;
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
