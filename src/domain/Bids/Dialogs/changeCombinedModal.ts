/*
 * Tells the user that a change has to be made on the primary bid, and offers a link that makes
 * that bid the active one. The link first passes the check for changes, then sets the bid in the
 * session, stores it locally and closes with "done". The jump itself is left to the opener.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { tradeOf } from '@/wiring/tradeTable';
import type { BaseBid } from '../Combined/combinedBid';
import { ActiveBids } from '../Opening/activeBids';
import { SiteBids } from '../Opening/siteBids';

@Component({
  selector: 'sv-change-combined',
  template: `
    <p class="svDialogMessage" [id]="handle.titleId">Must change</p>
    <button class="svDialogLink" (click)="goToPrimary()">{{ primary.reportname }}</button>
    <div class="svDialogButtons">
      <button matButton="filled" (click)="handle.close(undefined)">Close</button>
    </div>
  `,
  imports: [MatButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeCombinedModalController {
  protected readonly handle = inject<DialogHandle<'done' | undefined>>(DialogHandle);
  protected readonly primary = inject(DIALOG_DATA) as BaseBid;
  private readonly active = inject(ActiveBids);
  private readonly changes = inject(CheckChangesService);
  private readonly site = inject(SiteBids);

  protected goToPrimary(): void {
    this.changes.guard(this.activatePrimary);
  }

  /**
   * `runOnce` keeps a second tap from sending a second request while the first is under way.
   */
  private readonly activatePrimary = runOnce(async () => {
    const { module, reportId } = this.primary;
    const isActive = await this.site.setActiveBidInSession(tradeOf(module), reportId);
    // The user may have closed the dialog during the request; the stored bid must then stay as it
    // is.
    if (this.handle.ended) return;
    // The dialog stays open, so the link can be tried again.
    if (!isActive) return this.site.showFailure();
    // Must come before closing: "done" lets the opener jump, and by then the stored bid has to be
    // the primary one.
    this.active.storeBid({ id: reportId, module });
    this.handle.close('done');
  });
}
