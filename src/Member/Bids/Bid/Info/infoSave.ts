import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { toFailure } from '@/common/Requests/requestFailure';
import { SiteBids } from '@/domain/Bids/Opening/siteBids';
import type { Bid } from '@/domain/Bids/Records/bid';
import { toLoadedBid } from '@/domain/Bids/Records/loadedBid';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { BidShell } from '../bidShell';
import { DependentWrites } from './dependentWrites';
import { InfoRecord } from './infoRecord';
import { InfoStore } from './infoStore';

/** Saves the Info tab's record, with all edits made so far. For that screen's `providers`. */
@Injectable()
export class InfoSave {
  private readonly store = inject(InfoStore);
  private readonly record = inject(InfoRecord);
  private readonly dependents = inject(DependentWrites);
  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly site = inject(SiteBids);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);

  /** `edit` makes one more change first, and may call the save off. A failed save leaves every edit in the draft. */
  saveBidInfo(edit: () => boolean | Promise<boolean> = () => true): Promise<void> {
    const { trade, draft, bidId } = this.store;
    const before = draft.stored();
    let sent: Bid = {};
    return this.saving.run({
      check: async () => (await edit()) && this.hasUsableName(),
      write: () =>
        draft.save((changes) => {
          sent = changes;
          const name = before[trade.record.nameField] ?? undefined;
          const record = { [trade.record.idField]: bidId, ...changes };
          return this.dependents.save(changes, () => this.bids.saveBid(trade, record, name));
        }),
      failureText: 'Failed to Save Bid',
      afterWrite: async () => {
        this.shell.update(toLoadedBid(trade, this.bids.prepareBidData(trade, draft.stored())));
        const leftUndone = await this.dependents.sendAfter({ ...before, ...sent });
        if (leftUndone) await this.modals.openErrorModal(leftUndone).result;
      },
      update: () => this.showSaved(),
    });
  }

  private async hasUsableName(): Promise<boolean> {
    const { trade, draft, user } = this.store;
    const name = this.store.name();
    // A name that stays needs no check, without which nothing else could be saved offline.
    if (name && name === draft.stored()[trade.record.nameField]) return true;
    try {
      if (name && !(await this.record.isTaken(name, user.userid))) return true;
      this.modals.openErrorModal(name ? 'Name already in use' : 'Enter Bid Name');
    } catch (error) {
      this.online.showFailure(toFailure(error), 'Failed to Verify Bid');
    }
    return false;
  }

  private async showSaved(): Promise<void> {
    const { trade, bidId, page, isEditingNotes } = this.store;
    isEditingNotes.set(false);
    void this.site.setActiveBidInSession(trade, bidId);
    // The shell has the saved values already, so it can do without its reload.
    await Promise.allSettled([this.shell.reloadBidData(), page.reload()]);
  }
}
