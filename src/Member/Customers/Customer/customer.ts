/*
 * Draws the tab bar of a customer or prospect above the nested view that holds the chosen page.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals, UIView } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { screensOf } from '../customerScreens';
import { customerTabs } from './customerTabs';

/** The frame around the pages of one customer or prospect. */
@Component({
  selector: 'sv-customer',
  template: '<sv-tab-bar [tabs]="tabs" /><ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [TabBar, UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerController {
  /**
   * The kind follows from the router state at creation. The tabs are worked out once and don't
   * follow a later change of state or rights.
   */
  protected readonly tabs = customerTabs(
    screensOf(inject(UIRouterGlobals).current.name).kind,
    inject(SignedInUser).record,
  );
}
