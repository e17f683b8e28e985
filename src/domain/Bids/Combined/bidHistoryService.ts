import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { isInside } from '@/common/Navigation/isInside';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { StateName } from '@/wiring/stateName';
import { bidHistoryConst, type BidHistoryEntry } from '@/wiring/storageKeys';
import { tradeOf } from '@/wiring/tradeTable';
import { ActiveBids } from '../Opening/activeBids';
import { bidShellState, withNewShell } from '../Opening/bidShellState';
import { SiteBids, type Activation } from '../Opening/siteBids';

/**
 * The bids that were left while jumping between the members of a combined bid, so that back retraces the jumps.
 * Nothing is stored until the web site has agreed to a jump: else one bid would be on show and another one active.
 */
@Injectable({ providedIn: 'root' })
export class BidHistoryService {
  private readonly storage = inject(LocalStorageService);
  private readonly active = inject(ActiveBids);
  private readonly site = inject(SiteBids);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(CurrentScreen);
  private readonly session = inject(SessionService);

  /** The first entry is the bid where the jumps began. */
  getBidHistory(): BidHistoryEntry[] {
    return this.storage.get(bidHistoryConst) ?? [];
  }

  setHistory(entries: BidHistoryEntry[]): void {
    this.storage.set(bidHistoryConst, entries);
  }

  popHistory(): BidHistoryEntry | undefined {
    const entries = this.getBidHistory();
    const last = entries.pop();
    this.setHistory(entries);
    return last;
  }

  /**
   * Leaves one bid for another, and records the screen that is left. Without `toState` the caller stays, and the
   * web site isn't told. False when the jump did not take place.
   */
  async saveBidToHistory(
    current: BidHistoryEntry,
    next: BidHistoryEntry,
    toState: StateName | null,
  ): Promise<boolean> {
    if (toState && !(await this.activate(next))) return false;
    this.setHistory([...this.getBidHistory(), current]);
    this.active.makeCurrent(tradeOf(next.module), next.id);
    if (toState) await this.jumpTo(toState);
    return true;
  }

  /** The same jump, with no way back to the bid that is left. */
  async goToBidNoHistory(next: BidHistoryEntry, toState: StateName): Promise<void> {
    if (!(await this.activate(next))) return;
    this.active.makeCurrent(tradeOf(next.module), next.id);
    await this.jumpTo(toState);
  }

  /** Returns to the bid that was left last, and to the screen on which it was left. */
  async goBack(): Promise<void> {
    const previous = this.getBidHistory().at(-1);
    if (!previous) return;
    const activation = await this.askSite(previous);
    if (activation === 'active') return this.returnTo(previous);
    if (activation === 'gone') return this.skipGoneBid();
    if (activation === 'overtaken') return;
    // The stack outlives a visit to a combined bid, and its leftovers must not block the way out of other bids.
    if (this.backLeadsToBid()) this.site.showFailure();
    else await this.history.goBack();
  }

  /**
   * Returns to the bid where the jumps began. The shell and its Info tab take it from this history, which they shorten
   * themselves.
   */
  async returnToFirst(): Promise<void> {
    const first = this.getBidHistory().at(0);
    if (!first || !(await this.activate(first))) return;
    await this.session.setSession({ fromSecondaryBid: true });
    this.active.makeCurrent(tradeOf(first.module), first.id);
    // The web site's pages look under the navigation name.
    this.active.storeBid(first);
    await this.history.goToNoHistory('member.bids.bid.info', {}, withNewShell);
  }

  private async skipGoneBid(): Promise<void> {
    this.popHistory();
    if (this.backLeadsToBid()) this.history.popHistory();
    await (this.getBidHistory().length ? this.goBack() : this.history.goBack());
  }

  private async returnTo(previous: BidHistoryEntry): Promise<void> {
    this.popHistory();
    const trade = tradeOf(previous.module);
    this.active.selectTrade(trade);
    this.active.storeBid({ id: previous.id, module: previous.module });
    if (this.isOnCombinedScreen()) this.active.storeBid({ id: previous.id, module: trade.key });

    const last = this.history.getHistory().at(-1);
    if (!last || !(last.name === this.screen.name() || this.staysInShell(last.name)))
      return this.history.goBack();
    this.history.popHistory();
    await this.enterAnew(last.name, last.params);
  }

  private async jumpTo(state: StateName): Promise<void> {
    const here = this.screen.name();
    // A combined screen records itself, with its parameters, before it opens a member.
    const isRecorded = this.isOnCombinedScreen() && this.history.getHistory().at(-1)?.name === here;
    if (state === here || this.staysInShell(state)) {
      // The history takes the same screen for a reload, though it is about to show another bid.
      if (here && !isRecorded) this.history.pushHistory({ name: here, params: {} });
      await this.enterAnew(state);
    } else if (isRecorded) await this.history.goToNoHistory(state);
    else await this.history.go(state);
  }

  /** For a screen, or a shell, that is on show with another bid. */
  private enterAnew(state: StateName, params?: object): Promise<void> {
    const options = isInside(state, bidShellState) ? withNewShell : { reload: state };
    return this.history.goToNoHistory(state, params, options);
  }

  private async activate(bid: BidHistoryEntry): Promise<boolean> {
    const activation = await this.askSite(bid);
    if (activation === 'gone' || activation === 'failed') this.site.showFailure(activation);
    return activation === 'active';
  }

  /** "overtaken" when the user has gone to another screen meanwhile. */
  private async askSite({ module, id }: BidHistoryEntry): Promise<Activation | 'overtaken'> {
    const from = this.screen.name();
    const activation = await this.site.activate(tradeOf(module), id);
    return this.screen.name() === from ? activation : 'overtaken';
  }

  private backLeadsToBid(): boolean {
    const last = this.history.getHistory().at(-1)?.name;
    return !!last && (isInside(last, bidShellState) || isInside(last, 'member.combined'));
  }

  private staysInShell(state: StateName): boolean {
    return this.screen.isInside(bidShellState) && isInside(state, bidShellState);
  }

  private isOnCombinedScreen(): boolean {
    return this.screen.isInside('member.combined');
  }
}
