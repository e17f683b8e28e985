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
  /** Of tries without a clear answer. If the server has taken one, the code is used up, and the next try is refused. */
  private readonly maybeSet = new Set<string>();
  /** Those that the server has taken. */
  private readonly taken = new Set<string>();

  /** Gives the first screen, or what went wrong. */
  async run(
    accessId: string,
    username: string,
    password: string,
  ): Promise<{ state: StateName; problem?: undefined } | { problem: string }> {
    const reset = this.authenticate.resetPassword(accessId, password);
    const failure = await reset.then((reply) => {
      if (reply !== 'false') this.taken.add(password);
    }, toFailure);
    if (!failure || failure.isUnclear) this.maybeSet.add(password);
    else if (!this.maybeSet.size) return { problem: troubleOf(failure) };
    const signIn = await this.authenticate.completeLogin(username, password, this.isMobileApp);
    if (!signIn.failure) return { state: signIn.state };
    if (failure?.isUnclear) return { problem: troubleOf(failure) };
    if (signIn.failure.isFinal) {
      // The login may have given an answer that can't be read.
      if (this.taken.has(password)) return { problem: signInTexts.passwordChanged };
      // One that refuses the password proves that it isn't set; one without an answer proves nothing.
      this.maybeSet.delete(password);
    }
    if (this.maybeSet.has(password)) return { problem: signInTexts.passwordUnconfirmed };
    if (this.maybeSet.size) return { problem: signInTexts.passwordMayBeChanged };
    return { problem: failure ? troubleOf(failure) : signInTexts.passwordNotChanged };
  }
}
