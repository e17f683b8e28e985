/*
 * Puts the alerts on screen and turns the user's choices into changes of one filters signal, which
 * belongs to AlertGroups. The preferences are read first, as their date preference is what the
 * list is started with. After that a choice of view or type writes the filters and reloads, while
 * a search writes the filters alone. A timer refreshes the list until the component is destroyed.
 * Opening an alert stores the list's position and then goes to the detail state.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { MemberFrame } from '@/common/Frame/memberFrame';
import type { SearchKey } from '@/common/Lists/rowSearch';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { ListRow } from '@/common/Widgets/list/listRow';
import { MultiHeaderList } from '@/common/Widgets/list/multiHeaderList';
import { ListMenu } from '@/common/Widgets/listMenu/listMenu';
import { ListSearch } from '@/common/Widgets/listSearch/listSearch';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { displayAlert } from '@/domain/Alerts/alertDisplay';
import { AlertPreferencesReader } from '@/domain/Alerts/alertPreferencesReader';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { devMode } from '@/wiring/settings';
import {
  type AlertListFilters,
  type AlertTypeChoice,
  alertTypeChoices,
  type AlertViewChoice,
  alertViewChoices,
} from './alertFilters';
import { AlertGroups } from './alertGroups';
import { AlertRow } from './alertRow';
import { AlertStatusChanges } from './alertStatusChanges';

/**
 * In milliseconds: five minutes in dev mode, one minute otherwise.
 */
const refreshPeriod = devMode ? 300_000 : 60_000;

/** The user's alerts, by work day. */
@Component({
  selector: 'sv-alerts-list',
  templateUrl: './alertsList.html',
  styleUrl: './alertsList.scss',
  imports: [AlertRow, ListMenu, ListRow, ListSearch, MultiHeaderList, PageState],
  providers: [AlertGroups, AlertStatusChanges],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertsListController {
  /**
   * Provided by this component, as is AlertStatusChanges, so both live and go with the screen.
   */
  protected readonly list = inject(AlertGroups);
  private readonly changes = inject(AlertStatusChanges);
  private readonly reader = inject(AlertPreferencesReader);
  private readonly network = inject(NetworkService);
  private readonly online = inject(OnlineGuard);
  private readonly history = inject(HistoryService);
  private readonly view = viewChild(MultiHeaderList);
  /**
   * Read once at creation. It decides both whether the header has a back button and which detail
   * state an alert opens in.
   */
  private readonly isInSchedules = inject(CurrentScreen).isInside('member.schedules');

  protected readonly types = alertTypeChoices;
  protected readonly views = alertViewChoices;
  protected readonly searchKeys: SearchKey<EmployeeAlertView>[] = [
    'firstName',
    'lastName',
    'alertType',
    'buildingName',
    'number',
    'taskName',
  ];
  /**
   * The list's own signal under a shorter name, so an update here changes the list's filters too.
   */
  protected readonly filters = this.list.filters;
  /**
   * Starts as true when the filters already hold search text at creation. Later changes of the
   * filters don't alter it by themselves.
   */
  protected readonly isSearching = signal(!!this.filters().searchValue);

  protected readonly preferences = new PageLoad(async () => {
    const preferences = await this.reader.read();
    // Not awaited, so the preferences count as loaded while the list is still starting. If the
    // read above fails, this line isn't reached and the list isn't started.
    void this.list.start(preferences.datePref);
    return preferences;
  });

  constructor() {
    inject(MemberFrame).fill({
      navigationDisplay: { displayBack: !this.isInSchedules },
      headerContent: { template: 'Alerts' },
      menuOption: { innerText: 'Archive All', click: () => this.changes.archiveAll() },
    });
    // Offline there is nothing new, and the cached answer lacks what was changed since.
    const timer = setInterval(() => !this.network.isOfflineApp() && void this.list.refresh(), refreshPeriod);
    // Without this the interval would go on calling refresh() after the screen is gone.
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }

  protected chooseView({ label: stateDisplay, isArchived }: AlertViewChoice): void {
    this.filterBy({ stateDisplay, isArchived });
  }

  protected chooseType({ label: alertDisplay, filterParams }: AlertTypeChoice): void {
    this.filterBy({ alertDisplay, filterParams });
  }

  protected search(searchValue: string): void {
    // Doesn't go through filterBy(), which would reload the list for each change of the text.
    this.filters.update((filters) => ({ ...filters, searchValue }));
  }

  protected idOf(alert: EmployeeAlertView): string {
    return alert.id;
  }

  protected openAlertDetails(alert: EmployeeAlertView): void {
    const preferences = this.preferences.value();
    // displayAlert() needs the preferences, so a click before they have loaded does nothing. The
    // online question comes second and is asked only once they are there.
    if (!preferences || !this.online.onlineOrNotice()) return;
    // Must come before the navigation, while the list view still exists. The assertion relies on
    // the alert having been opened from that view.
    this.list.savePosition(this.view()!.position());
    const state = this.isInSchedules ? 'member.schedules.alerts.detail' : 'member.alerts.detail';
    void this.history.go(state, { alertData: displayAlert(alert, preferences) });
  }

  private filterBy(change: Partial<AlertListFilters>): void {
    // Merges the change into the filters, so choosing a type keeps the view and the search text.
    // The reload comes after it and so starts with the new filters in place.
    this.filters.update((filters) => ({ ...filters, ...change }));
    void this.list.reload();
  }
}
