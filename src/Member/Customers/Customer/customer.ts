import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIRouterGlobals, UIView } from '@uirouter/angular';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { userConst } from '@/wiring/storageKeys';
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
  private readonly user = inject(LocalStorageService).get(userConst);
  protected readonly tabs = this.user
    ? customerTabs(screensOf(inject(UIRouterGlobals).current.name).kind, this.user)
    : [];
}
