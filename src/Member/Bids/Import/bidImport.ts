/*
 * Runs the import screen: the user picks a source trade, then one of its bids, and adjusts the
 * proposed name and the trade's own choices. Picking a trade reloads the list of bids, and picking
 * a bid proposes a name that avoids the names already loaded. `importBid` then hands everything to
 * `NewBidFlow`, which checks it, sends it and opens the result. The rules for messages and request
 * data come from `importRules`.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { Field } from '@/common/Widgets/field/field';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { moduleLookupConst, type TradeModule } from '@/wiring/tradeTable';
import { generateBidName, longestBidName } from '../NewBid/bidName';
import type { Choice } from '../NewBid/choice';
import { NewBidFlow } from '../NewBid/newBidFlow';
import { NewBidLists } from '../NewBid/newBidLists';
import type { TradeChoices } from '../NewBid/tradeChoices';
import { TradeFields } from '../NewBid/tradeFields';
import { ViewedUser } from '../NewBid/viewedUser';
import { importData, importMessages } from './importRules';

/** Makes a bid of the trade on show from the areas and rooms of another trade's bid. */
@Component({
  selector: 'sv-bid-import',
  templateUrl: './bidImport.html',
  styleUrl: '../NewBid/newBidForm.scss',
  imports: [Field, FilterSelect, FormsModule, LoadingCircle, MatButton, PageState, TradeFields],
  providers: [NewBidFlow],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidImportController {
  private readonly flow = inject(NewBidFlow);
  private readonly lists = inject(NewBidLists);
  private readonly viewed = inject(ViewedUser);
  /**
   * Read once, so the lists and the request are about the same user for as long as the screen
   * lives.
   */
  private readonly userAccessId = this.viewed.viewUser;

  protected readonly trade = this.flow.trade;
  /**
   * Field initialisers run in order, so `trade` has to stand above this.
   */
  protected readonly sources = this.trade.newBid.importsFrom.map((key) => moduleLookupConst[key]);
  protected readonly longestBidName = longestBidName;

  protected readonly source = signal<TradeModule | undefined>(undefined);
  protected readonly existing = signal<Choice | undefined>(undefined);
  protected readonly name = signal('');
  protected readonly choices = new PageLoad(() => this.loadForm());
  protected readonly exportList = new PageLoad(() => this.loadExportList());
  /**
   * Set by `loadForm` before the choices arrive. While it is empty, any bid's name would be
   * proposed unchanged.
   */
  private existingNames: string[] = [];

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: this.trade.menuName },
    });
    // Only a bookmark leads here in a trade that imports nothing.
    if (!this.sources.length) void inject(HistoryService).goToNoHistory('member.bids.select');
  }

  /**
   * The source is set before the reload because `loadExportList` reads it. The picked bid and the
   * old list are dropped first, so that no bid of the former trade stays selected or on offer
   * while the new list loads.
   */
  protected chooseSource(source: TradeModule): void {
    this.source.set(source);
    this.existing.set(undefined);
    this.exportList.value.set(undefined);
    void this.exportList.reload();
  }

  /**
   * Replaces whatever the name field holds, typed or not. No options are passed, so the bid's own
   * number stays part of the name: "Office - 2", when taken, leads to "Office - 2 - 2".
   */
  protected chooseExisting(bid: Choice): void {
    this.existing.set(bid);
    this.name.set(generateBidName(bid.name, this.existingNames));
  }

  /**
   * The signals are read once into `form`, so the messages and the request describe the same state
   * even if the fields change during the name check. With `reportsFormFirst`, an incomplete form
   * is refused before the server is asked about the name.
   */
  protected importBid(choices: TradeChoices): Promise<void> {
    const form = { source: this.source(), existing: this.existing(), name: this.name(), choices };
    return this.flow.run({
      name: form.name,
      nameCheckDb: this.trade.bidDB,
      messages: importMessages(this.trade, form),
      reportsFormFirst: true,
      errorClass: 'importBidErrorModal',
      send: (requests) => requests.import(this.trade, this.userAccessId, importData(form)),
      afterCreate: () => this.viewed.showOwnBids(),
    });
  }

  /**
   * The names are awaited first, so the choices can't be ready before `chooseExisting` has names
   * to compare with. If the names fail to load, so does the form.
   */
  private async loadForm(): Promise<TradeChoices> {
    this.existingNames = await this.lists.existingNames(this.trade);
    return this.lists.tradeChoices(this.trade, this.userAccessId);
  }

  private async loadExportList(): Promise<Choice[]> {
    // Without a source there is nothing to ask for, so the list is empty and no request is made.
    const source = this.source();
    return source ? this.lists.bidsToImport(source, this.trade, this.userAccessId) : [];
  }
}
