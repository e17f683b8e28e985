import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { goneText, toFailure } from '@/common/Requests/requestFailure';
import { TextRequests } from '@/common/Requests/textRequests';
import { AppEvents } from '@/common/Utils/appEvents';
import { siteroot } from '@/wiring/settings';
import type { TradeModule } from '@/wiring/tradeTable';

/** "gone": the bid was deleted or is no longer the user's, so asking again is no use. */
export type Activation = 'active' | 'gone' | 'failed';

/** In session storage, which each browser tab has for itself: the combined bid that it worked on last. */
const ownCombinedBid = 'combinedBid';

/** Tells the web site which bid its pages shall work on. A call gives false when the site doesn't agree. */
@Injectable({ providedIn: 'root' })
export class SiteBids {
  private readonly requests = inject(TextRequests);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);

  constructor() {
    inject(AppEvents).on('loggedOut', () => sessionStorage.removeItem(ownCombinedBid));
  }

  async setActiveBidInSession(trade: TradeModule, reportId: string): Promise<boolean> {
    return (await this.activate(trade, reportId)) === 'active';
  }

  /** The same, for a caller that needs to know why not. */
  activate({ navName }: TradeModule, reportId: string): Promise<Activation> {
    return this.post('/modules/setActiveReport.php', { moduleName: navName, reportId });
  }

  async setActiveCombinedBidInSession(combinedBidId: string): Promise<boolean> {
    sessionStorage.setItem(ownCombinedBid, combinedBidId);
    return (await this.post('/modules/setActiveCombinedReport.php', { combinedBidId })) === 'active';
  }

  /** Before a request that names no combined bid: another browser tab may have its own active by now. */
  async returnToCombinedBid(): Promise<boolean> {
    const own = sessionStorage.getItem(ownCombinedBid);
    return !own || this.setActiveCombinedBidInSession(own);
  }

  async goToReportFromCombined(reportId: string): Promise<boolean> {
    return (await this.post('/modules/goToReportFromCombined.php', { goToBidId: reportId })) === 'active';
  }

  /** Says why one of the calls above has failed. */
  showFailure(activation: Activation = 'failed'): void {
    if (!this.online.onlineOrNotice()) return;
    const isGone = activation === 'gone';
    this.modals.openErrorModal(isGone ? goneText : 'The bid could not be opened. Please try again.');
  }

  private post(page: string, body: object): Promise<Activation> {
    const reply = this.requests.send({
      method: 'POST',
      url: siteroot + page,
      body: JSON.stringify(body),
      // The pages read JSON, but only under this name.
      contentType: 'application/x-www-form-urlencoded',
    });
    return reply.then(
      () => 'active',
      (error) => (toFailure(error).isFinal ? 'gone' : 'failed'),
    );
  }
}
