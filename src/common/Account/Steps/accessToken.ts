import { inject, Injectable } from '@angular/core';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { LogoutService } from '../logoutService';
import { SignedInUser } from '../signedInUser';
import { TokenService } from '../tokenService';
import { endsSession, TokenRefresh } from './tokenRefresh';
import { isExpired, tokenSecondsLeft } from './tokenSecondsLeft';

/** A token that lives shorter than this is exchanged before it is used. */
const refreshBelow = 3600;

/** The token that the next request carries. Finds out on the way when a session has come to its end. */
@Injectable({ providedIn: 'root' })
export class AccessToken {
  private readonly user = inject(SignedInUser);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly screen = inject(CurrentScreen);
  private readonly logouts = inject(LogoutService);
  private readonly expiry = inject(TokenService);
  private readonly exchange = inject(TokenRefresh);

  /** Nothing when the request has to go without one. */
  async forRequest(): Promise<string | undefined> {
    if (this.screen.isPublic()) return undefined;
    const { token } = this.user;
    const left = token ? tokenSecondsLeft(token) : undefined;
    if (!token || left === undefined) {
      this.logouts.forceLogout('Error: Token is undefined');
      return undefined;
    }
    this.expiry.setExpired(left <= 0);
    return left < refreshBelow && this.mayRefresh() ? this.refresh(token) : token;
  }

  private mayRefresh(): boolean {
    const [address] = location.hash.split('?');
    return (
      (!this.browser.isMobileApp() || this.network.isOnline()) &&
      !/login|recover/.test(address) &&
      this.screen.isSignedIn()
    );
  }

  /** An expired token ends nothing by itself: a phone may report a connection that carries nothing. */
  private async refresh(token: string): Promise<string> {
    try {
      const fresh = await this.exchange.refresh(token);
      this.expiry.setExpired(isExpired(fresh));
      // The phone's clock must be wrong. The login screen tells the user.
      if (isExpired(fresh)) this.logouts.forceLogout('Error: Token is expired', 'partial');
      return fresh;
    } catch (error) {
      // Unless somebody else has signed in while the exchange ran.
      if (endsSession(error, token) && this.user.token === token) {
        this.logouts.forceLogout('Error: Could not refresh token', 'partial');
      }
      return token;
    }
  }
}
