import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { TextRequests } from '@/common/Requests/textRequests';
import { siteroot } from '@/wiring/settings';
import type { TradeModule } from '@/wiring/tradeTable';

/** Tells the web site which bid its pages shall work on. Each call gives false when the site doesn't agree. */
@Injectable({ providedIn: 'root' })
export class SiteBids {
  private readonly requests = inject(TextRequests);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);

  setActiveBidInSession({ navName }: TradeModule, reportId: string): Promise<boolean> {
    return this.post('/modules/setActiveReport.php', { moduleName: navName, reportId });
  }

  setActiveCombinedBidInSession(combinedBidId: string): Promise<boolean> {
    return this.post('/modules/setActiveCombinedReport.php', { combinedBidId });
  }

  goToReportFromCombined(reportId: string): Promise<boolean> {
    return this.post('/modules/goToReportFromCombined.php', { goToBidId: reportId });
  }

  /** Says that one of the calls above has failed. */
  showFailure(): void {
    if (this.online.onlineOrNotice())
      this.modals.openErrorModal('The bid could not be opened. Please try again.');
  }

  private post(page: string, body: object): Promise<boolean> {
    const reply = this.requests.send({
      method: 'POST',
      url: siteroot + page,
      body: JSON.stringify(body),
      // The pages read JSON, but only under this name.
      contentType: 'application/x-www-form-urlencoded',
    });
    return reply.then(
      () => true,
      () => false,
    );
  }
}
