import { inject, Injectable } from '@angular/core';
import { IntervalService, type PollKey } from '@/common/Navigation/intervalService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { NetworkService } from '@/common/Utils/networkService';
import { userConst } from '@/wiring/storageKeys';

/** Keeps the figures of the bottom bar current while a signed-in screen is on show. */
@Injectable({ providedIn: 'root' })
export class FramePolls {
  private readonly intervals = inject(IntervalService);
  private readonly network = inject(NetworkService);
  private readonly storage = inject(LocalStorageService);

  /** At every change of screen: asks now, and from then on every minute. Offline, an answer may be kept. */
  refresh(): void {
    const seesAlerts = this.storage.get(userConst)?.isAppRestricted === '0';
    const keys: PollKey[] = seesAlerts ? ['alerts', 'contactSupervisor'] : ['contactSupervisor'];
    for (const key of keys) {
      if (this.intervals.isActive(key) || this.network.isOfflineApp()) this.intervals.runOnce(key);
      else this.intervals.startInterval(key);
    }
  }
}
