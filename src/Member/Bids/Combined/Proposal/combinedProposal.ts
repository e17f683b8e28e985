/*
 * Shows the combined proposal screen and changes which bids are in it. Adding, selecting and
 * removing run through one helper that needs a connection and passes the steps to ScreenSave,
 * while CombinedEditor does the writing and reloads the members. On construction it clears the
 * marks of an earlier visit and fills the frame's header, back button and menu. The editor and the
 * exit are provided here, so each opening of the screen gets its own pair sharing one state.
 */
import { ChangeDetectionStrategy, Component, ElementRef, inject, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { SessionService } from '@/common/Account/sessionService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave, type SaveSteps } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { BidHistoryService } from '@/domain/Bids/Combined/bidHistoryService';
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import type { ProposalData } from '@/domain/Bids/Proposals/printOptions';
import { HighlightChoices } from '@/domain/Bids/Proposals/screens/highlightChoices';
import { SampleCheck } from '@/domain/Bids/Proposals/screens/sampleCheck';
import { SampleTemplates } from '@/domain/Bids/Proposals/screens/sampleTemplates';
import type { TradeModule } from '@/wiring/tradeTable';
import { CombinedEditor } from './combinedEditor';
import { CombinedExit } from './combinedExit';
import type { Member } from './member';
import { MemberName } from './memberName';
import { MemberSections } from './memberSections';
import { SecondaryMember } from './secondaryMember';

/** Puts bids of several trades together into one proposal. */
@Component({
  selector: 'sv-combined-proposal',
  templateUrl: './combinedProposal.html',
  styleUrl: './combinedProposal.scss',
  imports: [HighlightChoices, MatButton, MemberName, MemberSections, PageState, SecondaryMember],
  providers: [CombinedEditor, CombinedExit, SampleCheck, SampleTemplates],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CombinedProposalController {
  protected readonly editor = inject(CombinedEditor);
  protected readonly exit = inject(CombinedExit);
  protected readonly samples = inject(SampleCheck);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly online = inject(OnlineGuard);
  private readonly addButton = viewChild<unknown, ElementRef<HTMLElement>>('add', { read: ElementRef });

  constructor() {
    const history = inject(HistoryService);
    // The editor must be injected before this entry is popped, because its constructor reads
    // isMeasuring from it. Field initialisers run ahead of this body, which guarantees that order.
    if (history.getHistory().at(-1)?.name === 'member.combined.proposal') history.popHistory();

    const session = inject(SessionService);
    for (const key of ['combinedBidId_ref', 'activeCombinedBidId', 'combinedBid_viewed'])
      void session.unsetSessionKey(key);

    const bidHistory = inject(BidHistoryService);
    // Fixed now, for use by the later click. The editor has already taken out the entry of a
    // measuring trip, so if that was the only one, the length is 0 and back goes through the exit.
    const cameFromBid = bidHistory.getBidHistory().length > 0;
    if (cameFromBid) inject(ActiveBids).selectTrade(this.editor.trade);
    // The menu click waits for loaded members, because goToOptions reads the package id from them.
    inject(MemberFrame).fill({
      navigationDisplay: {
        displayBack: true,
        click: () => (cameFromBid ? bidHistory.goBack() : this.exit.goBack()),
      },
      headerContent: { template: 'Combined Bid', class: 'basicTitle' },
      menuOption: { innerText: 'Options', click: () => this.editor.members() && this.exit.goToOptions() },
    });
  }

  /** As the cards of highlights take it. */
  protected highlightsOf(base: Member): ProposalData {
    // A member's id is that of its row in the package, so the bid's own id takes its place here.
    return { ...base, id: base.reportId! } as ProposalData;
  }

  protected addBid(): Promise<void> {
    return this.run({ write: () => this.editor.addBid(), leave: () => this.showEnd() });
  }

  protected selectBid(slot: Member, trade: TradeModule, reportId: string): Promise<void> {
    // Compared by identity and before the write, as the reload afterwards replaces the member
    // objects. With three other bids, filling the third scrolls to the end; filling the first
    // leaves the view alone.
    const isLast = slot === this.editor.members()!.secondaryBids.at(-1);
    return this.run({
      write: () => this.editor.selectBid(slot, trade, reportId),
      leave: () => isLast && this.showEnd(),
    });
  }

  protected removeBid(member: Member): Promise<void> {
    return this.run({
      // Any result other than true, such as a dismissed dialog, keeps the bid.
      check: async () => (await this.modals.openOkCancelModal('Remove Bid?').result) === true,
      write: () => this.editor.removeBid(member),
      leave: () => undefined,
    });
  }

  /** Each step needs the server's answer to the one before, so none of them waits for a signal. */
  private async run(steps: SaveSteps<unknown>): Promise<void> {
    const failureText = 'The combined bid could not be changed. Please try again.';
    // Offline, no step runs and the promise still resolves.
    if (this.online.onlineOrNotice()) await this.saving.run({ ...steps, failureText });
  }

  private showEnd(): void {
    // The delay gives the reloaded list time to render, so the button is at its new place when
    // scrolled to. If it isn't rendered, nothing happens.
    setTimeout(() => this.addButton()?.nativeElement.scrollIntoView({ behavior: 'smooth' }), 100);
  }
}
