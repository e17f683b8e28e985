import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { SessionService } from '@/common/Account/sessionService';
import { BidService } from '@/common/Bids/bidService';
import type { CustomerBid } from '@/common/Bids/customerBidService';
import type { CustomerKind } from '@/common/Customers/activeCustomer';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { pause } from '@/common/Utils/pause';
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
  private readonly states = inject(StateService);

  /** Does nothing when the web site doesn't agree that the bid be opened. */
  async open({ reportId, module }: CustomerBid, from: CustomerKind): Promise<void> {
    const trade = tradeNamed(module);
    if (!trade) return;
    const tab = this.states.current;
    try {
      await this.bids.setActiveBidInSession(trade.navName, reportId);
    } catch {
      return;
    }
    this.storage.set(bidSelectConst, { selectedModule: trade.listName });
    await Promise.race([this.rememberOrigin(from), pause(patience)]);
    if (this.states.current !== tab) return; // The user has not waited.
    this.bids.storeBid({ id: reportId, module: trade.key });
    await this.states.go('member.bids.bid.info');
  }

  async create(label: string, linkType: 'Customer' | 'Prospect', linkId: string): Promise<void> {
    this.storage.set(bidSelectConst, { selectedModule: tradeNamed(label)?.listName ?? label });
    await this.states.go('member.bids.create.create', { linkType, linkId });
  }

  /** The bid's pages on the web site lead back there. */
  private async rememberOrigin(from: CustomerKind): Promise<void> {
    const [origin, other] = from === 'prospect' ? ['Prospect', 'Customer'] : ['Customer', 'Prospect'];
    await this.session.setSession({ [`from${origin}`]: true });
    await this.session.setSession({ [`from${other}`]: false });
  }
}
