/*
 * Shows the floors that `PanesStore` loads and leads from them to the count screen, the plus-minus
 * form, the options menu and the removal of all counts. An effect on the loaded floors drives the
 * questions: `announce` shows the notice after an express entry and, while nothing is counted,
 * opens the chooser. Two flags keep both from coming back with each new read of the floors.
 */
import { ChangeDetectionStrategy, Component, effect, inject, untracked } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { ModalService } from '@/common/Dialogs/modalService';
import { ScreenSave } from '@/common/Forms/screenSave';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { msg } from '@/common/Utils/msg';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { BidDialogs } from '@/domain/Bids/Dialogs/bidDialogs';
import { bidOptions } from '@/domain/Bids/Dialogs/bidOptions';
import type { CountedFloor, PaneLine } from '@/domain/Bids/Records/windowRows';
import { BidShell } from '../bidShell';
import { ExpressChooser } from '../modals/areaExpressModal/expressChooser';
import { noCounts, paneCounts, windowTypeOf } from '@/domain/Bids/Panes/paneRules';
import { PanesStore } from './panesStore';
import { PaneTotals } from './paneTotals';

/** The floors of a window bid with their pane counts. */
@Component({
  selector: 'sv-panes',
  templateUrl: './panes.html',
  styleUrl: './panes.scss',
  imports: [Icon, MatButton, PageState, PaneTotals],
  providers: [PanesStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PanesController {
  protected readonly store = inject(PanesStore);
  private readonly shell = inject(BidShell);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(BidDialogs);
  private readonly chooser = inject(ExpressChooser);

  protected readonly paneCounts = paneCounts;
  protected readonly windowTypeOf = windowTypeOf;
  private readonly trade = this.shell.trade;
  private fromExpress = !!inject(UIRouterGlobals).params['fromExpress'];
  /** How to enter the panes. Each sync has them read again, which is no reason to ask again. */
  private hasAsked = false;

  constructor() {
    const { primaryBuilding, name } = this.shell.bid();
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: true, click: this.shell.goBack },
      headerContent: { template: msg`${primaryBuilding || name}` },
    });
    // So that coming back to the tab doesn't repeat the notice.
    this.history.setCurrentParam('fromExpress', null);

    // Runs again when the floors change. The cleanup comes first and aborts the earlier visit, so
    // an `announce` that still waits for its notice gives up; leaving the screen does the same.
    effect((onCleanup) => {
      const floors = this.store.floors.value();
      if (!floors) return;
      const visit = new AbortController();
      onCleanup(() => visit.abort());
      // `announce` reads `hasPaneInfo` before its first await, which would otherwise become a
      // dependency of the effect.
      untracked(() => void this.announce(floors, visit.signal));
    });
  }

  protected addToFloor(floor: CountedFloor, line?: PaneLine): void {
    // A new pane has no id, only the floor it belongs to and counts from `noCounts`. A tapped line
    // is copied instead, so the floor's name is added to the copy and not to the store's line.
    const empty = { report_floor_id: floor.id, type: '', description: '', windowtype_id: '', ...noCounts };
    const pane = { ...(line ?? empty), floor: floor.floorName };
    void this.history.go('member.bids.bid.panesCount', { pane, floors: this.store.floors.value() });
  }

  protected async openMenu(): Promise<void> {
    const { options, form, reenter } = bidOptions;
    const result = await this.dialogs.openOptionsMenu({
      options: this.store.canReenter() ? [options, form, reenter] : [options, form],
      trade: this.trade,
      bidInfo: this.shell.bid(),
    });
    // Taken after the menu has closed, so the form gets the floors as they are then, with any sync
    // in between.
    const formParams = { floors: this.store.floors.value(), hasPaneInfo: this.store.hasPaneInfo() };
    if (result === 'form') await this.history.go(this.trade.chooser.formState, formParams);
    if (result === 'remove') await this.removePanes();
  }

  private async announce(floors: CountedFloor[], visit: AbortSignal): Promise<void> {
    const notice = this.fromExpress ? this.modals.openNotificationModal('Counts Loaded') : undefined;
    // Cleared before the first await, so that a sync while the notice is open doesn't open a
    // second one.
    this.fromExpress = false;
    if (this.store.hasPaneInfo()) return;
    // However the notice is closed, the question comes after it; a dismissal that rejects must not
    // end the method here.
    await notice?.result.catch(() => undefined);
    // Looked at after the wait, because newer floors may have come meanwhile. An aborted visit
    // leaves `hasAsked` alone, so the run for the newer floors can still ask.
    if (visit.aborted || this.hasAsked) return;
    this.hasAsked = true;
    // Here `hasPaneInfo` tells whether the first floor has lines at all, even uncounted ones. The
    // form's store makes no lines when it gets true.
    this.chooser.open({
      trade: this.trade,
      formParams: { floors, hasPaneInfo: !!floors[0]?.options.length },
    });
  }

  private removePanes(): Promise<void> {
    return this.saving.run({
      busyText: 'Loading',
      failureText: 'The pane counts could not be removed. Please try again.',
      write: () => this.store.removePanes(),
      leave: () => {
        // Reset before the reload: the emptied floors run the effect again, which then asks anew
        // how to enter the panes.
        this.hasAsked = false;
        return this.store.floors.reload();
      },
    });
  }
}
