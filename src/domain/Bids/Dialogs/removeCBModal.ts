/*
 * Shows why a bid can't be removed yet and offers a link to the combined bid in its way. The
 * opener passes the data in through DIALOG_DATA, and its combinedBid decides both the message and
 * the link's text. A click goes through the guard of CheckChangesService, then closes the dialog
 * and takes one of two roads: a page of the web site with the bid in its query, or an entry in the
 * bid history followed by storing the base bid.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { NavigateService } from '@/common/Navigation/navigateService';
import { BrowserService } from '@/common/Utils/browserService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import type { BidHistoryEntry } from '@/wiring/storageKeys';
import { tradeOf } from '@/wiring/tradeTable';
import { BidHistoryService } from '../Combined/bidHistoryService';
import type { BaseBid } from '../Combined/combinedBid';
import { ActiveBids } from '../Opening/activeBids';

export interface RemoveCBData {
  /** Null when the bid to leave is itself the base bid. */
  combinedBid: BaseBid | null;
  bidToSave: BidHistoryEntry;
}

@Component({
  selector: 'sv-remove-combined',
  template: `
    <p class="svDialogMessage" [id]="handle.titleId">
      {{ data.combinedBid ? 'Must first be removed from' : 'Must remove linked Combined Bid' }}
    </p>
    <button class="svDialogLink" (click)="goToCombined()">
      {{ data.combinedBid?.reportname ?? data.bidToSave.name }}
    </button>
    <div class="svDialogButtons">
      <button matButton="filled" (click)="handle.close()">Close</button>
    </div>
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RemoveCBModalController {
  protected readonly handle = inject<DialogHandle>(DialogHandle);
  protected readonly data = inject(DIALOG_DATA) as RemoveCBData;
  private readonly browser = inject(BrowserService);
  private readonly navigate = inject(NavigateService);
  private readonly active = inject(ActiveBids);
  private readonly changes = inject(CheckChangesService);
  private readonly bidHistory = inject(BidHistoryService);

  protected goToCombined(): void {
    this.changes.guard(() => this.openCombined());
  }

  private async openCombined(): Promise<void> {
    const { combinedBid, bidToSave } = this.data;
    // A combined bid names its base by reportId, while a null one means that bidToSave is the base
    // and gives both values.
    const base = { id: combinedBid?.reportId ?? bidToSave.id, module: (combinedBid ?? bidToSave).module };
    // Closed ahead of both branches, so the dialog is gone even when saveBidToHistory gives false
    // and nothing is stored.
    this.handle.close();
    // On a desktop, the app's combined screens serve janitorial bids only.
    if (!this.browser.isMobile() && base.module !== 'janitorial') {
      const query = new URLSearchParams({
        combinedBidId: combinedBid?.combinedBidId ?? '',
        fromModule: base.module,
      });
      this.navigate.goToSitePage(`/modules/combinedBid/?${query}`);
    } else if (await this.bidHistory.saveBidToHistory(bidToSave, base, 'member.combined.proposal')) {
      // For the web site's pages, which know the trade by its navigation name.
      this.active.setModule(tradeOf(base.module));
      // The module becomes the name of the slot: { id: '5', module: 'carpet' } is stored as
      // carpet: { id: '5' }, and the other trades keep their bids.
      this.active.storeBid(base);
    }
  }
}
