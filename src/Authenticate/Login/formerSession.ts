import { inject, Injectable } from '@angular/core';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { LogoutService } from '@/common/Account/logoutService';
import { SessionService } from '@/common/Account/sessionService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { mobileAppConst } from '@/wiring/storageKeys';

/** What an app that was closed without logging out has left behind, on the phone and at the web site. */
@Injectable({ providedIn: 'root' })
export class FormerSession {
  private readonly storage = inject(LocalStorageService);
  private readonly logouts = inject(LogoutService);
  private readonly authenticate = inject(AuthenticateService);
  private readonly session = inject(SessionService);
  private serverSession = Promise.resolve();

  end(): void {
    this.storage.clearOnLoad();
    this.serverSession = this.endServerSession();
  }

  /** Settles when no log-out can empty the storage any more. */
  endedHere(): Promise<void> {
    return this.logouts.finished();
  }

  /** A new session must wait for this, or the end of the former one, arriving late, ends it too. */
  endedAtServer(): Promise<void> {
    return this.serverSession;
  }

  private async endServerSession(): Promise<void> {
    try {
      await this.authenticate.logout();
    } catch {
      return; // Without a connection the session stays, until the next sign-in takes its place.
    }
    await this.session.setSession({ mobile: 'Y', mobileApp: this.storage.get(mobileAppConst) ?? 'N' });
  }
}
