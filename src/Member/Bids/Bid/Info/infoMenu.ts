/*
 * Opens the options menu of the bid and carries out a deletion chosen there. The menu only reports
 * the choice: the result 'deleted' starts the write, and any other result ends the matter here.
 * After the write the user is taken to the bid list of the same trade, since the open bid is no
 * longer there to show.
 */
import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { bidOptions } from '@/domain/Bids/Dialogs/bidOptions';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { BidShell } from '../bidShell';
import { mayDelete } from './infoRules';
import { InfoStore } from './infoStore';

/** Copying and deleting the open bid. For the `providers` of the Info tab. */
@Injectable()
export class InfoMenu {
  private readonly shell = inject(BidShell);
  private readonly store = inject(InfoStore);
  private readonly bids = inject(TradeBids);
  private readonly dialogs = inject(BidDialogs);
  private readonly modals = inject(ModalService);
  private readonly opener = inject(DialogOpener);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  async openMenu(): Promise<void> {
    // Keeps a second tap from stacking another menu on an open dialog.
    if (this.opener.isAnyOpen()) return;
    const { trade, user, member, info } = this.store;
    // Delete is listed only if mayDelete agrees, which depends on the role, the access to the
    // trade and the current assignee. Copy is offered in either case.
    const result = await this.dialogs.openOptionsMenu({
      options: mayDelete(user, trade, info.assignee)
        ? [bidOptions.copy, bidOptions.delete]
        : [bidOptions.copy],
      trade,
      bidInfo: { ...member, name: this.store.name(), userAccessId: this.shell.bid().userAccessId },
      combined: info.combined,
    });
    if (result === 'deleted') await this.deleteBid();
  }

  private deleteBid(): Promise<void> {
    const { trade, bidId } = this.store;
    // Shared by the two callbacks below: the write sets it, and leave reads it to decide on the
    // notice.
    let isQueued = false;
    return this.saving.run({
      busyText: 'Deleting',
      failureText: 'The bid could not be deleted. Please try again.',
      write: async () => {
        const result = await this.bids.deleteSelectedBid(trade, bidId);
        isQueued = result.outcome === 'queued';
        return result;
      },
      leave: async () => {
        // Awaited, so the notice appears only after the move to the list.
        await this.history.goToNoHistory('member.bids.select', { selectedModule: trade.menuName });
        // A queued write has a notice of its own.
        if (!isQueued) this.modals.openNotificationModal('Bid deleted');
      },
    });
  }
}
