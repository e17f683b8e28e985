/*
 * Loads the places for the first stage, and on "Continue" keeps its selection and starts on the
 * settings that the second stage needs. The header's buttons live in the frame, outside this
 * component's template, so "Create" reaches the form through a view query. The creator is provided
 * here, which gives the page one instance for all its taps.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import { TabBar } from '@/common/Widgets/tabBar/tabBar';
import { CustomerService } from '@/domain/Customers/customerService';
import { FormSettingsReader, type FormSettings } from './formSettings';
import { InfoStage } from './infoStage';
import { SelectionStage, type Selection } from './selectionStage';
import { TicketCreator } from './ticketCreator';

/** A ticket made by hand, in two stages on one page. There is no way back to the first. */
@Component({
  selector: 'sv-ticket-create',
  templateUrl: './ticketCreate.html',
  imports: [InfoStage, PageState, SelectionStage, TabBar],
  providers: [TicketCreator],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketCreateCtrl {
  private readonly frame = inject(MemberFrame);
  private readonly history = inject(HistoryService);
  private readonly customers = inject(CustomerService);
  private readonly settings = inject(FormSettingsReader);
  /**
   * Undefined while the form isn't rendered. A tap on "Create" before that does nothing.
   */
  private readonly infoStage = viewChild(InfoStage);

  protected readonly tabs: TabMenuTab[] = [
    { title: 'Info', state: 'member.tickets.ticketCreate', hasAccess: true },
  ];
  /**
   * Made with the page, whereas the settings are first asked for in `showInfo()`.
   */
  protected readonly places = new PageLoad(() =>
    this.customers.getCustomerBuildingsByAccessAndFilters({ isProspect: 0 }, 'own'),
  );
  /** Set by "Continue". */
  protected readonly info = signal<{ selection: Selection; settings: PageLoad<FormSettings> } | undefined>(
    undefined,
  );

  constructor() {
    this.frame.fill({
      navigationDisplay: { innerText: 'Cancel', class: 'leftButton', click: () => this.history.goBack() },
      headerContent: { template: 'New Ticket' },
    });
  }

  protected showInfo(selection: Selection): void {
    // Selection and settings are set as one value, so the template never sees one without the
    // other.
    this.info.set({ selection, settings: new PageLoad(() => this.settings.read()) });
    this.frame.fill({
      menuOption: { innerText: 'Create', class: 'rightButton', click: () => this.infoStage()?.create() },
    });
  }
}
