/*
 * Hands the ticket's time and the user's preferences from the shared state to the common time
 * list, along with a text for when it is empty. The loads themselves are passed, not their values,
 * so the list can follow their progress.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { TaskTimeList } from '@/domain/TimeClock/taskTimeList/taskTimeList';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketScreenState } from '../ticketScreenState';

/** The Time tab: who worked on the ticket, and for how long. */
@Component({
  selector: 'sv-ticket-time',
  template: '<sv-task-time-list [time]="state.time" [prefs]="state.prefs" [emptyText]="emptyText()" />',
  imports: [TaskTimeList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketTimeCtrl {
  protected readonly state = inject(TicketScreenState);
  protected readonly emptyText = computed(() =>
    this.state.time.value()?.totalTime
      ? 'No time on this ticket yet'
      : 'Time is shown with an internet connection',
  );

  constructor() {
    fillTicketHeader();
  }
}
