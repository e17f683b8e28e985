/*
 * Ties the trade's own choices to the frame around them through one store: `TradeProposalStore` is
 * created here and `ProposalStore` is only another token for it, so `ProposalTab` and
 * `ProposalFrame` read and change the same choices as this component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { ChoiceBox } from '@/domain/Bids/Proposals/screens/choiceBox';
import type { TradeProposal } from '@/domain/Bids/Proposals/tradeProposal';
import { BidShell } from '../bidShell';
import { ProposalFrame } from './proposalFrame';
import { ProposalStore } from './proposalStore';
import { ProposalTab } from './proposalTab';
import { TradeProposalStore } from './tradeProposalStore';

interface ViewOption {
  label: string;
  value: TradeProposal['taskView'];
}

/** The Proposal tab of every trade but janitorial. */
@Component({
  selector: 'sv-proposal2',
  templateUrl: './proposal2.html',
  styleUrl: './proposal2.scss',
  imports: [ChoiceBox, FilterSelect, ProposalFrame],
  providers: [ProposalTab, TradeProposalStore, { provide: ProposalStore, useExisting: TradeProposalStore }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Proposal2Controller {
  protected readonly tab = inject(ProposalTab);
  protected readonly store = inject(TradeProposalStore);
  protected readonly columns = inject(BidShell).trade.proposal;

  protected readonly views: ViewOption[] = [
    { label: 'Total Building', value: 'B' },
    { label: 'By Area', value: 'A' },
  ];

  /** Areas are known once they are measured. */
  protected readonly mayPickView = (): boolean => {
    // Asking has a side effect: while 'measurement' is locked, it opens the dialog for entering
    // measurements and then gives false. It is an arrow function, so it keeps `this` when handed
    // on as a value.
    const isLocked = this.store.locked().includes('measurement');
    if (isLocked) this.tab.attemptBox();
    return !isLocked;
  };
}
