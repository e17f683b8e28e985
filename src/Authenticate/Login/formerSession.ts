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
  private isStillOpen = false;

  /** Resolves when no log-out can empty the storage any more. The web site is not waited for. */
  async end(): Promise<void> {
    this.storage.clearOnLoad();
    void this.endServerSession();
    await this.logouts.restoreAfterKill();
    await this.logouts.finished();
  }

  /** Before an online sign-in: if that fails to open its own session, the site's pages would use the former one. */
  endIfStillOpen(): void {
    if (this.isStillOpen) void this.endServerSession();
  }

  private async endServerSession(): Promise<void> {
    this.isStillOpen = false;
    try {
      await this.authenticate.logout();
    } catch {
      this.isStillOpen = true;
      return;
    }
    await this.session.setSession({ mobile: 'Y', mobileApp: this.storage.get(mobileAppConst) ?? 'N' });
  }
}
