import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { LoginService } from '@/common/Account/loginService';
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
  private readonly login = inject(LoginService);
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
    if (!this.login.isLoggedIn()) return;
    const bidId = this.pending.take();
    const mayOpenBids = this.storage.get(userConst)?.isAppRestricted !== '1';
    if (bidId && mayOpenBids) void this.bids.navToFollowUp(bidId);
  }
}
