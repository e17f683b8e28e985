/*
 * Shows tasks page by page, for the whole account or for one customer. `start` settles the filters
 * first, and `getPage` waits for it, so no page is asked for with a building that is still open.
 * Pages then come from the server, or offline from a selection made once and cut into pieces. A
 * changed filter refreshes the list, and outdated rows are read again.
 */
import { ChangeDetectionStrategy, Component, inject, signal, viewChild } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { PagedList } from '@/common/Lists/pagedList';
import { HistoryService } from '@/common/Navigation/historyService';
import { isInside } from '@/common/Navigation/isInside';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { NetworkService } from '@/common/Utils/networkService';
import { onChange } from '@/common/Utils/onChange';
import { ListRow } from '@/common/Widgets/list/listRow';
import { PagedListView } from '@/common/Widgets/list/pagedListView';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { listStatusChoices } from '../listStatusChoices';
import type { BuildingChoice, BuildingParams } from './buildingFilter';
import { BuildingMenu } from './buildingMenu';
import { FilterBar } from './filterBar';
import { chosenIn, withBuilding, type ListFilters } from './listFilters';
import { filteredRows } from './offlineRows';
import { SavedList } from './savedList';
import { TaskLine } from './taskLine';
import type { TaskListRow } from './taskListKind';
import { TaskListScreen } from './taskListScreen';

/** The list of all tickets or inspections, or on a customer's tab of that customer's, a page at a time. */
@Component({
  selector: 'sv-paged-task-list',
  template: `
    <sv-filter-bar
      [statuses]="statuses"
      [buildings]="buildings.choices()"
      (buildingPicked)="setBuilding($event)"
    />
    <sv-paged-list [pages]="list" [startAt]="startAt" (rowClick)="open($event)">
      <sv-task-line *svListRow="let row of list" [row]="row" />
    </sv-paged-list>
    <sv-loading-circle [loading]="isStarting() || screen.open.busy()" includeOverlay />
  `,
  styleUrl: './taskList.scss',
  imports: [FilterBar, ListRow, LoadingCircle, PagedListView, TaskLine],
  providers: [BuildingMenu, TaskListScreen],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PagedTaskList {
  protected readonly screen = inject(TaskListScreen);
  private readonly savedList = inject(SavedList);
  private readonly network = inject(NetworkService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly view = viewChild.required(PagedListView);
  private readonly kind = this.screen.kind;
  private readonly filters = this.screen.filters;

  private readonly isCustomerTab = isInside(inject(UIRouterGlobals).current.name, 'member.customers');
  protected readonly statuses = listStatusChoices.filter(({ status }) => status);
  protected readonly buildings = inject(BuildingMenu);
  protected readonly startAt = this.savedList.takeTopIndex();
  protected readonly isStarting = signal(true);
  /**
   * The circle goes away after the first page, whether it came or failed; later pages change
   * nothing about it.
   */
  protected readonly list = new PagedList<TaskListRow>({
    fetchPage: (start, end) => this.getPage(start, end).finally(() => this.isStarting.set(false)),
  });

  /** Settles when the filters may be used. */
  private readonly ready = this.start();
  /** Offline, all pages of one selection are cut from the same rows. */
  private selection?: { filters: ListFilters; rows: readonly TaskListRow[] };

  constructor() {
    // The key is plain text, so it stays equal when an update touches none of its three parts. The
    // building is not among them: `setBuilding` refreshes the list itself, and the first page
    // waits for the one that `start` sets.
    onChange(
      () => {
        const filters = this.filters();
        return [filters.statusSelect.name, chosenIn(filters, this.kind.menu), filters.searchValue].join('\n');
      },
      () => void this.list.refresh(),
    );
    this.screen.whenOutdated(() => {
      // The filters may still be the same object, and then the next page would be cut from the old
      // rows.
      this.selection = undefined;
      return this.list.readAgain();
    });
  }

  protected setBuilding(choice: BuildingChoice): void {
    this.filters.update((filters) => withBuilding(filters, choice));
    void this.list.refresh();
  }

  protected open(row: TaskListRow): void {
    void this.screen.open(row, () => {
      this.savedList.save({ filters: this.filters(), listType: this.kind.listType });
      // The position is stored apart from the filters, and `startAt` takes it up when a list is
      // created again.
      this.savedList.saveTopIndex(this.view().topIndex());
    });
  }

  /**
   * Runs as a field is set, where `inject` is allowed, but only up to the first await. Both
   * lookups therefore stand above it.
   */
  private async start(): Promise<void> {
    if (!this.isCustomerTab) return this.screen.showForAccount();
    const customer = inject(ActiveCustomer).get('customer');
    if (!customer) return inject(HistoryService).goBack();
    this.screen.showForCustomer(customer);

    const choice = await this.buildings.start(customer.id, this.filters().filterParams);
    // Overwrites a customer that saved filters brought along, since the choice is either one from
    // this customer's menu or all of this customer's buildings.
    this.filters.update((filters) => withBuilding(filters, choice));
  }

  private async getPage(start: number, end: number): Promise<readonly TaskListRow[]> {
    await this.ready;
    const filters = this.filters();
    const { customerId = [], customerBuildingId = null } = filters.filterParams;
    // Outside a customer's tab the place is ignored, even if the filters still hold one.
    const building = this.isCustomerTab ? { customerId, customerBuildingId } : undefined;
    // Rows count from 1 and `end` is included: 1 to 20 becomes slice(0, 20), and 21 to 40 becomes
    // slice(20, 40).
    if (this.network.isOfflineApp())
      return (await this.selectOffline(filters, building)).slice(start - 1, end);

    // An empty building list is passed on as it is and must not turn into null. Null stands for
    // every building of the customer, while [] leaves only the customer's own address.
    const query = {
      ...this.screen.owner,
      start,
      end,
      sortValues: filters.sortValues,
      searchValue: filters.searchValue,
      statusSelect: filters.statusSelect.name,
      dateSelect: null,
      customerFilter: building?.customerId ?? null,
      buildingFilter: building?.customerBuildingId ?? null,
      employeeFilter: null,
      hasBuildingRestrictions: this.screen.hasBuildingRestrictions,
    };
    return this.kind.getPage(query, chosenIn(filters, this.kind.menu));
  }

  private async selectOffline(filters: ListFilters, building?: BuildingParams) {
    // Compared as an object, not by content. Scrolling leaves the filters alone and reuses the
    // rows, while a pick or a typed letter makes a new object and so a new selection.
    if (this.selection?.filters === filters) return this.selection.rows;
    const all = await this.screen.offlineRows();
    const today = this.timeZones.getTodayTZWorkday(await this.screen.timezone, await this.screen.workday);
    this.selection = { filters, rows: filteredRows(all, this.kind, { filters, building, today }) };
    return this.selection.rows;
  }
}
