import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { AppEvents } from '@/common/Utils/appEvents';
import { LoggerService } from '@/common/Utils/loggerService';
import { onChange } from '@/common/Utils/onChange';
import { pause } from '@/common/Utils/pause';
import { TimerDisplay } from '@/common/Widgets/timerDisplay/timerDisplay';
import { SchedulesContext } from '@/domain/Schedules/schedulesContext';
import { workedTime } from '@/domain/Schedules/workedTime';
import { DayTimesheets } from '@/domain/TimeClock/dayTimesheets';
import type { TimesheetListRow } from '@/domain/TimeClock/employeeTimesheet';
import { TimeClock } from '@/domain/TimeClock/timeClock';
import { DayFrame } from '../dayFrame/dayFrame';
import { loadDay } from '../dayFrame/loadDay';
import { ClockControl } from './clockControl';
import { calculateTime, inDisplayOrder, isRunning, runningRows, showGap } from './timesheetLines';
import { TimesheetRow } from './timesheetRow';

/** How long the list waits for a change of the clock, in milliseconds. One that hangs may take a minute. */
const patience = 5000;

/** The timesheets of a work day: an employee's time line, or everybody's at a place. The user's clock is set here. */
@Component({
  selector: 'sv-timesheet-list',
  templateUrl: './timesheetList.html',
  styleUrl: './timesheetList.scss',
  imports: [DayFrame, MatButton, TimerDisplay, TimesheetRow],
  providers: [ClockControl],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimesheetsListController {
  protected readonly context = inject(SchedulesContext);
  protected readonly control = inject(ClockControl);
  private readonly days = inject(DayTimesheets);
  private readonly timeClock = inject(TimeClock);
  private readonly history = inject(HistoryService);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly timesheets = loadDay(() => this.read());
  protected readonly showEmployeeName = computed(() => !!this.context.filters().customerId);
  /** After a failure nothing is shown, since a timer must not run over a clock that may be off. */
  protected readonly rows = computed(() =>
    this.timesheets.state() === 'failed' ? undefined : this.timesheets.value(),
  );
  /** A change of the clock hangs. The day is shown without it, and without a word on how the clock stands. */
  private readonly isChanging = signal(false);
  protected readonly now = signal(new Date());
  protected readonly running = computed(() => {
    const { filters, checkedInTimesheet } = this.context;
    return runningRows(this.rows() ?? [], filters().employeeId ? checkedInTimesheet() : undefined);
  });
  protected readonly total = computed(() => calculateTime(this.rows() ?? [], this.running(), this.now()));
  protected readonly totalText = computed(() => workedTime(this.total().totalHrs, this.total().totalMin));

  private readonly isClockKnown = computed(() => !!this.rows() && !this.isChanging());
  protected readonly clock = computed(() => {
    const { filters, isWorkday, isToday, checkedIn } = this.context;
    if (!this.isClockKnown() || !filters().employeeId || !(isWorkday() || isToday())) return undefined;
    if (this.total().runningType || (checkedIn() && isToday())) return 'ON';
    return checkedIn() ? undefined : 'OFF';
  });

  private readonly mayUseClock = computed(() => {
    const { user, isOwnSelection, checkedIn } = this.context;
    const hasAccess = [user.access_checkIn_general, user.access_checkIn_travel].includes('1');
    return this.isClockKnown() && isOwnSelection() && (hasAccess || checkedIn());
  });
  protected readonly offersCheckIn = computed(
    () => this.mayUseClock() && !this.context.checkedIn() && this.context.isWorkday(),
  );
  protected readonly offersCheckOut = computed(() => {
    const { checkedIn, isToday } = this.context;
    return this.mayUseClock() && (!!this.total().runningType || (checkedIn() && isToday()));
  });

  /** A row still runs that has been closed elsewhere, such as by the office. */
  private readonly isOutdated = computed(
    () => (this.rows() ?? []).filter(isRunning).length > this.running().length,
  );

  constructor() {
    if (inject(UIRouterGlobals).params['fromTaskType'])
      inject(LoggerService).trace('SCHEDULES NAVED TO FROM TASKTYPE');
    // No timer runs while the app is in the background.
    inject(AppEvents).on('appResumed', this.calculateTime, inject(DestroyRef));
    // The context asks who is checked in whenever the app comes back to the front.
    onChange(this.isOutdated, (isOutdated) => isOutdated && void this.timesheets.refresh());
  }

  /** Also the tick of the header's timer, which thereby corrects those of the rows. */
  protected readonly calculateTime = () => this.now.set(new Date());

  protected hasGap(index: number): boolean {
    return showGap(this.rows() ?? [], index);
  }

  protected async checkInOut(): Promise<void> {
    const mayHaveChanged = await this.control.checkInOut(this.context.checkedInTimesheet() ?? null, {
      timezonePref: this.context.timezonePref(),
      workdayPref: this.context.workdayPref(),
    });
    if (mayHaveChanged) await this.timesheets.reload();
  }

  protected openDetails(row: TimesheetListRow): void {
    const { datePref, timezonePref } = this.context;
    if (!isRunning(row)) {
      const params = { timesheetData: row, datePref: datePref(), timezonePref: timezonePref() };
      void this.history.go('member.schedules.timesheet.detail', params);
    } else if (row.taskType === 'Ticket') {
      void this.history.go('member.tickets.ticket.ticketInfo', { ticketId: row.taskTypeId });
    } else if (row.taskType === 'Inspection') {
      void this.history.go('member.inspections.detail.info', { inspectionId: row.taskTypeId });
    }
  }

  private async read(): Promise<TimesheetListRow[]> {
    // The check-in on a task may still be under way when the user comes here from it.
    const settled = this.timeClock.settled();
    const isLate = await Promise.race([settled, pause(patience).then(() => true)]);
    if (isLate) void this.followChange(settled);
    const { selectedDate, filters, isToday } = this.context;
    const [rows] = await Promise.all([
      this.days.read(filters(), selectedDate()),
      this.context.getCheckedInTimesheet(),
    ]);
    this.calculateTime();
    // The latest stretch is what the user came for.
    if (isToday())
      afterNextRender(() => this.host.scrollIntoView({ block: 'end' }), { injector: this.injector });
    return inDisplayOrder(rows);
  }

  private async followChange(settled: Promise<void>): Promise<void> {
    this.isChanging.set(true);
    await settled;
    // Should it fail, the rows go too: beside the old ones the clock would count as off.
    await this.timesheets.reload();
    this.isChanging.set(false);
  }
}
