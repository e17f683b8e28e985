import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { pause } from '@/common/Utils/pause';
import type { CustomerKind } from '@/domain/Customers/activeCustomer';
import { unsavedChoicesConst } from '@/wiring/storageKeys';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { BidHistoryService } from '../Combined/bidHistoryService';
import { ActiveBids } from './activeBids';
import { withNewShell } from './bidShellState';
import { SiteBids } from './siteBids';

/** How long the bid waits for the web site's session on a slow connection. */
const patience = 1000;

const { janitorial } = moduleLookupConst;

/**
 * Every way into a bid. The shell is entered only once the web site has made the bid its active one, and not when
 * the user has gone elsewhere meanwhile. No method rejects: a failure is told to the user.
 */
@Injectable({ providedIn: 'root' })
export class BidOpener {
  private readonly active = inject(ActiveBids);
  private readonly site = inject(SiteBids);
  private readonly session = inject(SessionService);
  private readonly screen = inject(CurrentScreen);
  private readonly history = inject(HistoryService);
  private readonly bidHistory = inject(BidHistoryService);
  private readonly modals = inject(ModalService);
  private readonly storage = inject(LocalStorageService);

  async openFromList(trade: TradeModule, id: string): Promise<void> {
    this.active.storeBid({ id, module: trade.key });
    const forgetOrigin = () => {
      for (const key of ['fromProspect', 'fromCustomer']) void this.session.unsetSessionKey(key);
      return this.forgetSecondaryBid();
    };
    if (await this.activate(trade, id, forgetOrigin)) await this.history.go('member.bids.bid.info');
  }

  async openFromCustomer(trade: TradeModule, id: string, from: CustomerKind): Promise<void> {
    // The bid's pages on the web site lead back there.
    const rememberOrigin = async () => {
      const [origin, other] = from === 'prospect' ? ['Prospect', 'Customer'] : ['Customer', 'Prospect'];
      await this.session.setSession({ [`from${origin}`]: true });
      await this.session.setSession({ [`from${other}`]: false });
    };
    const inTime = async () => {
      await Promise.race([rememberOrigin(), pause(patience)]);
      await this.forgetSecondaryBid();
    };
    if (await this.activate(trade, id, inTime)) await this.history.go('member.bids.bid.info');
  }

  /** Opens a bid that was just created, copied or imported. Its form is left either way, or it would be made twice. */
  async openNewBid(trade: TradeModule, id: string, afterActivation?: () => unknown): Promise<void> {
    const form = this.screen.name();
    this.active.storeBid({ id, module: trade.key });
    const isActive = await this.site.setActiveBidInSession(trade, id);
    if (isActive) await Promise.all([afterActivation?.(), this.forgetSecondaryBid()]);
    if (this.screen.name() !== form) return;
    if (!isActive) return this.showNewBidInList(trade);
    this.active.selectTrade(trade);
    await this.history.goToNoHistory('member.bids.bid.info');
  }

  /** Leaves the form of a bid that exists by now but can't be opened. */
  private async showNewBidInList(trade: TradeModule): Promise<void> {
    this.active.selectTrade(trade);
    await this.history.goToNoHistory('member.bids.select');
    this.modals.openErrorModal(
      'The bid was created, but could not be opened.<br>You will find it in the list.',
    );
  }

  /** From a list of follow-ups, which only janitorial bids have. `viewUser` is the access id of the user on show. */
  async openFollowUp(id: string, viewUser: string): Promise<void> {
    if (await this.activate(janitorial, id, () => this.session.setSession({ viewUser })))
      await this.history.go('member.bids.bid.followUp', { module: 'janitorial' });
  }

  /** For a deep link: opens the follow-ups of a janitorial bid from anywhere. Going back leads to the list of bids. */
  async navToFollowUp(id: string): Promise<void> {
    // A link may name a bid of somebody else, which needs no message.
    if (!(await this.site.setActiveBidInSession(janitorial, id))) return;
    this.history.setHistory([{ name: 'member.bids.select', params: {} }]);
    this.makeCurrent(janitorial, id);
    await this.history.goToNoHistory('member.bids.bid.followUp', { module: 'janitorial' }, withNewShell);
  }

  /** Leads to the form for a new bid of this customer or prospect. */
  async startNewBid(
    trade: TradeModule,
    link: { linkType: 'Customer' | 'Prospect'; linkId: string },
  ): Promise<void> {
    this.active.selectTrade(trade);
    await this.history.go('member.bids.create.create', link);
  }

  /** With bids in their history, a shell that still found this key would open the first of those instead. */
  private async forgetSecondaryBid(): Promise<void> {
    const unset = this.session.unsetSessionKey('fromSecondaryBid');
    if (this.bidHistory.getBidHistory().length) await unset;
  }

  /** Whether the shell is to be entered now. */
  private async activate(trade: TradeModule, id: string, afterActivation?: () => unknown): Promise<boolean> {
    const from = this.screen.name();
    const activation = await this.site.activate(trade, id);
    const isActive = activation === 'active';
    if (isActive) await afterActivation?.();
    if (this.screen.name() !== from) return false;
    if (isActive) this.makeCurrent(trade, id);
    else this.site.showFailure(activation);
    return isActive;
  }

  /** What was ticked days ago must not be mailed now. */
  private makeCurrent(trade: TradeModule, id: string): void {
    this.storage.remove(unsavedChoicesConst);
    this.active.makeCurrent(trade, id);
  }
}
