import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { runOnce } from '@/common/Utils/runOnce';
import { sameText } from '@/common/Utils/sameText';
import { LogoutService } from '../logoutService';
import { SessionService } from '../sessionService';
import { SignedInUser } from '../signedInUser';
import { endsSession, TokenRefresh } from '../Steps/tokenRefresh';

/** Goes on with the session, if it is still this user's at the web site too. */
@Component({
  selector: 'sv-idle-timeout-dialog',
  template: `
    <p class="svDialogMessage" [id]="handle.titleId">
      For your privacy, you are about to be logged out.<br />If you would like to continue instead, click OK.
    </p>
    <div class="svDialogButtons">
      <button matButton="filled" [disabled]="stay.busy()" (click)="stay()">OK</button>
    </div>
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IdleTimeoutDialog {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  private readonly user = inject(SignedInUser);
  private readonly session = inject(SessionService);
  private readonly tokens = inject(TokenRefresh);
  private readonly logouts = inject(LogoutService);

  protected readonly stay = runOnce(async () => {
    const problem = await this.findProblem();
    if (problem) this.logouts.forceLogout(problem);
    else this.handle.close();
  });

  private async findProblem(): Promise<string | undefined> {
    let sessionUser: string | number | undefined;
    try {
      sessionUser = (await this.session.getSession()).user?.user_id;
    } catch {
      return 'Error: Failed to ping the session';
    }
    try {
      await this.tokens.refresh(this.user.record.token);
    } catch (error) {
      if (endsSession(error, this.user.token ?? '')) return 'Error: Failed to refresh token';
    }
    if (sessionUser && sameText(sessionUser, this.user.find()?.userid)) return undefined;
    return 'Error: The localStorage userId does not match session userId';
  }
}
