import { inject, Injectable } from '@angular/core';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { LoginService } from '@/common/Account/loginService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { SignInLoop } from '@/common/Account/signInLoop';
import { isMaintenancePage } from '@/common/Account/Steps/isMaintenancePage';
import { StoredCredential, type Credential } from '@/common/Account/storedCredential';
import { TokenService } from '@/common/Account/tokenService';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { pause } from '@/common/Utils/pause';
import type { StateName } from '@/wiring/stateName';
import { reasonOf, signInTexts } from '../signInTexts';
import { FirstScreen } from './firstScreen';
import { FormerSession } from './formerSession';
import { noMaintenance } from './maintenanceNotice';
import { MaintenanceService } from './maintenanceService';
import { checkOffline } from './offlineSignIn';

/** Before each new try while the server is in maintenance and its notice doesn't say so. */
const maintenancePauses = [0, 1000, 3000, 9000];

/** Leads into the app. Each way gives what to tell the user, which is nothing once the app is open. */
@Injectable()
export class SignIn {
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly authenticate = inject(AuthenticateService);
  private readonly logins = inject(LoginService);
  private readonly tokens = inject(TokenService);
  private readonly credential = inject(StoredCredential);
  private readonly maintenance = inject(MaintenanceService);
  private readonly firstScreen = inject(FirstScreen);
  private readonly former = inject(FormerSession);

  /** Why the login screen must not sign in by itself this time; empty when it may. */
  readonly loopReason = inject(SignInLoop).takeIsLooping() ? this.causeOfLoop() : '';

  run(typed: Credential): Promise<string> {
    return this.network.isOfflineApp() ? this.runOffline(typed) : this.runOnline(typed);
  }

  /** A token that is expired when it arrives means that the phone's clock is ahead. */
  private causeOfLoop(): string {
    return this.tokens.isExpired() ? signInTexts.keepsExpiring : signInTexts.keepsRefusing;
  }

  private async runOnline({ username, password }: Credential): Promise<string> {
    const isMobileApp = this.browser.isMobileApp();
    this.former.endIfStillOpen();
    for (const time of maintenancePauses) {
      await pause(time);
      const { state, failure } = await this.authenticate.completeLogin(username, password, isMobileApp);
      if (!failure) return this.open(state);
      if (!isMaintenancePage(failure.body)) {
        this.maintenance.notice.set(noMaintenance);
        return reasonOf(failure);
      }
      if (!(await this.maintenance.isServiceOpen())) break;
    }
    return this.maintenance.notice().isActive ? '' : signInTexts.maintenance;
  }

  private async runOffline(typed: Credential): Promise<string> {
    const answer = checkOffline(typed, {
      ...(await this.credential.read()),
      token: this.user.token,
    });
    if (answer === 'refused') return signInTexts.wrongPassword;
    if (answer === 'needsConnection') {
      this.modals.openErrorModal(signInTexts.needsConnection);
      return '';
    }
    this.logins.setLoggedIn(true);
    await this.history.go('member.home', {}, { reload: true });
    return '';
  }

  private async open(state: StateName): Promise<string> {
    try {
      await this.firstScreen.open(state);
      return '';
    } catch {
      return signInTexts.notReached; // The screen itself has to be fetched, on the web site.
    }
  }
}
