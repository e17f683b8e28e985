import { inject, Injectable } from '@angular/core';
import { AuthenticateService } from '@/common/Account/authenticateService';
import { toFailure } from '@/common/Requests/requestFailure';
import { BrowserService } from '@/common/Utils/browserService';
import type { StateName } from '@/wiring/stateName';
import { signInTexts, troubleOf } from '../signInTexts';

/** Sets a new password and signs in with it. For the `providers` of its screen. */
@Injectable()
export class PasswordReset {
  private readonly authenticate = inject(AuthenticateService);
  private readonly isMobileApp = inject(BrowserService).isMobileApp();
  /** The reply to a try was lost. If the server has taken it, the code is used up, and the next try is refused. */
  private mayBeChanged = false;

  /** Gives the first screen, or what went wrong. */
  async run(
    accessId: string,
    username: string,
    password: string,
  ): Promise<{ state: StateName; problem?: undefined } | { problem: string }> {
    const failure = await this.authenticate
      .resetPassword(accessId, password)
      .then(() => undefined, toFailure);
    if (failure?.isUnclear) this.mayBeChanged = true;
    if (failure && !this.mayBeChanged) return { problem: troubleOf(failure) };
    const { state } = await this.authenticate.completeLogin(username, password, this.isMobileApp);
    if (state) return { state };
    if (!failure) return { problem: signInTexts.passwordChanged };
    return { problem: failure.isUnclear ? troubleOf(failure) : signInTexts.passwordMayBeChanged };
  }
}
