/*
 * Leads from the combined editor to the options, preview, mail, sample-making and member pages,
 * and back again. Preview, mail and sample-making hand ScreenSave their steps, with the writing
 * done by CombinedEditor; preview and mail also pass through a check that compares the package on
 * show with the stored one. Before some pages open, marks go into the session and an entry for
 * this screen into the history, which the editor and the component read when they are built again.
 * The package id comes from the editor's loaded members, so these ways need a finished load.
 */
import { inject, Injectable } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import type { ProposalData } from '@/domain/Bids/Proposals/printOptions';
import { BidPages } from '@/domain/Bids/Opening/bidPages';
import { ProposalExit } from '@/domain/Bids/Proposals/screens/proposalExit';
import { SampleCheck, type SampleKind } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { CombinedEditor } from './combinedEditor';
import type { Member } from './member';

/**
 * The component's constructor compares the last history entry with the same text, so the two have
 * to change together.
 */
const ownState = 'member.combined.proposal';
const page = '/modules/combinedBid/';
/** How long the drop-down of a missing sample stands out. */
const markedFor = 2000;
const changedText = 'The bids of this proposal have changed, so please check them again.';
const failureText = 'The proposal could not be saved. Please try again.';

/** The ways out of the combined editor. All but "Options" and the members' names save the package first. */
@Injectable()
export class CombinedExit {
  private readonly editor = inject(CombinedEditor);
  private readonly samples = inject(SampleCheck);
  private readonly exit = inject(ProposalExit);
  private readonly pages = inject(BidPages);
  private readonly session = inject(SessionService);
  private readonly bidHistory = inject(BidHistoryService);
  private readonly dialogs = inject(BidDialogs);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);

  /**
   * Field initialisers run in order, so the editor has to be injected above. Its trade and bid id
   * are set in its constructor and can be read here, whereas combinedBidId exists only after the
   * load and is read inside the methods.
   */
  private readonly module = this.editor.trade.navName;
  private readonly own = { id: this.editor.bidId, module: this.module };

  /** Nothing is saved first. */
  goToOptions(): Promise<void> {
    const path = `${page}?task=combinedBidOptions&module=${this.module}&reportId=${this.own.id}`;
    return this.saving.leaveAfter(
      async () => void (await this.pages.open(this.openBid(), path, () => this.recordScreen())),
      () => undefined,
    );
  }

  preview(): Promise<void> {
    const { combinedBidId } = this.editor;
    const path =
      `${page}?task=combinedBidPreview&module=${this.module}` +
      `&combinedBidId=${combinedBidId}&reportId=${this.own.id}`;
    // Reads the base when it is called, not when preview starts, because the check's renew puts a
    // new base object in the editor.
    const leaveMarks = async () => {
      const { base } = this.editor.members()!;
      await this.session.setSession({ combinedBid: base, activeCombinedBidId: combinedBidId });
      this.recordScreen();
    };
    return this.saving.run({
      check: () => this.isReady(),
      write: () => this.editor.saveCombinedData(),
      mayLeave: this.exit.mayLeave,
      leave: () => this.pages.open(this.openBid(), path, leaveMarks),
      failureText,
    });
  }

  email(): Promise<void> {
    const { combinedBidId: cbId } = this.editor;
    const mail = { type: 'combinedBid' as const, module: this.module, bidId: this.own.id, cbId };
    return this.saving.run({
      check: () => this.isReady(),
      // The 'email' purpose lets the editor log the highlights of a janitorial bid that has no
      // usage mark yet; preview saves without it.
      write: () => this.editor.saveCombinedData('email'),
      mayLeave: this.exit.mayEmail,
      leave: () => {
        // Taken at the time of leaving, since the check may have renewed the base and its
        // customer.
        const { customerId, buildingId } = this.editor.members()!.base;
        return this.exit.toComposer({ customerId: customerId!, customerBuildingId: buildingId }, mail);
      },
      failureText,
    });
  }

  sampleSelect(kind: SampleKind): Promise<void> {
    const state = kind === 'ticket' ? 'member.tickets.templateCreate' : 'member.inspections.templateCreate';
    const params = { module: 'Janitorial', page: 'combinedBid', bidId: this.own.id };
    return this.saving.run({
      write: async () => {
        // Renewing first brings in what colleagues stored while unsaved choices stay, so the save
        // that follows starts from current rows. The offline app skips this and saves what it has.
        if (!this.network.isOfflineApp()) await this.editor.renew();
        return this.editor.saveCombinedData();
      },
      mayLeave: this.exit.mayLeave,
      leave: () => this.history.goToNoHistory(state, params),
      failureText,
    });
  }

  /** Back from the member's bid leads here. */
  async goToBid({ reportId, module }: Member): Promise<void> {
    await this.saving.leaveAfter(
      async () => void (await this.session.setSession({ combinedBidId_ref: this.editor.combinedBidId })),
      () =>
        this.bidHistory.saveBidToHistory(
          this.own,
          { id: reportId!, module: module! },
          'member.bids.bid.info',
        ),
    );
  }

  async attemptBox(member: Member): Promise<void> {
    // Unticks before the dialog opens, so the boxes stay cleared even if the user cancels it.
    this.editor.setBoxesForBid(member);
    const dialog = this.dialogs.openEnterMeasurementsModal({ trade: member.trade!, memberBidId: member.id! });
    if (!(await dialog.result)) return;
    // The user is on the web site's page for it, whose way back leads through the member's bid.
    void this.session.setSession({ combinedBidId_ref: this.editor.combinedBidId });
    // The editor's constructor looks for isMeasuring in the last entry. When it is there, it takes
    // the bid saved on the next line back out of the bid history and makes it current, as the
    // member would otherwise stay the active bid.
    this.recordScreen({ isMeasuring: true });
    await this.bidHistory.saveBidToHistory(this.own, { id: member.reportId!, module: member.module! }, null);
  }

  /** Away from this screen, which may stand in the history several times. */
  async goBack(): Promise<void> {
    // With a history of list, combined, combined, both combined entries go and goBack starts from
    // list. An empty history ends the loop too, as its last entry is undefined.
    while (this.history.getHistory().at(-1)?.name === ownState) this.history.popHistory();
    await this.history.goBack();
  }

  /** The server prints the bids that the package has by then, which have to be those on show. */
  private async isReady(): Promise<boolean> {
    if (!(await this.hasSamples())) return false;
    if (this.network.isOfflineApp()) return true;
    // Has to be taken before renew, which overwrites the members. It covers the base's customer
    // and each other member's row, bid and whether it is of another, so a colleague's added bid
    // counts as a change but a ticked box does not. After a mismatch the renewed members are on
    // show, and a second try compares against those.
    const shown = this.editor.contents();
    if (!(await this.exit.sendChanges())) return false;
    await this.editor.renew();
    if (this.editor.contents() === shown && this.editor.canPrint()) return true;
    await this.modals.openErrorModal(changedText).result;
    return false;
  }

  private hasSamples(): Promise<boolean> {
    const { base } = this.editor.members()!;
    // The editor finds the member by its row id, so this base still works if it was replaced in
    // the meantime.
    const open = () => this.editor.change(base, { system: true });
    return this.samples.checkSamples(base as ProposalData, open, markedFor);
  }

  private openBid() {
    const { trade, bidId, combinedBidId } = this.editor;
    return { trade, id: bidId, combinedBidId };
  }

  private recordScreen(params = {}): void {
    this.history.pushHistory({ name: ownState, params });
  }
}
