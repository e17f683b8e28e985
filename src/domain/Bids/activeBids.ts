import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { bidsConst, type ActiveBid } from '@/wiring/storageKeys';

const tradeKeys = [
  'janitorial',
  'maid',
  'carpet',
  'construction',
  'tile',
  'window',
  'moving',
  'disinfecting',
] as const;

/** The bid being worked on in each trade. The web site's pages read the same record. */
@Injectable({ providedIn: 'root' })
export class ActiveBids {
  private readonly storage = inject(LocalStorageService);

  /** Replaces the trade's bid whole. */
  store({ module, ...bid }: ActiveBid & { module: string }): void {
    const none = Object.fromEntries(tradeKeys.map((key) => [key, {}]));
    this.storage.set(bidsConst, { ...(this.storage.get(bidsConst) ?? none), [module]: bid });
  }
}
