/*
 * Lists unsent follow-ups under the headings Overdue, Today and Upcoming. `groups` ties a set of
 * headings to the chosen user, and the list widget calls `queryList` to get the rows of a heading.
 * The filter bar writes to `filters`, which the widget receives as search text and parameters.
 * Opening a row stores the filters and the position, and the next visit takes them back through
 * `saved`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal, viewChild } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { UsersService } from '@/common/Account/usersService';
import type { ListHeader } from '@/common/Lists/listHeader';
import { onNewDay } from '@/common/Lists/onNewDay';
import { formatDate } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { ListRow } from '@/common/Widgets/list/listRow';
import { MultiHeaderList } from '@/common/Widgets/list/multiHeaderList';
import { LoadingCircle } from '@/common/Widgets/loading/loadingCircle';
import type { ScheduledFollowUp } from '@/domain/FollowUps/followUp';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { followUpTitleOf } from '@/domain/FollowUps/followUpTitles';
import { FollowUpFilterBar } from '../followUpFilterBar';
import { defaultFilters, scheduledMenus, type FollowUpFilters } from '../followUpFilters';
import { FollowUpLists } from '../followUpLists';
import { FollowUpMultiHeaderListService } from './followUpMultiHeaderListService';

/** The follow-ups that are still to go out, for all janitorial bids of one user. */
@Component({
  selector: 'sv-follow-up-scheduled',
  template: `
    <sv-follow-up-filter-bar [menus]="menus" [(filters)]="filters" />
    <sv-multi-header-list
      [headers]="headers()"
      [queryList]="queryList"
      [searchKeys]="searchKeys"
      [search]="filters().searchValue"
      [filters]="filters().filterParams"
      [startAt]="saved"
      (rowClick)="viewFollowUp($event)"
    >
      <div class="row" *svListRow="let row of headers()">
        <strong>{{ titleOf(row) }}</strong>
        <span class="end">{{ row.buildingName }}</span>
        <span class="svQuiet">{{ dayOf(row) }}</span>
        <span class="svQuiet end">{{ row.autoSendStatus }}</span>
      </div>
    </sv-multi-header-list>
    <sv-loading-circle [loading]="lists.openBid.busy()" includeOverlay />
  `,
  styleUrl: '../followUpList.scss',
  imports: [FollowUpFilterBar, ListRow, LoadingCircle, MultiHeaderList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FollowUpScheduledController {
  protected readonly lists = inject(FollowUpLists);
  private readonly followUps = inject(FollowUpsService);
  private readonly baseHeaders = inject(FollowUpMultiHeaderListService);
  private readonly timeZones = inject(TimeZoneService);
  private readonly view = viewChild.required(MultiHeaderList);

  protected readonly menus = scheduledMenus;
  /**
   * The last key is a function, so the search also covers the title as displayed, besides the raw
   * type in `followUpType`.
   */
  protected readonly searchKeys = ['buildingName', 'reportName', 'followUpType', followUpTitleOf] as const;
  protected readonly titleOf = followUpTitleOf;
  /**
   * Taking the saved state also removes it from storage, so it is read once into this field, from
   * which both the filters and the start position come. It must stay above `filters`, because
   * field initialisers run in order.
   */
  protected readonly saved = this.lists.takeSaved<FollowUpFilters>('scheduled');
  /**
   * The defaults come first, so saved choices override them, and a menu missing from the saved
   * state still gets "All". With nothing saved, the second spread adds nothing.
   */
  protected readonly filters = signal({ ...defaultFilters(scheduledMenus), ...this.saved?.filters });
  /**
   * This order applies until the user's preference arrives, and stays if that request fails. Being
   * a signal, it has the days on show formatted again when it changes.
   */
  private readonly dateOrder = signal<string>('MM/DD/YYYY');

  /** Another user's load anew. */
  private readonly groups = computed(() => ({
    userAccessId: this.lists.userAccessId(),
    headers: this.baseHeaders.getBaseHeaders(),
  }));
  protected readonly headers = computed(() => this.groups().headers);

  constructor() {
    this.lists.setMenu();
    const calendar = inject(UserCalendarPreferencesService);
    // "Today" depends on the user's time zone, so the moment is adjusted before the days are
    // compared. The rows are then read again because a follow-up may belong under another heading,
    // as one that was Upcoming yesterday.
    onNewDay(
      (moment) => this.timeZones.adjustNewDate(moment, calendar.lastTimeZone),
      () => this.view().readAgain(),
    );
    // The list is useful without it.
    inject(UsersService)
      .getBidsDatePref()
      .then(
        (order) => this.dateOrder.set(order),
        () => undefined,
      );
  }

  /**
   * An arrow function, since the widget gets it as a value and calls it without this component.
   * The user comes from `groups`, so the rows belong to the same user as the headings.
   */
  protected readonly queryList = ({ grouping = '' }: ListHeader<ScheduledFollowUp>) =>
    this.followUps.getFollowUpsForGroup({ userAccessId: this.groups().userAccessId, grouping });

  protected dayOf({ displayDate }: ScheduledFollowUp): string {
    return formatDate(this.timeZones.convertIsoDatetoJSDate(displayDate), this.dateOrder());
  }

  /**
   * The filters and the list's position go into storage together with the bid's opening;
   * `takeSaved('scheduled')` finds them again by that kind.
   */
  protected viewFollowUp({ reportId }: ScheduledFollowUp): void {
    const filters = this.filters();
    void this.lists.openBid(reportId, { kind: 'scheduled', filters, ...this.view().position() });
  }
}
