import { inject, Injectable } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { DeviceEvents } from '@/device/deviceEvents';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { PendingBid } from '@/domain/Bids/Opening/pendingBid';

/** Opens the bid that a link of the app's own scheme names: at once, or as soon as somebody is signed in. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly device = inject(DeviceEvents);
  private readonly events = inject(AppEvents);
  private readonly transitions = inject(TransitionService);
  private readonly screen = inject(CurrentScreen);
  private readonly user = inject(SignedInUser);
  private readonly changes = inject(CheckChangesService);
  private readonly pending = inject(PendingBid);
  private readonly bids = inject(BidOpener);

  listen(): void {
    this.device.onOpenUrl((link) => {
      this.pending.receive(link);
      void this.open();
    });
    this.events.on('appResumed', () => void this.open());
    this.transitions.onSuccess({ to: 'member.**' }, () => void this.open());
  }

  private async open(): Promise<void> {
    // The login screen opens the bid itself, in place of the first screen.
    if (!this.user.find() || this.screen.isInside('authenticate')) return;
    const bidId = this.pending.take();
    if (!bidId || this.user.isAppRestricted) return;
    if (await this.changes.mayInterrupt()) await this.bids.navToFollowUp(bidId);
  }
}
