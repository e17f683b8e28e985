/*
 * Turns one timesheet row into the texts and flags that its template shows. Everything is computed
 * from the inputs, so a new `row`, `zone` or `now` is enough to bring it up to date. The component
 * changes nothing itself: it reports a wish to open the details and leaves it to the parent where
 * that leads.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TimerDisplay } from '@/common/Widgets/timerDisplay/timerDisplay';
import { workedTime } from '@/domain/Schedules/workedTime';
import {
  getTimeElapsed,
  hasRealTaskType,
  stampText,
  type TimesheetListRow,
} from '@/domain/TimeClock/employeeTimesheet';
import { isRunning } from './timesheetLines';

/** A stretch of work on the time line of a day. */
@Component({
  selector: 'sv-timesheet-row',
  templateUrl: './timesheetRow.html',
  styleUrl: './timesheetRow.scss',
  imports: [TimerDisplay],
  host: { '[class.running]': 'hasTimer()', '[class.gap]': 'hasGap()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimesheetRow {
  readonly row = input.required<TimesheetListRow>();
  readonly zone = input<string>();
  readonly now = input.required<Date>();
  /**
   * Not the same as `isRunning`: a row without an end gets no timer when the employee's clock is
   * known to be off or on another task. The `running` class follows this input, while `canOpen`
   * goes by the row.
   */
  readonly hasTimer = input(false);
  /** The employee pauses afterwards, so the check-out has a line of its own. */
  readonly hasGap = input(false);
  readonly showEmployeeName = input(false);
  readonly openDetails = output<void>();

  /** General work and travel have no record to open while they run. */
  protected readonly canOpen = computed(() => hasRealTaskType(this.row()) || !isRunning(this.row()));
  protected readonly title = computed(() =>
    hasRealTaskType(this.row()) ? this.row().taskName : this.row().taskType,
  );
  /**
   * With employee names on, the row tells who worked; otherwise it tells for which customer.
   */
  protected readonly who = computed(() => {
    const { displayName, customerName } = this.row();
    return this.showEmployeeName() ? displayName : customerName;
  });
  protected readonly worked = computed(() => workedTime(this.row().hoursWorked, this.row().minutesWorked));
  /**
   * Counted from the start anew for each `now`, so a timer that has fallen behind is put right by
   * the next one.
   */
  protected readonly elapsed = computed(() =>
    getTimeElapsed(this.row().inDate, this.row().inTime, this.now()),
  );
  protected readonly checkIn = computed(() => stampText(this.row().inDate, this.row().inTime, this.zone()));
  protected readonly checkOut = computed(() =>
    stampText(this.row().outDate, this.row().outTime, this.zone()),
  );
}
