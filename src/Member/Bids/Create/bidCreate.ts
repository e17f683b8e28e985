/*
 * Screen of the new bid form; loading and creating are left to `BidCreator`, which is provided
 * here so that each screen has its own. What remains is the way out: to the import, or to a page
 * that adds a customer or prospect. Before the latter, the entries are put into the parameters of
 * the current history entry, from which `BidCreator` builds the form again on return.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { longestBidName } from '../NewBid/bidName';
import { NewBidFlow } from '../NewBid/newBidFlow';
import { TradeFields } from '../NewBid/tradeFields';
import { BidCreator } from './bidCreator';
import type { CreateForm } from './createForm';
import { LayoutPicker } from './layoutPicker';

/**
 * The label is more than text: it is stored as `linkType`, and `BidCreator` compares that with
 * 'Customer'. The key becomes part of a state name. Changing either breaks the way to the new
 * customer or back.
 */
const kinds = {
  prospect: { kind: 'prospect', label: 'Prospect' },
  customer: { kind: 'customer', label: 'Customer' },
} as const;

/** The form of a new bid of the trade on show. */
@Component({
  selector: 'sv-bid-create',
  templateUrl: './bidCreate.html',
  styleUrls: ['../NewBid/newBidForm.scss', './bidCreate.scss'],
  imports: [
    Field,
    FilterSelect,
    FormsModule,
    LayoutPicker,
    MatButton,
    MatRadioButton,
    MatRadioGroup,
    PageState,
    TradeFields,
  ],
  providers: [BidCreator, NewBidFlow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidCreateController {
  protected readonly creator = inject(BidCreator);
  private readonly history = inject(HistoryService);

  protected readonly columns = this.creator.trade.newBid;
  protected readonly kinds = kinds;
  protected readonly kindOptions = Object.values(kinds);
  protected readonly longestBidName = longestBidName;

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      menuOption: { innerText: this.creator.trade.menuName, class: 'sidePageTitle' },
    });
  }

  protected addNewCustomerProspect(form: CreateForm): void {
    const kind = form.kind();
    // Stored before leaving, while this screen is still the current entry. For a customer this
    // keeps 'Customer', so the form reopens on that list.
    this.history.setCurrentParam('linkType', kinds[kind].label);
    this.history.setCurrentParam('entered', form.entered());
    // One that was added before counts as chosen from now on.
    if (!form.start.isCustomerFixed) this.history.setCurrentParam('linkId', null);
    const fromModule = this.creator.trade.listName;
    // The kind picks the state, so 'prospect' leads to `member.prospects.create`.
    void this.history.go(`member.${kind}s.create`, { fromState: 'bidCreate', fromModule });
  }

  protected openImport(): void {
    // Unlike the way to a new customer, this keeps nothing of what was entered.
    void this.history.goToNoHistory('member.bids.import.import');
  }
}
