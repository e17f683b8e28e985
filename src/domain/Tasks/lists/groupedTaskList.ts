/*
 * Shows tasks under the headers that fit the chosen status, with the filters taken from the
 * TaskListScreen that the filter bar writes to. The view calls `queryList` for the rows of a
 * header, which come from the server or, offline, from the screen's rows cut down to that header.
 * The search text and the menu choice take no part in that call; they reach the view as inputs of
 * their own.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import type { ListHeader } from '@/common/Lists/listHeader';
import { NetworkService } from '@/common/Utils/networkService';
import { ListRow } from '@/common/Widgets/list/listRow';
import { MultiHeaderList } from '@/common/Widgets/list/multiHeaderList';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import { headersOnShow, listStatusChoices } from '../listStatusChoices';
import { MultiHeaderListService } from '../multiHeaderListService';
import { FilterBar } from './filterBar';
import { chosenIn } from './listFilters';
import { SavedList } from './savedList';
import { TaskLine } from './taskLine';
import type { TaskListRow } from './taskListKind';
import { TaskListScreen } from './taskListScreen';

/** All tickets or inspections under status headers. Each header is read whole, and filtered on the device. */
@Component({
  selector: 'sv-grouped-task-list',
  template: `
    <sv-filter-bar [statuses]="statuses" />
    <sv-multi-header-list
      [headers]="headers()"
      [queryList]="queryList"
      [searchKeys]="screen.kind.searchKeys"
      [search]="screen.filters().searchValue"
      [filters]="rowFilters()"
      [startAt]="screen.saved"
      (rowClick)="open($event)"
    >
      <sv-task-line *svListRow="let row of headers()" [row]="row" />
    </sv-multi-header-list>
    <sv-loading-circle [loading]="screen.open.busy()" includeOverlay />
  `,
  styleUrl: './taskList.scss',
  imports: [FilterBar, ListRow, LoadingCircle, MultiHeaderList, TaskLine],
  providers: [TaskListScreen],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GroupedTaskList {
  protected readonly screen = inject(TaskListScreen);
  private readonly groups = inject(MultiHeaderListService);
  private readonly savedList = inject(SavedList);
  private readonly network = inject(NetworkService);
  private readonly view = viewChild.required(MultiHeaderList);
  private readonly kind = this.screen.kind;

  protected readonly statuses = listStatusChoices;
  private readonly status = computed(() => this.screen.filters().statusSelect);
  /**
   * Follows both the filters and the status. 'Today' keeps the headers whose grouping is 'Today',
   * while 'Completed' keeps those whose status is 'Completed'.
   */
  protected readonly headers = computed(() => {
    const headers = this.groups.getOpenHeaders<TaskListRow>(this.kind.listType, { simplified: true });
    return headersOnShow(headers, this.status());
  });
  /**
   * Keyed by the field of the row, not by the parameter that the choice is stored under. The value
   * is undefined until something is chosen.
   */
  protected readonly rowFilters = computed(() => ({
    [this.kind.menu.field]: chosenIn(this.screen.filters(), this.kind.menu),
  }));

  constructor() {
    this.screen.showForAccount();
    this.screen.keepCached(() => this.kind.getHeaders(this.screen.owner));
    // The view is looked up inside the callback because a required child cannot be read yet while
    // the constructor runs.
    this.screen.whenOutdated(() => this.view().readAgain());
  }

  /**
   * An arrow function, since the template hands it over by itself and a method would lose its
   * `this`.
   */
  protected readonly queryList = async (header: ListHeader<TaskListRow>): Promise<readonly TaskListRow[]> => {
    if (this.network.isOfflineApp()) {
      const rows = await this.screen.offlineRows();
      return this.groups.svMultiHeaderListGroupFilter(
        rows,
        header,
        await this.screen.timezone,
        await this.screen.workday,
      );
    }
    return this.kind.getGroup({
      ...this.screen.owner,
      status: header.status ?? '',
      grouping: header.grouping ?? '',
      filters: {},
      hasBuildingRestrictions: this.screen.hasBuildingRestrictions,
      customerFilter: null,
      buildingFilter: null,
      employeeFilter: null,
      dateFilter: null,
      simplified: true,
    });
  };

  protected open(row: TaskListRow): void {
    const state = { filters: this.screen.filters(), listType: this.kind.listType };
    // The filters are those at the click, but the position is asked for only when the screen runs
    // this callback.
    void this.screen.open(row, () => this.savedList.save({ ...state, ...this.view().position() }));
  }
}
