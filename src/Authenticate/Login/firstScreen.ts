import { inject, Injectable, Injector } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { PendingBid } from '@/domain/Bids/Opening/pendingBid';
import type { StateName } from '@/wiring/stateName';
import { gatheringGPSConst } from '@/wiring/storageKeys';

/** Leads from the login screen into the app. */
@Injectable({ providedIn: 'root' })
export class FirstScreen {
  private readonly injector = inject(Injector);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(CurrentScreen);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly pendingBid = inject(PendingBid);

  /** The bid whose link opened the app, or else the state that the sign-in named. */
  async open(state: StateName): Promise<void> {
    this.reportLostPosition();
    const bidId = this.pendingBid.take();
    if (bidId && !this.user.isAppRestricted) {
      const { BidOpener } = await import('@/domain/Bids/Opening/bidOpener');
      await this.injector.get(BidOpener).navToFollowUp(bidId);
      if (!this.screen.isInside('authenticate')) return;
    }
    await this.history.go(state);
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
