/*
 * Shows the nested inspection view, with a tab bar above it for users with full inspection access.
 * Both tabs carry `hasAccess: true` because the right is checked once for the whole bar.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { hasFullInspectionAccess } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';

const inspections = 'member.customers.customer.inspections';

/** The two views of a customer's inspections. Only with the full right is there a choice. */
@Component({
  selector: 'sv-customer-inspections',
  template: `
    @if (mayReview) {
      <sv-tab-bar [tabs]="stateOptions" [settings]="{ tabCutOff: true }" />
    }
    <ui-view />
  `,
  styles: ':host { display: flex; flex: 1 1 0; flex-direction: column; min-height: 0; }',
  imports: [TabBar, UIView],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerInspectionsController {
  /**
   * Read once on creation, so a change of rights shows only in a new instance. Without the right
   * the nested view still appears, just without tabs to switch it.
   */
  protected readonly mayReview = hasFullInspectionAccess(inject(SignedInUser).record);
  protected readonly stateOptions: TabMenuTab[] = [
    { title: 'Inspections', state: `${inspections}.list`, hasAccess: true },
    { title: 'Performance Review', state: `${inspections}.review`, hasAccess: true, disableOffline: true },
  ];
}
