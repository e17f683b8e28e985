import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { pendingBidConst } from '@/wiring/storageKeys';

/**
 * The bid that a link asked for, until somebody is signed in who can see it. It is held in memory, since the
 * login screen empties the storage; a page of the web site may leave one there.
 */
@Injectable({ providedIn: 'root' })
export class PendingBid {
  private readonly storage = inject(LocalStorageService);
  private bidId?: string;

  /** Takes in a link of the app's own scheme. One that names no bid changes nothing. */
  receive(link: string): void {
    this.bidId = bidOfLink(link) ?? this.bidId;
  }

  /** Gives the bid once. */
  take(): string | undefined {
    const stored = this.storage.takeOnce(pendingBidConst) ?? '';
    const bidId = this.bidId ?? (isBidId(stored) ? stored : undefined);
    this.bidId = undefined;
    return bidId;
  }
}

/** Any app and any web page can open such a link, so nothing but a bid's number gets through. */
export function bidOfLink(link: string): string | undefined {
  return /^sparvikapp:\/\/\/?\?bidId=(\d+)$/i.exec(link)?.[1];
}

const isBidId = (text: string) => /^\d+$/.test(text);
