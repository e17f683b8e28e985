import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { CombinedBidDialogs } from '@/domain/Bids/Dialogs/combinedBidDialogs';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import { BidPages } from '@/domain/Bids/Opening/bidPages';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { firstRow } from '@/domain/Bids/replies';
import { TradeBids } from '@/domain/Bids/Trades/tradeBids';
import { BidShell } from '../bidShell';
import { linkOf } from '../Info/infoRules';
import { ProposalStore } from './proposalStore';

/** What the proposal tabs of all trades do. Provided by each, beside its `ProposalStore`. */
@Injectable()
export class ProposalTab {
  private readonly store = inject(ProposalStore);
  private readonly shell = inject(BidShell);
  private readonly bids = inject(TradeBids);
  private readonly combined = inject(CombinedBidReportsService);
  private readonly dialogs = inject(BidDialogs);
  private readonly combinedDialogs = inject(CombinedBidDialogs);
  private readonly exit = inject(ProposalExit);
  private readonly pages = inject(BidPages);
  private readonly active = inject(ActiveBids);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  private readonly trade = this.shell.trade;
  private readonly bidId = this.shell.bid().id;
  private readonly openBid = { trade: this.trade, id: this.bidId };

  readonly load = new PageLoad(async () => {
    const { trade, bidId: reportId } = this;
    const [, lacksPrice, bases] = await Promise.all([
      this.store.load(this.bids.getMeasurementDataByModule(trade, reportId)),
      this.store.lacksPrice(),
      trade.proposal.canCombine
        ? this.combined.getCombinedBids_withSecondary({ reportId, module: trade.navName })
        : null,
    ]);
    return { lacksPrice, combinedBid: firstRow(bases) };
  });

  constructor() {
    const session = inject(SessionService);
    // The bid is on show for itself, whatever its pages on the web site were last opened from.
    for (const key of ['combinedBidId_ref', 'activeCombinedBidId', 'combinedBid', 'combinedBid_viewed'])
      void session.unsetSessionKey(key);

    const bidHistory = inject(BidHistoryService);
    const cameFromBid = bidHistory.getBidHistory().length > 0;
    const { primaryBuilding, name } = this.shell.bid();
    inject(MemberFrame).fill({
      navigationDisplay: {
        displayBack: true,
        click: () => (cameFromBid ? bidHistory.returnToFirst() : this.history.goBack()),
      },
      headerContent: { template: msg`${primaryBuilding || name}` },
    });
  }

  preview(): Promise<void> {
    return this.saveAnd({
      write: () => this.store.save(),
      mayLeave: this.exit.mayLeave,
      leave: () => this.toSitePage(this.store.previewPath(), () => this.store.markPreview()),
    });
  }

  email(): Promise<void> {
    const bid = this.shell.bid();
    const { customerId, buildingId } = linkOf(this.trade, bid);
    const places = { customerId, customerBuildingId: buildingId ?? bid.buildingId };
    const mail = { type: 'module', module: this.trade.navName, bidId: this.bidId } as const;
    return this.saveAnd({
      write: () => this.store.save('email'),
      mayLeave: this.exit.mayEmail,
      leave: () => {
        this.keepPlace();
        return this.exit.toComposer(places, mail);
      },
    });
  }

  /** Unsaved choices stay so. */
  options(): Promise<void> {
    const path = `${this.trade.proposal.folder}?task=proposalOptions`;
    return this.saving.leaveAfter(
      () => this.toSitePage(path, () => this.store.markOptions()),
      () => undefined,
    );
  }

  /** A bid can be in one combined bid only. */
  combine(): void {
    const bid = { id: this.bidId, module: this.trade.navName };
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
    this.store.keepUnsaved();
  }

  /** The choices are kept last, since the page may not open and they may change after that. */
  private async toSitePage(path: string, leaveMarks: () => void): Promise<void> {
    await this.pages.open(this.openBid, path, () => {
      this.store.keepUnsaved();
      leaveMarks();
    });
  }

  private saveAnd(steps: SaveSteps<unknown>): Promise<void> {
    return this.saving.run({
      check: async () => (await this.store.isComplete()) && (await this.mayLackPrice()),
      failureText: 'The proposal could not be saved. Please try again.',
      ...steps,
    });
  }

  private async mayLackPrice(): Promise<boolean> {
    if (!this.load.value()?.lacksPrice) return true;
    return (await this.dialogs.openPriceWarningModal(this.openBid)) === 'continue';
  }
}
