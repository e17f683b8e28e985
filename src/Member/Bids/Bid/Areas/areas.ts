/*
 * Shows a bid's areas from the store's summary and leads on to the rooms, the options menu and the
 * express chooser. Each summary that isn't outdated goes to announce(), which opens the chooser if
 * nothing is measured, or else confirms measurements just made in the express screen. Removing the
 * measurements ends in a reload of the summary, so that path comes back to announce() as well.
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
import { ActiveBids } from '@/domain/Bids/Opening/activeBids';
import type { BidArea } from '@/domain/Bids/Records/bidArea';
import { BidShell } from '../bidShell';
import { BigFigure } from '../Measuring/bigFigure';
import { SurfaceTotals } from '../Measuring/surfaceTotals';
import { ExpressChooser } from '../modals/areaExpressModal/expressChooser';
import { AreasStore } from './areasStore';

/** The areas or layouts of a bid with their footage. */
@Component({
  selector: 'sv-areas',
  templateUrl: './areas.html',
  styleUrl: './areas.scss',
  imports: [BigFigure, Icon, MatButton, PageState, SurfaceTotals],
  providers: [AreasStore],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasController {
  protected readonly store = inject(AreasStore);
  private readonly shell = inject(BidShell);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(BidDialogs);
  private readonly chooser = inject(ExpressChooser);

  private readonly trade = this.shell.trade;
  protected readonly hasLayouts = this.trade.areas?.kind === 'layout';
  /**
   * Read as a field, before the constructor body clears the parameter. It can change because
   * announce() uses it up.
   */
  private fromExpress = !!inject(UIRouterGlobals).params['fromExpress'];

  constructor() {
    const frame = inject(MemberFrame);
    frame.fill({ navigationDisplay: { displayBack: true, click: this.shell.goBack } });
    // The name starts empty and arrives later, so the header is filled again when the signal
    // changes.
    effect(() => frame.fill({ headerContent: { template: msg`${this.store.customerName()}` } }));
    // So that coming back to the tab doesn't repeat the notice.
    this.history.setCurrentParam('fromExpress', null);

    // Without a selected trade the user is sent home. The constructor doesn't stop here, so the
    // effect below is still set up.
    if (!inject(ActiveBids).selectedTrade()) void this.history.go('member.home');

    // Only the summary is meant to trigger this. Without untracked(), signals read while the
    // chooser or the notice opens would run it again.
    effect(() => {
      const summary = this.store.summary.value();
      // While the figures lack the user's rooms, the chooser would invite them to enter those twice.
      if (summary && !summary.isOutdated) untracked(() => this.announce(summary));
    });
  }

  protected openRooms(areaInfo: BidArea): void {
    void this.history.go('member.bids.bid.rooms', { areaInfo });
  }

  protected async openMenu(): Promise<void> {
    const { options, form, reenter } = bidOptions;
    // The server's answer wins once it is there, even if it is false. While it is unset, the
    // summary's own figures decide.
    const mayReenter = this.store.reenter() ?? this.store.summary.value()?.isMeasured;
    const result = await this.dialogs.openOptionsMenu({
      options: mayReenter ? [options, form, reenter] : [options, form],
      trade: this.trade,
      bidInfo: this.shell.bid(),
    });
    // Only 'form' and 'remove' lead to anything here. After any other result the method just ends.
    if (result === 'form') await this.history.go(this.trade.chooser.formState);
    if (result === 'remove') await this.removeMeasurements();
  }

  private announce({ isMeasured }: { isMeasured: boolean }): void {
    // With nothing measured the chooser opens even after the express screen, and the notice is
    // left out.
    if (!isMeasured) this.chooser.open({ trade: this.trade });
    else if (this.fromExpress) this.modals.openNotificationModal('Measurements Loaded');
    // Cleared after the first announcement whichever way it went, so a later reload doesn't bring
    // the notice.
    this.fromExpress = false;
  }

  private removeMeasurements(): Promise<void> {
    return this.saving.run({
      busyText: 'Loading',
      failureText: 'The measurements could not be removed. Please try again.',
      write: () => this.store.removeMeasurements(),
      // Has to come before leave, because it takes the area ids from the summary that leave then
      // replaces.
      afterWrite: () => this.store.recacheRooms(),
      leave: () => this.store.summary.reload(),
    });
  }
}
