import { inject, Injectable } from '@angular/core';
import { goneText, type RequestFailure } from '@/common/Requests/requestFailure';
import { NetworkService } from '@/common/Utils/networkService';
import type { DialogHandle } from './dialogHandle';
import { ModalService } from './modalService';

const tryAgain = 'Please try again.';

/** For whatever needs the server: `if (!this.guard.onlineOrNotice()) return;` */
@Injectable({ providedIn: 'root' })
export class OnlineGuard {
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);

  /** `remark` is markup, as for what was done all the same. */
  onlineOrNotice(remark?: string): boolean {
    if (!this.network.isOfflineApp()) return true;
    this.modals.openOfflineNotice(remark);
    return false;
  }

  /**
   * Says why a request failed: no connection, an older queued change that blocks it, or else `message`. Of a deleted
   * record it says so in place of "Please try again."
   */
  showFailure(failure: RequestFailure, message: string): DialogHandle {
    // Of a read that has no cached answer, only the device knows why it got no reply.
    const isOffline = failure.kind === 'offline' || (failure.gotNoReply && this.network.isOfflineApp());
    if (isOffline) return this.modals.openOfflineNotice();
    if (failure.isGone) {
      const text = message.includes(tryAgain) ? message.replace(tryAgain, `${goneText}.`) : goneText;
      return this.modals.openErrorModal(text);
    }
    const isBlocked = failure.kind === 'heldBack' && !failure.cause;
    return this.modals.openErrorModal(isBlocked ? failure.message : message);
  }
}
