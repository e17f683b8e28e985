/*
 * Decides whether a check-in may be offered on the task, while the injected clock holds the
 * running state and does the work. The inputs tell whether the task is open and when it is
 * scheduled. The clock's `now` signal gives the moment to compare with, so setting it computes the
 * answer again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { asShown } from '@/common/Time/wallClock';
import { TimerDisplay } from '@/common/Widgets/timerDisplay/timerDisplay';
import type { Schedule } from '@/domain/Tasks/scheduleService';
import { isForThisWorkday } from '../isForThisWorkday';
import { TaskClock } from '../taskClock';

/** Check-in, timer and check-out on a ticket or inspection whose screen provides a `TaskClock`. */
@Component({
  selector: 'sv-task-clock-card',
  templateUrl: './taskClockCard.html',
  styleUrl: './taskClockCard.scss',
  imports: [MatButton, TimerDisplay],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TaskClockCard {
  readonly isOpen = input.required<boolean>();
  readonly schedule = input.required<Pick<Schedule, 'date' | 'start'> | undefined>();
  readonly workdayBegin = input.required<string | null | undefined>();

  protected readonly clock = inject(TaskClock);
  readonly mayCheckIn = computed(() => {
    const schedule = this.schedule();
    // Between the clock's readings this moment stands still, so the answer can't change merely
    // because time passes.
    const now = asShown(new Date(this.clock.now()));
    return this.isOpen() && !!schedule && isForThisWorkday(schedule, now, this.workdayBegin());
  });
}
