import { inject, Injectable } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { TextRequests } from '@/common/Requests/textRequests';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { siteroot } from '@/wiring/settings';
import type { StateName } from '@/wiring/stateName';
import { bidSelectConst, type ActiveBid } from '@/wiring/storageKeys';
import { ActiveBids } from './activeBids';

@Injectable({ providedIn: 'root' })
export class BidService {
  private readonly requests = inject(TextRequests);
  private readonly storage = inject(LocalStorageService);
  private readonly active = inject(ActiveBids);
  private readonly history = inject(HistoryService);

  /** The web site's pages then show this bid. Rejects when the site doesn't agree. */
  async setActiveBidInSession(moduleName: string, reportId: string): Promise<void> {
    await this.requests.send({
      method: 'POST',
      url: `${siteroot}/modules/setActiveReport.php`,
      body: JSON.stringify({ moduleName: moduleName[0].toLowerCase() + moduleName.slice(1), reportId }),
      // The page reads JSON, but only under this name.
      contentType: 'application/x-www-form-urlencoded',
    });
  }

  storeBid(details: ActiveBid & { module: string }): void {
    this.active.store(details);
  }

  /** Opens the follow-ups of a janitorial bid from anywhere. Going back leads to the list of bids. */
  async navToFollowUp(bidId: string): Promise<void> {
    try {
      await this.setActiveBidInSession('janitorial', bidId);
    } catch {
      return; // A link may name a bid of somebody else.
    }
    this.history.setHistory([{ name: 'member.bids.select', params: {} }]);
    this.storeBid({ id: bidId, module: 'janitorial' });
    this.storage.set(bidSelectConst, { selectedModule: 'Janitorial' });
    // The shell loads its bid only when it is entered, and the user may be in that of another bid.
    const anew = { reload: 'member.bids.bid' satisfies StateName, inherit: false };
    await this.history.goToNoHistory('member.bids.bid.followUp', { module: 'janitorial' }, anew);
  }
}
