import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { afterPaint } from '@/common/Utils/afterPaint';
import { NetworkService } from '@/common/Utils/networkService';
import { IntervalService, type PollKey } from '@/domain/Alerts/intervalService';

/** Keeps the figures of the bottom bar current while a signed-in screen is on show. */
@Injectable({ providedIn: 'root' })
export class FramePolls {
  private readonly intervals = inject(IntervalService);
  private readonly network = inject(NetworkService);
  private readonly user = inject(SignedInUser);

  /** Counts the changes of screen. */
  private screens = 0;

  /**
   * At every change of screen: asks, and from then on every minute. The new screen is painted first, since it would
   * wait for the work that requests take.
   */
  refreshSoon(): void {
    const screen = ++this.screens;
    void afterPaint().then(() => screen === this.screens && this.refresh());
  }

  /** Offline, an answer may be kept. */
  private refresh(): void {
    const seesAlerts = this.user.find()?.isAppRestricted === '0';
    const keys: PollKey[] = seesAlerts ? ['alerts', 'contactSupervisor'] : ['contactSupervisor'];
    for (const key of keys) {
      if (this.intervals.isActive(key) || this.network.isOfflineApp()) this.intervals.runOnce(key);
      else this.intervals.startInterval(key);
    }
  }

  /** For a screen that is for everybody: its requests carry no token, and would all be refused. */
  stop(): void {
    this.screens++;
    this.intervals.stopAll();
  }
}
