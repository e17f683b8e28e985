/*
 * Turns the ticket and its schedule into the texts of a card, and gives its template the rights
 * and status options of the user. The texts are computed from the screen's state, the date
 * preference and the work day that the shared ticket changes load, so they follow an edit without
 * being told. Rights and status options are read once, when the card is made.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { budgetText } from '@/common/Filters/budget';
import { formatTime } from '@/common/Filters/formatTime';
import { formatDate } from '@/common/Time/dateLibrary';
import type { WallClockDate } from '@/common/Time/wallClock';
import { Icon } from '@/common/Widgets/icon/icon';
import { FilterSelect } from '@/common/Widgets/select/filterSelect';
import { defaultLateAlertMin, previousWorkday } from '@/domain/Tasks/editSchedule/scheduleRules';
import { hasScheduleAccess, mayEditSchedule, statusOptionsOf } from '../Ticket/ticketRights';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { TicketChanges } from './ticketChanges';

/** A ticket's status, and when and how long it is worked on. */
@Component({
  selector: 'sv-schedule-card',
  templateUrl: './scheduleCard.html',
  styleUrl: './scheduleCard.scss',
  imports: [FilterSelect, Icon, MatIconButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleCard {
  readonly datePref = input.required<string>();

  protected readonly changes = inject(TicketChanges);
  private readonly state = inject(TicketScreenState);

  protected readonly ticket = this.state.ticket;
  protected readonly statusOptions = statusOptionsOf(this.state.user);
  protected readonly mayEdit = mayEditSchedule(this.state.user);

  /** Empty texts are left out. */
  protected readonly texts = computed(() => {
    // Without a schedule all three are null, which gives "Unscheduled" and "Any time".
    const { date = null, start = null, end = null } = this.state.schedule() ?? {};
    const { lateAlert, lateAlertMin, hours } = this.ticket();
    const dayText = (day: WallClockDate | null) => (day ? formatDate(day, this.datePref()) : '');
    // One of the two times is enough to count as timed; the other then goes to formatTime as it
    // is.
    const hasTimes = !!(start || end);
    // The flag goes through Number because a text "0" would be truthy. With the flag at 1 and no
    // minutes of its own, or 0, the ticket shows the default minutes.
    const lateAlertText = Number(lateAlert) ? `${lateAlertMin || defaultLateAlertMin} min` : 'Off';
    return {
      date: dayText(date) || 'Unscheduled',
      time: hasTimes ? `${formatTime(start)} to ${formatTime(end)}` : 'Any time',
      workday: dayText(previousWorkday({ date, start }, this.changes.workdayPref.value())),
      lateAlert: hasTimes && hasScheduleAccess(this.state.user) ? lateAlertText : '',
      budget: budgetText(hours),
    };
  });
}
