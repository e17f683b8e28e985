/*
 * Loads the proposal of one bid and leads on from it to the preview, the composer, the options or
 * a combined bid. `preview` and `email` hand their steps to `ScreenSave` with a shared check,
 * which may stop them before anything is written; `options` leaves without saving. The bid's id
 * and trade are read once, at creation, so an instance serves a single bid, while details that can
 * change are read from the shell when needed.
 */
import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { CombinedBidDialogs } from '@/domain/Bids/Dialogs/combinedBidDialogs';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { BidPages } from '@/domain/Bids/Opening/bidPages';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { linkOf } from '@/domain/Bids/Records/placeLink';
import { firstRow } from '@/domain/Bids/replies';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';
import { CountSaves } from '../Measuring/countSaves';
import { ProposalStore } from './proposalStore';

/** What the proposal tabs of all trades do. Provided by each, beside its `ProposalStore`. */
@Injectable()
export class ProposalTab {
  private readonly store = inject(ProposalStore);
  private readonly countSaves = inject(CountSaves);
  private readonly shell = inject(BidShell);
  private readonly combined = inject(CombinedBidReportsService);
  private readonly dialogs = inject(BidDialogs);
  private readonly combinedDialogs = inject(CombinedBidDialogs);
  private readonly exit = inject(ProposalExit);
  private readonly pages = inject(BidPages);
  private readonly active = inject(ActiveBids);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);
  private readonly network = inject(NetworkService);

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  /**
   * Passed along when a page or dialog is opened, since the active bid may by then be another one.
   */
  private readonly openBid = { trade: this.trade, id: this.bidId };

  readonly load = new PageLoad(async () => {
    const { trade, bidId: reportId } = this;
    // The proposal is made from them, and in a browser its page would take the app away while they are sent.
    await this.countSaves.settled();
    // Both are read at once, and if either fails the whole load fails. Trades that can't combine
    // make no second request.
    const [, bases] = await Promise.all([
      this.store.load(),
      trade.proposal.canCombine
        ? this.combined.getCombinedBids_withSecondary({ reportId, module: trade.navName })
        : null,
    ]);
    return { combinedBid: firstRow(bases) };
  });

  constructor() {
    const session = inject(SessionService);
    // The bid is on show for itself, whatever its pages on the web site were last opened from.
    for (const key of ['combinedBidId_ref', 'activeCombinedBidId', 'combinedBid', 'combinedBid_viewed'])
      void session.unsetSessionKey(key);

    const bidHistory = inject(BidHistoryService);
    // Decided at creation and not at the click: with any bid history, back returns to its first
    // entry, otherwise it goes one step back.
    const cameFromBid = bidHistory.getBidHistory().length > 0;
    const { primaryBuilding, name } = this.shell.bid();
    inject(MemberFrame).fill({
      navigationDisplay: {
        displayBack: true,
        click: () => (cameFromBid ? bidHistory.returnToFirst() : this.history.goBack()),
      },
      headerContent: { template: msg`${primaryBuilding || name}` },
    });
    // Only the measured state is asked again, not the whole proposal, so unsaved choices stay as
    // they are. When asking fails, the state from before remains.
    afterSync(() => void this.store.measure().catch(() => undefined));
  }

  preview(): Promise<void> {
    return this.saveAnd({
      write: () => this.store.save(),
      mayLeave: this.exit.mayLeave,
      // The path is built on leaving and not before, so it holds the choices as they were saved,
      // without those still locked.
      leave: () => this.pages.open(this.openBid, this.store.previewPath(), () => this.store.markPreview()),
    });
  }

  email(): Promise<void> {
    const mail = { type: 'module', module: this.trade.navName, bidId: this.bidId } as const;
    return this.saveAnd({
      write: () => this.store.save('email'),
      mayLeave: this.exit.mayEmail,
      leave: () => {
        // Read here because the check has just reloaded the bid: if its customer went from 3 to 4
        // meanwhile, the e-mail goes to 4.
        const bid = this.shell.bid();
        const { customerId, buildingId } = linkOf(this.trade, bid);
        // Needed before the composer, which doesn't go through `pages.open` with this bid as the
        // preview does.
        this.keepPlace();
        // The link's building comes first; the bid's own is used only where the link gives null or
        // undefined.
        return this.exit.toComposer({ customerId, customerBuildingId: buildingId ?? bid.buildingId }, mail);
      },
    });
  }

  /** Unsaved choices stay so. */
  options(): Promise<void> {
    const path = `${this.trade.proposal.folder}?task=proposalOptions`;
    // `markOptions` is passed as a function, so the mark isn't set before `pages.open` calls for
    // it; set too early, it would remain after a failed opening.
    return this.saving.leaveAfter(
      async () => void (await this.pages.open(this.openBid, path, () => this.store.markOptions())),
      () => undefined,
    );
  }

  /** A bid can be in one combined bid only. */
  combine(): void {
    const bid = { id: this.bidId, module: this.trade.navName };
    // A bid that is in a combined bid can only be taken out of it here; any other goes to the
    // screen for combining.
    const combinedBid = this.load.value()?.combinedBid;
    if (combinedBid) this.combinedDialogs.openRemoveCBModal(combinedBid, bid);
    else void this.history.go('member.combined.proposal');
  }

  attemptBox(): void {
    this.dialogs.openEnterMeasurementsModal(this.openBid);
  }

  /** Before a screen outside the shell, from where back opens the active bid. */
  keepPlace(): void {
    this.active.makeCurrent(this.trade, this.bidId);
  }

  /**
   * The steps are spread last, so a caller that brings its own check or failure text replaces the
   * ones given here. Completeness is tested first, before anything is sent. The offline app skips
   * `isReady`, and with it the price warning.
   */
  private saveAnd(steps: SaveSteps<unknown>): Promise<void> {
    return this.saving.run({
      check: async () =>
        (await this.store.isComplete()) && (this.network.isOfflineApp() || (await this.isReady())),
      failureText: 'The proposal could not be saved. Please try again.',
      ...steps,
    });
  }

  /** The bid may have been priced or moved to another customer since the tab was opened. */
  private async isReady(): Promise<boolean> {
    // Sent first, so that the price and the bid asked for next include this user's own changes. If
    // sending doesn't succeed, nothing is saved and the screen stays.
    if (!(await this.exit.sendChanges())) return false;
    // The reload gives no value here, but `email` reads the customer from the shell afterwards and
    // relies on it being done.
    const [lacksPrice] = await Promise.all([this.store.lacksPrice(), this.shell.reloadBidData()]);
    // With a price no dialog opens and the answer is true. Without one, only 'continue' lets the
    // save go on.
    return !lacksPrice || (await this.dialogs.openPriceWarningModal(this.openBid)) === 'continue';
  }
}
