/*
 * Draws the tab bar above the nested view and feeds it whatever `shown()` yields, so a change of
 * `offersTest` redraws the bar.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { SupervisorTabs } from './supervisorTabs';

/** Around the settings and the page that the staff see. */
@Component({
  selector: 'sv-supervisor-settings',
  template: '<sv-tab-bar [tabs]="tabs.shown()" /><ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [TabBar, UIView],
  providers: [SupervisorTabs],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupervisorSettingsController {
  /**
   * Provided by this component itself, so its state starts anew with each instance.
   */
  protected readonly tabs = inject(SupervisorTabs);
}
