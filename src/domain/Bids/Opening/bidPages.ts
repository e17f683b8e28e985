import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { NavigateService } from '@/common/Navigation/navigateService';
import type { TradeModule } from '@/wiring/tradeTable';
import { ActiveBids } from './activeBids';
import { SiteBids } from './siteBids';

export interface OpenBid {
  trade: TradeModule;
  id: string;
  /** Set where the bid is the base of this combined bid. */
  combinedBidId?: string;
}

/**
 * Leads from a bid to the web site's pages about it. They show the bid that is active in the site's session, which may
 * be another one by now, opened in another browser tab. They lead back to the one that is active in this tab.
 */
@Injectable({ providedIn: 'root' })
export class BidPages {
  private readonly active = inject(ActiveBids);
  private readonly site = inject(SiteBids);
  private readonly online = inject(OnlineGuard);
  private readonly screen = inject(CurrentScreen);
  private readonly navigate = inject(NavigateService);

  /**
   * False when the page can't be opened now, which the user is told. `leaveMarks` stores what that page or the way
   * back needs.
   */
  async open(bid: OpenBid, path: string, leaveMarks: () => unknown = () => undefined): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    const from = this.screen.name();
    const isActive = await this.activate(bid);
    if (this.screen.name() !== from) return false;
    if (!isActive) {
      this.site.showFailure();
      return false;
    }
    await leaveMarks();
    return this.navigate.goToSitePage(path);
  }

  /** False when the web site doesn't agree. */
  async activate({ trade, id, combinedBidId }: OpenBid): Promise<boolean> {
    const isActive =
      (await this.site.setActiveBidInSession(trade, id)) &&
      (!combinedBidId || (await this.site.setActiveCombinedBidInSession(combinedBidId)));
    if (isActive) this.active.makeCurrent(trade, id);
    return isActive;
  }
}
