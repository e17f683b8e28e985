/*
 * Shows the tab bar and the current options screen once `WorkOptions` has loaded, and until then
 * the state of that load with a way to retry. Since the child view is created only in the filled
 * state, its screens can read the loaded values at once. The tabs stay hidden until a screen turns
 * on `showsTabs`.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { listHeader } from '../Measuring/viewHeaders';
import { WorkOptions } from './workOptions';

/** The frame around the options of a trade with worktypes. Its screens find what they share in `WorkOptions`. */
@Component({
  selector: 'sv-areas-options-multi',
  template: `
    @if (options.load.state() === 'filled') {
      @if (options.hasAreas) {
        <sv-tab-bar [tabs]="tabs()" [settings]="{ hideTabs: !options.showsTabs() }" />
      }
      <ui-view />
    } @else {
      <sv-page-state
        [state]="options.load.state()"
        failedText="Failed to load data"
        (retry)="options.load.reload()"
      />
    }
  `,
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [PageState, TabBar, UIView],
  providers: [WorkOptions],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AreasOptionsMultiController {
  protected readonly options = inject(WorkOptions);

  /**
   * Computed, because the first title follows the loaded answer: "Residence" for a residential
   * bid, otherwise "Building".
   */
  protected readonly tabs = computed((): TabMenuTab[] => [
    { title: this.options.buildingWord(), state: 'member.bids.bid.areasOptionsMulti.total', hasAccess: true },
    { title: 'Area', state: 'member.bids.bid.areasOptionsMulti.area', hasAccess: true },
  ]);

  constructor() {
    // A header without a back action, for the time of loading. A screen that calls `setMenu`
    // replaces it.
    inject(MemberFrame).fill(listHeader('Options'));
  }
}
