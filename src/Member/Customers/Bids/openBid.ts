import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { pause } from '@/common/Utils/pause';
import { BidService } from '@/domain/Bids/bidService';
import type { CustomerBid } from '@/domain/Bids/customerBidService';
import type { CustomerKind } from '@/domain/Customers/activeCustomer';
import { bidSelectConst } from '@/wiring/storageKeys';
import { tradeNamed } from '@/wiring/tradeTable';

/** How long the bid waits for the web site's session on a slow connection. */
const patience = 1000;

/** Leads from a customer or prospect to one of its bids, and to a new one. */
@Injectable({ providedIn: 'root' })
export class OpenBid {
  private readonly bids = inject(BidService);
  private readonly session = inject(SessionService);
  private readonly storage = inject(LocalStorageService);
  private readonly screen = inject(CurrentScreen);
  private readonly history = inject(HistoryService);

  /** Does nothing when the web site doesn't agree that the bid be opened. */
  async open({ reportId, module }: CustomerBid, from: CustomerKind): Promise<void> {
    const trade = tradeNamed(module);
    if (!trade) return;
    const tab = this.screen.name();
    try {
      await this.bids.setActiveBidInSession(trade.navName, reportId);
    } catch {
      return;
    }
    this.storage.set(bidSelectConst, { selectedModule: trade.listName });
    await Promise.race([this.rememberOrigin(from), pause(patience)]);
    if (this.screen.name() !== tab) return; // The user has not waited.
    this.bids.storeBid({ id: reportId, module: trade.key });
    await this.history.go('member.bids.bid.info');
  }

  async create(label: string, linkType: 'Customer' | 'Prospect', linkId: string): Promise<void> {
    this.storage.set(bidSelectConst, { selectedModule: tradeNamed(label)?.listName ?? label });
    await this.history.go('member.bids.create.create', { linkType, linkId });
  }

  /** The bid's pages on the web site lead back there. */
  private async rememberOrigin(from: CustomerKind): Promise<void> {
    const [origin, other] = from === 'prospect' ? ['Prospect', 'Customer'] : ['Customer', 'Prospect'];
    await this.session.setSession({ [`from${origin}`]: true });
    await this.session.setSession({ [`from${other}`]: false });
  }
}
