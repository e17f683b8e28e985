import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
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
        const leftUndone = await this.dependents.sendAfter(before, { ...before, ...sent });
        if (leftUndone) await this.modals.openErrorModal(leftUndone).result;
      },
      update: () => this.showSaved(),
    });
  }

  private async hasUsableName(): Promise<boolean> {
    const problem = await this.findNameProblem();
    if (problem) this.modals.openErrorModal(problem);
    return !problem;
  }

  private async findNameProblem(): Promise<string | undefined> {
    const { trade, draft, user } = this.store;
    const name = this.store.name();
    if (!name) return 'Enter Bid Name';
    try {
      const isTaken = await this.record.isTaken(name, user.userid);
      return isTaken && name !== draft.stored()[trade.record.nameField] ? 'Name already in use' : undefined;
    } catch {
      return 'Failed to Verify Bid';
    }
  }

  private async showSaved(): Promise<void> {
    const { trade, bidId, page, isEditingNotes } = this.store;
    isEditingNotes.set(false);
    void this.site.setActiveBidInSession(trade, bidId);
    // The shell has the saved values already, so it can do without its reload.
    await Promise.allSettled([this.shell.reloadBidData(), page.reload()]);
  }
}
