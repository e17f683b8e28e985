import { afterNextRender, inject, Injectable, Injector } from '@angular/core';
import { RejectType, TransitionService } from '@uirouter/angular';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';
import { offerNewStart, removeStartPicture } from './startPicture';
import { UserCheck } from './userCheck';

/** What the app does at every change of screen, whatever the screens are. */
@Injectable({ providedIn: 'root' })
export class ScreenChanges {
  private readonly transitions = inject(TransitionService);
  private readonly injector = inject(Injector);
  private readonly background = inject(PageBackground);
  private readonly users = inject(UserCheck);

  watch(): void {
    this.transitions.onSuccess(
      {},
      (change) => {
        void this.users.checkUser(change.to().name ?? '');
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
}
