import { inject, Injectable } from '@angular/core';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import type { RequestFailure } from '@/common/Requests/requestFailure';
import { resultOf } from '@/common/Requests/saveResult';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { NewBidLists } from './newBidLists';
import { NewBidRequests } from './newBidRequests';
import { ViewedUser } from './viewedUser';

/** A form as it stands when its button is tapped, and what differs between creating, copying and importing. */
export interface NewBid {
  name: string;
  /** Whoever gets the bid, if it may be neither the user nor the colleague whose bids are on show. */
  owner?: string;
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

type Verdict = 'send' | 'refused' | 'exists';

/** From the tap on "Create" or "Import" to the new bid's first tab. For the `providers` of the three screens. */
@Injectable()
export class NewBidFlow {
  private readonly requests = inject(NewBidRequests);
  private readonly saving = inject(ScreenSave);
  private readonly opener = inject(BidOpener);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly logout = inject(LogoutService);
  private readonly lists = inject(NewBidLists);
  private readonly viewed = inject(ViewedUser);
  private readonly user = inject(SignedInUser);

  readonly trade = inject(ActiveBids).selectedTrade() ?? moduleLookupConst.janitorial;

  /** Names that were sent without a clear reply. If one of them is in use later, that request may have made the bid. */
  private readonly maybeCreated = new Set<string>();
  /** The ids of bids that were made, by name. The form stays when such a bid doesn't open. */
  private readonly made = new Map<string, string>();

  async run(bid: NewBid): Promise<void> {
    let verdict: Verdict | undefined;
    let isSessionLost = false;
    await this.saving.run<string | undefined>({
      busyText: 'Creating',
      failureText: 'Failed to Create Bid',
      check: async () => (verdict = await this.check(bid)) !== 'refused',
      write: async () => {
        if (verdict === 'exists') return { outcome: 'saved', data: this.made.get(bid.name) };
        const result = await resultOf(() => bid.send(this.requests));
        if (result.outcome === 'saved') this.made.set(bid.name, result.data);
        else {
          isSessionLost = result.failure.body === 'session lost';
          if (await this.mayBeMade(bid, result.failure)) this.maybeCreated.add(bid.name);
        }
        return result;
      },
      afterWrite: bid.afterCreate,
      leave: (id) => this.opener.openNewBid(this.trade, id!, bid.afterActivation),
    });
    // The failure dialog has been closed by now.
    if (isSessionLost) this.logout.logout();
  }

  /** The name was free before the request. If it is still free after an answer, nothing was made. */
  private async mayBeMade({ nameCheckDb, name }: NewBid, failure: RequestFailure): Promise<boolean> {
    if (!failure.isUnclear || failure.gotNoReply) return failure.isUnclear;
    return this.requests.isNameInUse(nameCheckDb, this.trade, name).catch(() => true);
  }

  /** Tells the user why when it refuses. */
  private async check(bid: NewBid): Promise<Verdict> {
    const messages = [...bid.messages];
    if (bid.name && !(bid.reportsFormFirst && messages.length)) {
      try {
        const isInUse = await this.requests.isNameInUse(bid.nameCheckDb, this.trade, bid.name);
        if (isInUse && this.maybeCreated.has(bid.name)) await this.findMade(bid);
        if (isInUse && this.made.has(bid.name)) return 'exists';
        if (isInUse) messages.unshift('Bid Name Already In Use');
      } catch {
        if (!this.online.onlineOrNotice()) return 'refused';
        if (!messages.length) messages.push('The bid name could not be checked. Please try again.');
      }
    }
    if (!messages.length) return 'send';
    const text = messages.map((message) => `${message}<br>`).join('');
    this.modals.openErrorModal(text, `errorModalDialog ${bid.errorClass}`);
    return 'refused';
  }

  /** A name in use may also be a colleague's, to whom the form of the same customer has proposed it. */
  private async findMade({ name, owner }: NewBid): Promise<void> {
    const { selectedUser, viewUser } = this.viewed;
    const owners = new Set([this.user.userAccessId, selectedUser, viewUser, ...(owner ? [owner] : [])]);
    const bids = await Promise.all([...owners].map((owner) => this.lists.bidsToCopy(this.trade, owner)));
    const found = bids.flat().find((bid) => bid.name === name);
    if (found) this.made.set(name, found.id);
  }
}
