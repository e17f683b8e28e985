/*
 * Shows whichever proposal the component around it provides: it lists no providers for
 * `ProposalTab` and `ProposalStore`, so both come from the host, and it can't be created under a
 * host without them.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { BidShell } from '../bidShell';
import { ProposalStore } from './proposalStore';
import { ProposalTab } from './proposalTab';
import { SentEmails } from './sentEmails';

/** The page of a proposal tab around the trade's own choices. */
@Component({
  selector: 'sv-proposal-frame',
  templateUrl: './proposalFrame.html',
  styleUrl: './proposalFrame.scss',
  imports: [MatButton, PageState, SentEmails],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalFrame {
  protected readonly tab = inject(ProposalTab);
  protected readonly store = inject(ProposalStore);
  protected readonly canCombine = inject(BidShell).trade.proposal.canCombine;
}
