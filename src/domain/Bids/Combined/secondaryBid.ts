import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { bidHistoryConst } from '@/wiring/storageKeys';

/** A bid that was opened from another one of the same combined proposal. */
@Injectable({ providedIn: 'root' })
export class SecondaryBid {
  private readonly history = inject(HistoryService);
  private readonly session = inject(SessionService);
  private readonly storage = inject(LocalStorageService);

  /** The `beforePage` of a bid's tabs: tells the bid's screens how they were reached, when the page leads back. */
  readonly beforePage = async (): Promise<void> => {
    const cameFromBid = this.history.getHistory().at(-1)?.name === 'member.bids.bid.info';
    if (cameFromBid && this.storage.get(bidHistoryConst)?.length) {
      await this.session.setSession({ fromSecondaryBid: true });
    }
  };
}
