import { inject, Injectable, signal } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { ListHeader } from '@/common/Lists/listHeader';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { displayWorkday } from '@/domain/Alerts/alertDisplay';
import type { EmployeeAlertView } from '@/domain/Alerts/employeeAlert';
import { type AlertDateHeader, EmployeeAlertStatusService } from '@/domain/Alerts/employeeAlertStatusService';
import { TimesheetMultiHeaderListService } from '@/domain/TimeClock/timesheetMultiHeaderListService';
import { alertFilterConst, type SavedListState } from '@/wiring/storageKeys';
import { type AlertListFilters, defaultAlertFilters } from './alertFilters';

export type AlertGroup = ListHeader<EmployeeAlertView>;

const pageSize = 10;

/** The days with alerts, a page at a time, and the alerts of each. One for each visit of the list. */
@Injectable()
export class AlertGroups {
  private readonly service = inject(EmployeeAlertStatusService);
  private readonly lists = inject(TimesheetMultiHeaderListService);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser).record;

  /** As the list was left when the user opened an alert. */
  readonly saved = this.storage.takeOnce(alertFilterConst);
  readonly filters = signal({
    ...defaultAlertFilters,
    ...(this.saved?.filters as Partial<AlertListFilters>),
  });
  readonly groups = signal<readonly AlertGroup[]>([]);
  readonly state = signal<'loading' | 'failed' | 'filled'>('loading');

  private datePref: DateOrder = 'MM/DD/YYYY';
  /** Counts the reloads: an answer to an older one is dropped. */
  private generation = 0;
  private hasMorePages = true;

  /** A list that the user comes back to needs the days that it had, and one more page. */
  async start(datePref: DateOrder): Promise<void> {
    this.datePref = datePref;
    const { headerCount = 0 } = this.saved ?? {};
    await this.reload(headerCount + pageSize);
    // Without a signal, only pages of the usual size are known.
    if (headerCount && this.state() === 'failed') await this.reload();
  }

  async reload(count = pageSize): Promise<void> {
    const generation = ++this.generation;
    this.groups.set([]);
    this.state.set('loading');
    try {
      const days = await this.getDays(1, count);
      if (generation !== this.generation) return;
      this.groups.set(days.map((day) => this.groupOf(day)));
      this.hasMorePages = days.length === count;
      this.state.set('filled');
    } catch {
      if (generation === this.generation) this.state.set('failed');
    }
  }

  readonly nextPage = async (): Promise<void> => {
    if (!this.hasMorePages) return;
    const { generation } = this;
    // The server has no group any more whose alerts have all left this view.
    const known = this.groups().filter((group) => !group.eventComplete() || group.items().length);
    const days = await this.getDays(known.length + 1, known.length + pageSize);
    if (generation !== this.generation) return;
    this.hasMorePages = days.length === pageSize;
    const added = days.filter(({ date }) => !this.groups().some((group) => group.date === date));
    this.groups.update((groups) => [...groups, ...added.map((day) => this.groupOf(day))]);
  };

  readonly getAlerts = (group: AlertGroup): Promise<EmployeeAlertView[]> => {
    const { hasBuildingRestrictions } = this.user;
    return this.service.getAlertsForDate({ ...this.query(), inDate: group.date!, hasBuildingRestrictions });
  };

  /**
   * Brings the first page up to date beneath the user's eyes: the list keeps its place, and older days, which
   * hardly change, their rows. A failure waits for the next time.
   */
  async refresh(): Promise<void> {
    if (this.state() === 'failed') return this.reload();
    if (this.state() === 'loading') return;
    const { generation } = this;
    const isCurrent = () => generation === this.generation;
    try {
      const days = await this.getDays(1, pageSize);
      if (!isCurrent()) return;
      const fresh = days.map(
        (day) => this.groups().find(({ date }) => date === day.date) ?? this.groupOf(day),
      );
      const last = days.length < pageSize ? undefined : days.at(-1);
      const older = this.groups().filter(({ date }) => last && date! < last.date);
      this.groups.set([...fresh, ...older]);
      for (const group of fresh.filter(({ eventComplete }) => eventComplete())) {
        const before = group.items();
        const alerts = await this.getAlerts(group);
        if (!isCurrent()) return;
        // What the user has changed meanwhile may be newer than the answer.
        if (group.items() === before) group.items.set(alerts);
      }
    } catch {
      // The next time asks again.
    }
  }

  savePosition(position: Omit<SavedListState, 'filters'>): void {
    this.storage.set(alertFilterConst, { filters: this.filters(), ...position });
  }

  private query() {
    const { userid: userId, userAccessId } = this.user;
    const { filterParams: filters, isArchived } = this.filters();
    return { userId, userAccessId, filters, isArchived };
  }

  private getDays(start: number, end: number): Promise<AlertDateHeader[]> {
    return this.service.getDateHeaders({ ...this.query(), start, end, dateFilters: null });
  }

  private groupOf({ date, rowNum }: AlertDateHeader): AlertGroup {
    return this.lists.createHeader(
      { displayDate: displayWorkday(date, this.datePref), date, rowNum },
      'alert',
    );
  }
}
