import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import {
  bidModuleConst,
  bidOfAppConst,
  bidsConst,
  bidSelectConst,
  userConst,
  type ActiveBid,
} from '@/wiring/storageKeys';
import { tradeKeys } from '@/wiring/tradeColumns/tradeKey';
import { tradeNamed, type TradeModule } from '@/wiring/tradeTable';

/** In session storage, which each browser tab has for itself. */
const bidOfTab = 'bidOfTab';

/** The trade on show, and the bid being worked on in each trade. The web site's pages read the same records. */
@Injectable({ providedIn: 'root' })
export class ActiveBids {
  private readonly storage = inject(LocalStorageService);

  constructor() {
    this.returnToOwnBid();
  }

  selectedTrade(): TradeModule | undefined {
    return tradeNamed(this.storage.get(bidSelectConst)?.selectedModule);
  }

  selectTrade({ listName }: TradeModule): void {
    this.storage.set(bidSelectConst, { selectedModule: listName });
    this.note();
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
    this.note();
  }

  /** The bid shell opens this bid when it is next entered. */
  makeCurrent(trade: TradeModule, id: string): void {
    this.selectTrade(trade);
    this.storeBid({ id, module: trade.key });
  }

  /**
   * After a page of the web site, a browser window loads the app anew, and another tab may have opened its own bid
   * meanwhile. One that the web site has chosen stays.
   */
  private returnToOwnBid(): void {
    const own = sessionStorage.getItem(bidOfTab);
    const last = this.storage.get(bidOfAppConst);
    if (!own || own === last || last !== this.current()) return;
    const [user, key, id] = own.split(' ');
    const trade = tradeNamed(key);
    if (trade && id && last.startsWith(`${user} `)) this.makeCurrent(trade, id);
  }

  private note(): void {
    const current = this.current();
    sessionStorage.setItem(bidOfTab, current);
    this.storage.set(bidOfAppConst, current);
  }

  /** With its user, since somebody else may have signed in on another tab. */
  private current(): string {
    const trade = this.selectedTrade();
    return [this.storage.get(userConst)?.userAccessId, trade?.key, trade && this.bidIdOf(trade)].join(' ');
  }
}
