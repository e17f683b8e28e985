import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { bidModuleConst, bidsConst, bidSelectConst, type ActiveBid } from '@/wiring/storageKeys';
import { tradeKeys } from '@/wiring/tradeColumns/tradeKey';
import { tradeNamed, type TradeModule } from '@/wiring/tradeTable';

/** The trade on show, and the bid being worked on in each trade. The web site's pages read the same records. */
@Injectable({ providedIn: 'root' })
export class ActiveBids {
  private readonly storage = inject(LocalStorageService);

  selectedTrade(): TradeModule | undefined {
    return tradeNamed(this.storage.get(bidSelectConst)?.selectedModule);
  }

  selectTrade({ listName }: TradeModule): void {
    this.storage.set(bidSelectConst, { selectedModule: listName });
  }

  /** The trade last jumped to from a combined bid. Only the web site's pages read it. */
  setModule({ navName }: TradeModule): void {
    this.storage.set(bidModuleConst, navName);
  }

  bidIdOf({ key }: TradeModule): string | undefined {
    return this.storage.get(bidsConst)?.[key]?.id;
  }

  /** Replaces the slot of that name whole. */
  storeBid({ module, ...bid }: ActiveBid & { module: string }): void {
    const none = Object.fromEntries(tradeKeys.map((key) => [key, {}]));
    this.storage.set(bidsConst, { ...(this.storage.get(bidsConst) ?? none), [module]: bid });
  }

  /** The bid shell opens this bid when it is next entered. */
  makeCurrent(trade: TradeModule, id: string): void {
    this.selectTrade(trade);
    this.storeBid({ id, module: trade.key });
  }
}
