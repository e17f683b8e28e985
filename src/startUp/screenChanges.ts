import { afterNextRender, inject, Injectable, Injector } from '@angular/core';
import { RejectType, TransitionService, type HookResult, type Transition } from '@uirouter/angular';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { isInside } from '@/common/Navigation/isInside';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { isPublicScreen } from '@/common/Navigation/isPublicScreen';
import { redirect } from '@/common/Navigation/redirect';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';
import { AppEvents } from '@/common/Utils/appEvents';
import { offerNewStart, removeStartPicture } from './startPicture';
import { UserCheck } from './userCheck';

/** What the app does at every change of screen, whatever the screens are. */
@Injectable({ providedIn: 'root' })
export class ScreenChanges {
  private readonly transitions = inject(TransitionService);
  private readonly injector = inject(Injector);
  private readonly background = inject(PageBackground);
  private readonly user = inject(SignedInUser);
  private readonly users = inject(UserCheck);
  private readonly logouts = inject(LogoutService);
  private readonly events = inject(AppEvents);

  watch(): void {
    // A page that is opened on a signed-in screen doesn't pass the login screen, which makes this check too.
    const stopChecking = this.transitions.onBefore({ to: 'member.**' }, async () => {
      await this.logouts.restoreAfterKill();
      stopChecking();
    });
    this.transitions.onBefore({ to: 'member.**' }, (change) => this.askForSignIn(change));
    // Going back or a URL leads there without a log-out, and the next user may be another one.
    this.transitions.onSuccess(
      { to: 'authenticate.**', from: (state) => !!state?.name && !state.includes['authenticate'] },
      () => this.events.emit('loggedOut'),
      { priority: screenChangeOrder.startBlock },
    );
    this.transitions.onSuccess(
      {},
      (change) => {
        const { name } = change.to();
        if (!isPublicScreen(name, change.params())) void this.users.checkUser(name ?? '');
        this.background.svBackgroundClass.set('svDefaultBackground');
      },
      { priority: screenChangeOrder.startBlock },
    );
  }

  /** Resolves when the first screen has been drawn. */
  firstScreen(): Promise<void> {
    return new Promise((resolve) => {
      const stopWaiting = this.transitions.onError({}, (change) => {
        if (change.error().type === RejectType.ERROR) offerNewStart();
      });
      const drawn = () => {
        removeStartPicture();
        resolve();
      };
      this.transitions.onSuccess(
        {},
        () => {
          stopWaiting();
          afterNextRender(drawn, { injector: this.injector });
        },
        { invokeLimit: 1 },
      );
    });
  }

  /** Whether a performance review is for everybody, it finds out itself. */
  private askForSignIn(change: Transition): HookResult {
    const mayEnter = this.user.find() || isInside(change.to().name, 'member.review');
    return mayEnter ? true : redirect(change, 'authenticate.login');
  }
}
