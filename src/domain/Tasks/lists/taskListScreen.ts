import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { onNewDay } from '@/common/Lists/onNewDay';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { workdayOf } from '@/common/Time/workday';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { escapeMarkup } from '@/common/Utils/msg';
import { NetworkService } from '@/common/Utils/networkService';
import { runOnce } from '@/common/Utils/runOnce';
import { ActiveCustomer } from '@/domain/Customers/activeCustomer';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { CustomerInHand } from '@/wiring/storageKeys';
import { defaultFilters, type ListFilters } from './listFilters';
import { SavedList } from './savedList';
import { TaskListKind, type ListOwner, type MenuChoice, type TaskListRow } from './taskListKind';

const all: MenuChoice = { label: 'All' };

/** What the paged and the grouped list share, for one visit of the screen. */
@Injectable()
export class TaskListScreen {
  readonly kind = inject(TaskListKind);
  private readonly frame = inject(MemberFrame);
  private readonly savedList = inject(SavedList);
  private readonly active = inject(ActiveCustomer);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly events = inject(AppEvents);
  private readonly timeZones = inject(TimeZoneService);
  private readonly ends = inject(DestroyRef);

  private readonly user = inject(SignedInUser).record;
  readonly hasBuildingRestrictions = this.user.hasBuildingRestrictions ?? '0';
  readonly owner: ListOwner = { userId: this.user.userid, userAccessId: this.user.userAccessId };

  /** As the list was left when the user opened one of its records. */
  readonly saved = this.savedList.take<ListFilters>(this.kind.listType);
  readonly filters = signal({ ...defaultFilters(this.kind.menu), ...this.saved?.filters });
  readonly choices = signal([all]);
  readonly datePref = signal<DateOrder>('MM/DD/YYYY');
  /** When the work day starts; at midnight if that can't be read. */
  readonly workday = inject(EmployeeTimePrefsService)
    .getWorkday(this.owner)
    .catch(() => null);
  private readonly calendar = inject(UserCalendarPreferencesService);
  /** The device's own if it can't be read. */
  readonly timezone = this.calendar
    .getUserPrefs({ userAccess_id: this.owner.userAccessId })
    .then(({ phpTimeZone }) => phpTimeZone)
    .catch(() => undefined);

  private workingSet?: readonly TaskListRow[];

  constructor() {
    // The list is useful without either.
    void Promise.allSettled([
      this.kind.getDatePref().then((order) => this.datePref.set(order)),
      this.kind.menu.choices().then((choices) => this.choices.set([all, ...choices])),
    ]);
    this.keepCached(() => this.kind.getAll(this.owner));
  }

  /** `savePosition` stores what the list needs to come back as it is. */
  readonly open = runOnce(async (row: TaskListRow, savePosition: () => void) => {
    if (!this.kind.hasAccess) return;
    savePosition();
    if (!(await this.kind.open(row))) this.savedList.forget();
  });

  /** Offline: the user's whole list, read once per visit or sync. */
  async offlineRows(): Promise<readonly TaskListRow[]> {
    // The days of what was changed here are worked out in it.
    if (!this.calendar.lastTimeZone) await this.timezone;
    return (this.workingSet ??= await this.kind.getOffline());
  }

  /** A sync may have changed any row, and a new work day what is due. The filters and the search stay. */
  whenOutdated(readAgain: () => Promise<boolean>): void {
    const startOver = () => {
      this.workingSet = undefined;
      return readAgain();
    };
    this.events.on('syncComplete', () => void startOver(), this.ends);
    onNewDay(async (moment) => {
      const now = this.timeZones.adjustNewDate(moment, await this.timezone);
      return workdayOf(now, now, await this.workday);
    }, startOver);
  }

  /** Makes a read only so that the phone has a fresh answer when the signal goes. */
  keepCached(read: () => Promise<unknown>): void {
    if (this.browser.isMobileApp() && this.network.isOnline()) read().catch(() => undefined);
  }

  /** A record begun from here may be for any customer, so none stays active. */
  showForAccount(): void {
    this.active.unset('customer');
    this.frame.fill({
      navigationDisplay: { displayNav: true, selectedTab: this.kind.selectedTab },
      headerContent: { template: this.kind.title },
      menuOption: this.createButton(),
    });
  }

  showForCustomer({ name }: CustomerInHand): void {
    this.frame.fill({
      navigationDisplay: { displayBack: true, goBackState: 'member.customers.select' },
      headerContent: { template: escapeMarkup(name) },
      menuOption: this.createButton(),
    });
  }

  private createButton() {
    const { kind } = this;
    const click = () => kind.hasAccess && kind.create();
    return kind.showsCreate ? { class: 'plusButton', innerText: '+', click } : {};
  }
}
