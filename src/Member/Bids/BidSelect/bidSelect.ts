/*
 * Connects the bid list of a trade with the actions on it: opening a bid, creating one and copying
 * one. The screen selects its tab at once, but shows the user selector and its title only after
 * `BidList` has written the session. Work that goes on after an `await` first asks whether the
 * screen still exists.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { Icon } from '@/common/Widgets/icon/icon';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { BidOpener } from '@/domain/Bids/Opening/bidOpener';
import type { BidChoice } from './bidChoices';
import { BidList } from './bidList';
import { DisinfectReminder } from './disinfectReminder';

/** Where a bid of one trade is found or begun. */
@Component({
  selector: 'sv-bid-select',
  templateUrl: './bidSelect.html',
  styleUrl: './bidSelect.scss',
  imports: [FilterSelect, Icon, LoadingCircle, MatButton, PageState],
  providers: [BidList, DisinfectReminder],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidSelectController {
  private readonly list = inject(BidList);
  private readonly opener = inject(BidOpener);
  private readonly history = inject(HistoryService);
  private readonly frame = inject(MemberFrame);
  /**
   * Kept for its `destroyed` flag, which the asynchronous methods read after they have waited.
   */
  private readonly screen = inject(DestroyRef);

  protected readonly trade = this.list.trade;
  protected readonly rows = this.list.rows;
  /**
   * Opening normally leads away from this screen. If the screen is still there afterwards, the
   * rows are read again.
   */
  protected readonly open = runOnce(async ({ id }: BidChoice) => {
    await this.opener.openFromList(this.trade, id);
    // It may have failed since the bid is gone.
    if (!this.screen.destroyed) void this.rows.refresh();
  });

  constructor() {
    this.frame.fill({ navigationDisplay: { displayNav: true, selectedTab: this.trade.key } });
    void this.showUserSelector();
    // Injected here and not in a field, so that the service is made only for a trade with
    // reminders. `inject` works because the constructor is still running.
    if (this.trade.screens.hasReminder) void inject(DisinfectReminder).showOnce();
  }

  protected create(): void {
    void this.history.go('member.bids.create.create', { linkType: null, linkId: null });
  }

  protected copy(): void {
    void this.history.go('member.bids.create.copy');
  }

  /** The selector starts with the user in the session, so it has to wait for that write. */
  private async showUserSelector(): Promise<void> {
    await this.list.started;
    // The frame isn't provided by this component, so filling it after the user has left would
    // change the header of the next screen.
    if (this.screen.destroyed) return;
    this.frame.fill({
      headerContent: { showCrossUserDropdown: true },
      menuOption: { innerText: this.trade.menuName, class: 'sidePageTitle' },
    });
  }
}
