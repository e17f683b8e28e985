import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { CurrentScreen } from '@/common/Account/currentScreen';
import { BidService } from '@/common/Bids/bidService';
import { PendingBid } from '@/common/Navigation/pendingBid';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceEvents } from '@/device/deviceEvents';
import { userConst } from '@/wiring/storageKeys';

/** Opens the bid that a link of the app's own scheme names: at once, or as soon as somebody is signed in. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly device = inject(DeviceEvents);
  private readonly events = inject(AppEvents);
  private readonly transitions = inject(TransitionService);
  private readonly screen = inject(CurrentScreen);
  private readonly storage = inject(LocalStorageService);
  private readonly pending = inject(PendingBid);
  private readonly bids = inject(BidService);

  listen(): void {
    this.device.onOpenUrl((link) => {
      this.pending.receive(link);
      this.open();
    });
    this.events.on('appResumed', () => this.open());
    this.transitions.onSuccess({ to: 'member.**' }, () => this.open());
  }

  private open(): void {
    const user = this.storage.get(userConst);
    // The login screen opens the bid itself, in place of the first screen.
    if (!user || this.screen.isInside('authenticate')) return;
    const bidId = this.pending.take();
    if (bidId && user.isAppRestricted !== '1') void this.bids.navToFollowUp(bidId);
  }
}
