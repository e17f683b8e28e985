import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import type { TabSettings } from '@/common/Frame/headerContract';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChanges } from '../checkChanges/checkChanges';
import { Icon } from '../icon/icon';
import { isSelectedTab, type TabMenuTab } from './tab';

/**
 * The row of tabs above the pages of one record: `<sv-tab-bar [tabs]="tabs()" />`. With `arrows` the tabs read as
 * steps. A screen hides or disables the bar through `tabSettings` of the frame, or through `settings`.
 */
@Component({
  selector: 'sv-tab-bar',
  templateUrl: './tabBar.html',
  styleUrl: './tabBar.scss',
  imports: [CheckChanges, Icon],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TabBar {
  readonly tabs = input.required<readonly TabMenuTab[]>();
  readonly arrows = input(false, { transform: booleanAttribute });
  /** In place of the frame's, which are reset at each change of tab and shared with any outer bar. */
  readonly settings = input<Partial<TabSettings>>();

  private readonly frame = inject(MemberFrame);
  private readonly globals = inject(UIRouterGlobals);
  private readonly history = inject(HistoryService);
  private readonly navigate = inject(NavigateService);
  private readonly online = inject(OnlineGuard);
  private readonly events = inject(AppEvents);
  private readonly row = viewChild<ElementRef<HTMLElement>>('row');

  protected readonly inForce = computed(() => this.settings() ?? this.frame.tabSettings());
  protected readonly shown = computed(() => {
    const state = this.frame.state();
    const tabs = this.tabs().filter((tab) => tab.hasAccess);
    return tabs.map((tab) => ({ tab, isSelected: isSelectedTab(tab, state) }));
  });

  constructor() {
    // Where not all tabs fit, the current one comes to the middle, so that its neighbours show too.
    afterRenderEffect((onCleanup) => {
      const row = this.row()?.nativeElement;
      const current = row?.querySelectorAll('button')[this.shown().findIndex((item) => item.isSelected)];
      if (!row || !current) return;
      // It reports the first size too, and then each rotation of the phone.
      const sizes = new ResizeObserver(() => {
        row.scrollLeft = current.offsetLeft - (row.clientWidth - current.offsetWidth) / 2;
      });
      sizes.observe(row);
      onCleanup(() => sizes.disconnect());
    });
  }

  protected goToTab(tab: TabMenuTab): void {
    if (this.inForce().disableTabs) return;
    if (isSelectedTab(tab, this.frame.state())) return void this.history.stay();
    this.events.emit('preview', 'To Other');
    if (tab.disableOffline && !this.online.onlineOrNotice()) return;
    // A record's tabs share one history entry and the same parameters.
    if (tab.state) void this.history.goToNoHistory(tab.state, { ...this.globals.params });
    else if (tab.href) void this.openPage(tab.href, tab);
  }

  private async openPage(href: string, { beforePage }: TabMenuTab): Promise<void> {
    await beforePage?.();
    if (this.navigate.goToSitePage(href)) this.events.emit('showLoadingCircles');
  }
}
