import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { resultOf } from '@/common/Requests/saveResult';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { NewBidRequests } from './newBidRequests';

/** A form as it stands when its button is tapped, and what differs between creating, copying and importing. */
export interface NewBid {
  name: string;
  /** The database that is asked whether the name is in use. */
  nameCheckDb: string;
  /** What the form lacks. */
  messages: readonly string[];
  /** Show those at once. Else a name in use is reported with them. */
  reportsFormFirst?: boolean;
  errorClass: string;
  send: (requests: NewBidRequests) => Promise<string>;
  afterCreate?: () => void;
  afterActivation?: () => void;
}

/** From the tap on "Create" or "Import" to the new bid's first tab. For the `providers` of the three screens. */
@Injectable()
export class NewBidFlow {
  private readonly requests = inject(NewBidRequests);
  private readonly saving = inject(ScreenSave);
  private readonly opener = inject(BidOpener);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly logout = inject(LogoutService);

  readonly trade = inject(ActiveBids).selectedTrade() ?? moduleLookupConst.janitorial;

  async run(bid: NewBid): Promise<void> {
    let isSessionLost = false;
    await this.saving.run({
      busyText: 'Creating',
      failureText: 'Failed to Create Bid',
      check: () => this.passes(bid),
      write: async () => {
        const result = await resultOf(() => bid.send(this.requests));
        isSessionLost = result.outcome === 'failed' && result.failure.body === 'session lost';
        return result;
      },
      afterWrite: bid.afterCreate,
      leave: (id) => id && this.opener.openNewBid(this.trade, id, bid.afterActivation),
    });
    // The failure dialog has been closed by now.
    if (isSessionLost) this.logout.logout();
  }

  private async passes(bid: NewBid): Promise<boolean> {
    const messages = [...bid.messages];
    if (bid.name && !(bid.reportsFormFirst && messages.length)) {
      try {
        const isInUse = await this.requests.isNameInUse(bid.nameCheckDb, this.trade, bid.name);
        if (isInUse) messages.unshift('Bid Name Already In Use');
      } catch {
        if (!this.online.onlineOrNotice()) return false;
        if (!messages.length) messages.push('The bid name could not be checked. Please try again.');
      }
    }
    if (!messages.length) return true;
    const text = messages.map((message) => `${message}<br>`).join('');
    this.modals.openErrorModal(text, `errorModalDialog ${bid.errorClass}`);
    return false;
  }
}
