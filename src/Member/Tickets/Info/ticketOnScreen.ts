/*
 * Lets the general time clock work on a ticket by passing its questions on to the screen's state,
 * the ticket changes and the checklist dialog. It keeps no copy, so each call sees the ticket as
 * it is by then.
 */
import { inject, Injectable } from '@angular/core';
import { UnfinishedChecklistsDialog } from '@/domain/Tickets/unfinishedChecklists/unfinishedChecklistsDialog';
import type { TaskOnScreen } from '@/domain/TimeClock/taskClock';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { TicketChanges } from './ticketChanges';

/** What the time clock needs of the ticket on show. */
@Injectable()
export class TicketOnScreen implements TaskOnScreen {
  private readonly state = inject(TicketScreenState);
  private readonly changes = inject(TicketChanges);
  private readonly checklists = inject(UnfinishedChecklistsDialog);

  readonly taskType = 'Ticket';

  id(): string | undefined {
    return this.state.ticket().id;
  }

  /**
   * Both values stay undefined until they have loaded, and an unknown work day does too.
   */
  prefs() {
    return {
      timezonePref: this.state.info.value()?.timezonePref,
      workdayPref: this.changes.workdayPref.value() ?? undefined,
    };
  }

  /**
   * Needs a ticket that has an id. The exclamation mark satisfies the compiler and checks nothing
   * at run time.
   */
  mayCheckOut(): Promise<boolean> {
    return this.checklists.mayCheckOut(this.id()!);
  }

  offerCompletion(): Promise<void> {
    return this.changes.offerCompletion();
  }

  reloadTime(): Promise<void> {
    return this.state.getTimesheetData();
  }
}
