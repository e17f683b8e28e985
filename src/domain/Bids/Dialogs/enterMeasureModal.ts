/*
 * Asks the user to enter measurements first and links to the page where that is done. The trade
 * supplies the wording, the name of the tab and the page. Before the page opens, the bid must be
 * made active, in one of two ways that depend on the data given. The dialog closes with true only
 * after that has worked, and with undefined on OK.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { NavigateService } from '@/common/Navigation/navigateService';
import { AppEvents } from '@/common/Utils/appEvents';
import { runOnce } from '@/common/Utils/runOnce';
import { BidPages, type OpenBid } from '../Opening/bidPages';
import { SiteBids } from '../Opening/siteBids';

/** For a member of a combined bid, the id of its row there: whoever asks then makes it the active bid. */
export type EnterMeasureData = OpenBid | { trade: OpenBid['trade']; memberBidId: string };

@Component({
  selector: 'sv-enter-measure',
  template: `
    <p class="svDialogMessage" [id]="handle.titleId">
      To activate, enter {{ screens.measureKind }} on
      <button (click)="goToMeasurements()">{{ screens.measureTab }}</button> tab
    </p>
    <div class="svDialogButtons">
      <button matButton="filled" (click)="handle.close(undefined)">OK</button>
    </div>
  `,
  styles: `
    p button {
      position: relative;
      padding: 0;
      color: var(--sv-accent);
      font: inherit;
      text-decoration: underline;
      background: none;
      border: 0;
      cursor: pointer;
    }
    /* The touch target. A taller button would draw its focus ring through the line above. */
    p button::after {
      position: absolute;
      inset: calc(-1 * var(--sv-space-3)) 0;
      content: '';
    }
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EnterMeasureModalController {
  protected readonly handle = inject<DialogHandle<true | undefined>>(DialogHandle);
  private readonly data = inject(DIALOG_DATA) as EnterMeasureData;
  private readonly site = inject(SiteBids);
  private readonly pages = inject(BidPages);
  private readonly events = inject(AppEvents);
  private readonly navigate = inject(NavigateService);

  /**
   * Reads `data`, so it must stay below it: fields are initialised in the order in which they are
   * declared.
   */
  protected readonly screens = this.data.trade.screens;

  /**
   * The property `memberBidId` decides the way: with it the row's id in the combined bid is sent,
   * without it the bid is activated by its own trade and id.
   */
  protected readonly goToMeasurements = runOnce(async () => {
    const isActive = await ('memberBidId' in this.data
      ? this.site.goToReportFromCombined(this.data.memberBidId)
      : this.pages.activate(this.data));
    // A prompt that was closed during the request must not pull the user to another page.
    if (this.handle.ended) return;
    // Neither the event nor the navigation happens on a failure, and the prompt stays open for
    // another try.
    if (!isActive) return this.site.showFailure();
    // The event and the result go out before the page changes, because leaving for the web site
    // may end the app's own page.
    this.events.emit('resetProposalBoxes');
    this.handle.close(true);
    this.navigate.goToSitePage(this.screens.measurePage);
  });
}
