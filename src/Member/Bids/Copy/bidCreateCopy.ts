/*
 * Lets the user copy a bid under a new name. If the route hands over a bid, that one is the only
 * source and is chosen as soon as the lists are loaded; otherwise the user picks from the bids of
 * the viewed user. Choosing a source also proposes a name, and `create` hands name, checks and
 * request to `NewBidFlow`.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { BidName, generateBidName, longestBidName } from '../NewBid/bidName';
import type { Choice } from '../NewBid/choice';
import { NewBidFlow } from '../NewBid/newBidFlow';
import { NewBidLists } from '../NewBid/newBidLists';
import { messagesWhere } from '../NewBid/tradeChoices';
import { ViewedUser } from '../NewBid/viewedUser';

type BidToCopy = Choice & { userAccessId?: string };

/** Makes a bid as a copy of another of the same trade. */
@Component({
  selector: 'sv-bid-copy',
  templateUrl: './bidCreateCopy.html',
  styleUrl: '../NewBid/newBidForm.scss',
  imports: [Field, FilterSelect, FormsModule, MatButton, PageState],
  providers: [NewBidFlow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidCreateCopyController {
  private readonly flow = inject(NewBidFlow);
  private readonly lists = inject(NewBidLists);
  private readonly history = inject(HistoryService);
  private readonly userAccessId = inject(ViewedUser).selectedUser;

  protected readonly trade = this.flow.trade;
  /** The bid whose menu led here. */
  protected readonly fixedSource = inject(UIRouterGlobals).params['bidInfo'] as BidToCopy | null;
  /**
   * Starts with the bid from the route, or null, which `create` turns into a message.
   */
  protected readonly source = signal(this.fixedSource);
  protected readonly name = new BidName();
  protected readonly longestBidName = longestBidName;
  protected readonly sources = new PageLoad(() => this.load());
  /**
   * Filled by `load` before any source is chosen there. A plain field is enough, since it is read
   * only when a name is proposed.
   */
  private existingNames: string[] = [];

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: this.trade.menuName },
    });
    this.history.setNoHistory();
  }

  protected chooseSource(source: Choice): void {
    this.source.set(source);
    // Runs on each choice, so another source brings a proposal of its own.
    this.name.propose(generateBidName(source.name, this.existingNames, { strip: true, cut: true }));
  }

  protected create(): Promise<void> {
    // Both are read once, so the messages and the request speak of the same source and name even
    // if the form changes meanwhile.
    const [source, name] = [this.source(), this.name.text()];
    return this.flow.run({
      name,
      owner: this.fixedSource?.userAccessId,
      nameCheckDb: this.trade.bidDB,
      messages: messagesWhere({ 'Select an Existing Bid': !source, 'Enter a Bid Name': !name }),
      errorClass: 'createBidErrorModal',
      // The assertion leans on `messages`: without a source there is one, and the flow must not
      // get as far as sending.
      send: (requests) => requests.copy(this.trade, source!.id, name),
      afterActivation: () => this.forgetSourceTab(),
    });
  }

  private async load(): Promise<Choice[]> {
    // Neither list depends on the other, so they load together; if one fails, the whole load does.
    const [names, sources] = await Promise.all([
      this.lists.existingNames(this.trade),
      this.lists.bidsToCopy(this.trade, this.userAccessId),
    ]);
    // Has to come before `chooseSource`, which generates the name against this list.
    this.existingNames = names;
    if (!this.fixedSource) return sources;
    this.chooseSource(this.fixedSource);
    return [this.fixedSource];
  }

  /** That tab shows the copy from now on, so going back to it would seem to do nothing. */
  private forgetSourceTab(): void {
    // Only the info tab is dropped. With an empty history `at(-1)` is undefined and nothing is
    // popped.
    if (this.history.getHistory().at(-1)?.name === 'member.bids.bid.info') this.history.popHistory();
  }
}
