import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { UIRouterGlobals, UIView } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { goneText } from '@/common/Requests/requestFailure';
import { onChange } from '@/common/Utils/onChange';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { BidShell } from './bidShell';
import { bidTabs } from './bidTabs';
import { AreaCopies } from './Measuring/areaCopies';
import { guardTradeScreens } from './guardTradeScreens';

/** The frame around the screens of one open bid. They find the bid in `BidShell`. */
@Component({
  selector: 'sv-bid',
  template: `
    @if (tabs(); as tabs) {
      <sv-tab-bar [tabs]="tabs" arrows />
    }
    @if (showsScreen()) {
      <ui-view />
    } @else {
      <sv-page-state
        [state]="shell.isGone() ? 'empty' : shell.load.state()"
        [emptyText]="goneText"
        failedText="This bid couldn't be loaded"
        (retry)="shell.load.reload()"
      />
    }
  `,
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [PageState, TabBar, UIView],
  providers: [AreaCopies, BidShell],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BidController {
  protected readonly shell = inject(BidShell);
  protected readonly goneText = goneText;
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);

  private readonly hasScreen = guardTradeScreens(() => this.shell.open()?.trade);
  protected readonly showsScreen = computed(() => this.shell.load.state() === 'filled' && this.hasScreen());
  protected readonly tabs = computed(() => {
    const open = this.shell.open();
    return open && bidTabs(open.trade, this.shell);
  });

  constructor() {
    effect(() => {
      if (this.shell.open() === null) untracked(() => void this.history.goToNoHistory('member.bids.select'));
    });
    // At each change of tab, which doesn't wait for it.
    onChange(this.frame.screenNumber, () => {
      if (this.showsScreen()) void this.shell.checkExists();
    });
    // Until a screen inside can fill the header, which the frame clears at each change of tab.
    const { params } = inject(UIRouterGlobals);
    effect((onCleanup) => {
      if (this.showsScreen()) return;
      const screen = this.frame.screenNumber();
      // For a place that was created for this bid, the Info tab has a question first.
      const disableTabs = !!params['linkType'] && this.shell.load.state() === 'loading';
      untracked(() =>
        this.frame.fill({
          navigationDisplay: { displayBack: true, click: this.shell.goBack },
          tabSettings: { disableTabs },
        }),
      );
      onCleanup(() => {
        if (this.frame.screenNumber() !== screen) return;
        this.frame.fill({ navigationDisplay: { displayBack: false, click: undefined } });
      });
    });
  }
}
