/*
 * Turns a task and its schedule into the texts of a card, recomputed whenever one of the inputs
 * they read changes. The two come in separately because the schedule may arrive later than the
 * task. The class saves nothing itself: a picked status and the wish to edit go out as outputs,
 * and the parent has to act on them and pass the new values back in.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { SignedInUser } from '@/common/Account/signedInUser';
import { budgetText } from '@/common/Filters/budget';
import { formatTime } from '@/common/Filters/formatTime';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { Icon } from '@/common/Widgets/icon/icon';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { defaultLateAlertMin, previousWorkday } from '../editSchedule/scheduleRules';
import type { Schedule } from '../scheduleService';
import type { TaskStatus } from '../task';
import { mayChangeSchedules } from '../taskRights';

type Stored = string | number | null | undefined;

/** What the card shows of a ticket or an inspection. */
export interface ScheduledTask {
  status: TaskStatus;
  lateAlert?: Stored;
  lateAlertMin?: Stored;
  /** In hours. */
  budget: Stored;
}

/** A task's status, and when and how long it is worked on. */
@Component({
  selector: 'sv-schedule-card',
  templateUrl: './scheduleCard.html',
  styleUrl: './scheduleCard.scss',
  imports: [FilterSelect, Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleCard {
  readonly task = input.required<ScheduledTask>();
  /** In the user's time zone; unset until that is known. */
  readonly schedule = input.required<Schedule | undefined>();
  readonly datePref = input.required<string>();
  readonly workdayPref = input.required<string | null | undefined>();
  /** Without any the status stays as it is. */
  readonly statusOptions = input.required<readonly TaskStatus[]>();
  readonly statusPicked = output<TaskStatus>();
  readonly mayEdit = input.required<boolean>();
  readonly editSchedule = output<void>();

  private readonly user = inject(SignedInUser).record;

  /** Empty texts are left out. */
  protected readonly texts = computed(() => {
    // While the schedule is still unset all three are null, so the card reads "Unscheduled" and
    // "Any time" until it arrives.
    const { date = null, start = null, end = null } = this.schedule() ?? {};
    const { lateAlert, lateAlertMin, budget } = this.task();
    const dayText = (day: WallClockDate | null) => (day ? formatDate(day, this.datePref()) : '');
    // One of the two times is enough to count as timed.
    const hasTimes = !!(start || end);
    // Stored flags may be texts, and "0" is truthy as a text, so the number decides: "0", null and
    // undefined all give "Off". A flag of "1" without minutes shows the default number of minutes.
    const lateAlertText = Number(lateAlert) ? `${lateAlertMin || defaultLateAlertMin} min` : 'Off';
    // `dayText` gives an empty text for no day, which becomes "Unscheduled" for the date but stays
    // empty for the work day, so that one is left out. The late alert is empty as well for a task
    // without times or a user who may not change schedules.
    return {
      date: dayText(date) || 'Unscheduled',
      time: hasTimes ? `${formatTime(start)} to ${formatTime(end)}` : 'Any time',
      workday: dayText(previousWorkday({ date, start }, this.workdayPref())),
      lateAlert: hasTimes && mayChangeSchedules(this.user) ? lateAlertText : '',
      budget: budgetText(budget),
    };
  });
}
