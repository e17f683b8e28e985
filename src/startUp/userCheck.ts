import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';

/** Ends the session of somebody who was taken out of the account, and lets nobody stay who has none. */
@Injectable({ providedIn: 'root' })
export class UserCheck {
  private readonly users = inject(UsersService);
  private readonly logouts = inject(LogoutService);
  private readonly user = inject(SignedInUser);
  private readonly network = inject(NetworkService);

  async checkUser(screen: string): Promise<void> {
    const user = this.user.find();
    // The browser's back button leads here after a log-out. Only the performance review is open to all.
    if (!user && /^member\.(?!review)/.test(screen)) return this.logOut();
    const isSignedOut = /login|recover|registration/.test(screen) || !user?.userAccessId || !user.token;
    if (isSignedOut || this.network.isOfflineApp()) return;
    try {
      const { userAccessId } = user;
      const answer = await this.users.checkIsUser({ userAccessId });
      const isStillSignedIn = this.user.is(userAccessId);
      // An answer without the field says nothing about the user.
      const isOut = [answer?.isUser, answer?.accountSwitch].some(
        (flag) => flag != null && !sameText(flag, '1'),
      );
      if (isOut && isStillSignedIn) await this.logOut();
    } catch {
      // The next change of screen asks again.
    }
  }

  /** After a log-out that is running: one for a refused request would leave the credential on the phone. */
  private async logOut(): Promise<void> {
    await this.logouts.finished();
    this.logouts.logout();
  }
}
