/*
 * Displays one `ScheduleEntry` with its state and times, worked out from the inputs by computed
 * signals. Opening is left to the parent, through `openDetails`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { formatTime } from '@/common/Filters/formatTime';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import { Icon } from '@/common/Widgets/icon/icon';
import type { ScheduleEntry } from '@/domain/Tasks/scheduleEntry';

/** A task on the time line of a day. */
@Component({
  selector: 'sv-schedule-row',
  templateUrl: './scheduleRow.html',
  styleUrl: './scheduleRow.scss',
  imports: [Icon],
  host: { '[class.done]': 'isDone()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleRow {
  readonly entry = input.required<ScheduleEntry>();
  readonly zone = input<string>();
  /** The selected employee is at work on it now. */
  readonly isCheckedIn = input(false);
  readonly canOpen = input(true);
  readonly openDetails = output<void>();

  private readonly timeZones = inject(TimeZoneService);
  protected readonly isDone = computed(() => this.entry().status === 'Completed');
  /**
   * Clocked in but not yet out; an entry without `inTime` isn't running.
   */
  protected readonly isRunning = computed(() => !!this.entry().inTime && !this.entry().outTime);
  protected readonly times = computed(() => {
    const { startTime, endTime } = this.entry();
    // Without a start the end isn't looked at, even if there is one.
    if (!startTime) return 'Any Time';
    const shown = (moment: string) => formatTime(this.timeZones.getClockTime(moment, this.zone()));
    // A missing end drops out through the empty array, so the start stands alone with no " - "
    // after it.
    return [startTime, endTime].flatMap((moment) => (moment ? shown(moment) : [])).join(' - ');
  });
}
