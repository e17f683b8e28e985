import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { UIView } from '@uirouter/angular';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { TicketChecklists } from './ticketChecklists';
import { TicketScreenState } from './ticketScreenState';
import { ticketTabs } from './ticketTabs';
import { TicketTimeline } from './ticketTimeline';
import { TicketWork } from './ticketWork';

/** The frame around the tabs of one ticket. */
@Component({
  selector: 'sv-ticket',
  template: '<sv-tab-bar [tabs]="tabs" /><ui-view />',
  styles: ':host { display: flex; flex-direction: column; }',
  imports: [TabBar, UIView],
  providers: [ListTranslations, TicketChecklists, TicketScreenState, TicketTimeline, TicketWork],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCtrl {
  private readonly state = inject(TicketScreenState);
  protected readonly tabs = ticketTabs(this.state.ticket(), this.state.user);

  constructor() {
    // Everything is read on entry, whichever tab is opened: it is then in the cache when the signal goes.
    inject(TicketWork);
    inject(TicketTimeline);
    inject(TicketChecklists);
  }
}
