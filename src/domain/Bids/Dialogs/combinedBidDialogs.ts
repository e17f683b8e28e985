import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { BidHistoryEntry } from '@/wiring/storageKeys';
import type { BaseBid } from '../Combined/combinedBid';
import type { RemoveCBData } from './removeCBModal';

/** For changes that a member of a combined bid can't make on its own. */
@Injectable({ providedIn: 'root' })
export class CombinedBidDialogs {
  private readonly dialogs = inject(DialogOpener);

  /** "done" when the user wants the primary bid, to which the opener then jumps. */
  openChangeCombinedModal(primary: BaseBid): DialogHandle<'done' | undefined> {
    const load = async () => (await import('./changeCombinedModal')).ChangeCombinedModalController;
    return this.dialogs.open(load, { windowClass: 'changeCombinedModal', data: primary });
  }

  /** Its link leads to the combined bid: that of `combinedBid`, or without one the bid's own. */
  openRemoveCBModal(combinedBid: BaseBid | null, bidToSave: BidHistoryEntry): DialogHandle {
    const load = async () => (await import('./removeCBModal')).RemoveCBModalController;
    const data: RemoveCBData = { combinedBid, bidToSave };
    return this.dialogs.open(load, { windowClass: 'removeCBModal', data });
  }
}
