import { inject, Injectable, Injector } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { CurrentScreen } from '@/common/Account/currentScreen';
import { PendingBid } from '@/common/Navigation/pendingBid';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { gatheringGPSConst, userConst } from '@/wiring/storageKeys';

/** Leads from the login screen into the app. */
@Injectable({ providedIn: 'root' })
export class FirstScreen {
  private readonly injector = inject(Injector);
  private readonly states = inject(StateService);
  private readonly screen = inject(CurrentScreen);
  private readonly storage = inject(LocalStorageService);
  private readonly pendingBid = inject(PendingBid);

  /** The bid whose link opened the app, or else the state that the sign-in named. */
  async open(state: string): Promise<void> {
    this.reportLostPosition();
    const bidId = this.pendingBid.take();
    if (bidId && this.storage.get(userConst)?.isAppRestricted !== '1') {
      const { BidService } = await import('@/common/Bids/bidService');
      await this.injector.get(BidService).navToFollowUp(bidId);
      if (!this.screen.isInside('authenticate')) return;
    }
    await this.states.go(state);
  }

  /** The time clock was still looking for the phone's position when the app was closed. */
  private reportLostPosition(): void {
    if (this.storage.get(gatheringGPSConst) !== '1') return;
    this.storage.set(gatheringGPSConst, '0');
    import('@/common/Utils/loggerService')
      .then(({ LoggerService }) =>
        this.injector.get(LoggerService).trace('checkForGPSFlag - Suspected App Close During GPS'),
      )
      .catch(() => undefined);
  }
}
