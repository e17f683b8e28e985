/*
 * Turns the timesheets of a task into rows for the template, with days and times worded by the
 * user's preferences. Times and preferences arrive as two separate loads, which the parent passes
 * in. Both feed the rows, and both go into one state for the whole tab and into one retry.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  output,
  type Signal,
} from '@angular/core';
import { formatTime } from '@/common/Filters/formatTime';
import { TimesheetHrsMin } from '@/common/Filters/timesheetHrsMin';
import { clockIn, formatDate, readMoment } from '@/common/Time/dateLibrary';
import { Icon } from '@/common/Widgets/icon/icon';
import type { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { DatePrefs } from '@/domain/Tasks/datePrefs';
import { retryFailed, tabState } from '@/domain/Tasks/tabState';
import { isOpen } from '../employeeTimesheet';
import type { TaskTimesheet } from '../employeeTimesheetService';
import type { TaskTime } from '../taskTime';
import { timesheetDays } from '../timesheetDays';

/**
 * The value is typed as a plain `Signal`, so the list can read a load but not set its value.
 */
type Load<T> = Pick<PageLoad<unknown>, 'state' | 'reload'> & { value: Signal<T | undefined> };

/** Who worked on a ticket or an inspection, and for how long: the whole Time tab. */
@Component({
  selector: 'sv-task-time-list',
  templateUrl: './taskTimeList.html',
  styleUrl: './taskTimeList.scss',
  imports: [Icon, NgTemplateOutlet, PageState, TimesheetHrsMin],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskTimeList {
  readonly time = input.required<Load<TaskTime>>();
  readonly prefs = input.required<Load<DatePrefs>>();
  readonly emptyText = input.required<string>();
  /** Shows how people checked in. Those who still are can be opened. */
  readonly isAtDesk = input(false, { transform: booleanAttribute });
  readonly opened = output<TaskTimesheet>();

  private readonly loads = computed(() => [this.time(), this.prefs()]);

  /**
   * A template reaches only members of its class, so the imported function is made one.
   */
  protected readonly isOpen = isOpen;
  protected readonly total = computed(() => this.time().value()?.totalTime);
  /**
   * Computed again when either load changes. Until the preferences are there, `datePref` is
   * undefined and the rows have no day text.
   */
  protected readonly rows = computed(() => {
    const { datePref, timezonePref } = this.prefs().value() ?? {};
    // Null stays null and isn't read as a date, as with the `outDate` of a timesheet that is still
    // running.
    const shown = (moment: string | null) => (moment ? clockIn(readMoment(moment), timezonePref) : null);
    return (this.time().value()?.timesheets ?? []).map((sheet) => {
      // The day comes from `displayDate` but the times from `inDate` and `outDate`, so working
      // time entered without a clock still gets its day.
      const { displayDate: inDate, inTime } = sheet;
      const day = inDate && timesheetDays({ inDate, inTime }, timezonePref, null).realDay;
      return {
        sheet,
        day: day && datePref && formatDate(day, `ddd, ${datePref}`),
        from: formatTime(shown(sheet.inDate)),
        until: formatTime(shown(sheet.outDate)),
      };
    });
  });
  protected readonly loadState = computed(() => tabState(this.loads(), this.rows()));
  protected readonly retry = () => retryFailed(this.loads());
}
