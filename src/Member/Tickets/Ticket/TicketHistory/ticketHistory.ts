/*
 * Shows the history part of the shared timeline and opens the details of an e-mail entry. The
 * screen depends on two loads, the timeline's entries and the user's preferences, and derives its
 * state from both. It owns neither, so a retry acts on the same loads that other tabs use.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { TicketEmailService } from '@/domain/Tickets/ticketEmailService';
import type { TimeLineEntry } from '@/domain/Tickets/offline/ticketHistoryStore';
import { EntryLine } from '@/domain/Tasks/entryLine/entryLine';
import { retryFailed, tabState } from '@/domain/Tasks/tabState';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketScreenState } from '../ticketScreenState';
import { TicketTimeline } from '../ticketTimeline';

/** The History tab: creation, changes of status and e-mails. */
@Component({
  selector: 'sv-ticket-history',
  templateUrl: './ticketHistory.html',
  styleUrl: '../tab.scss',
  imports: [EntryLine, Icon, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketHistoryCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly timeline = inject(TicketTimeline);
  private readonly mail = inject(TicketEmailService);
  /**
   * One list serves both `loadState` and `retry`, so what is waited for is also what gets retried.
   */
  private readonly loads = [this.timeline.entries, this.state.prefs];

  protected readonly prefs = this.state.prefs.value;
  protected readonly entries = this.timeline.history;
  protected readonly loadState = computed(() => tabState(this.loads, this.entries()));
  protected readonly retry = () => retryFailed(this.loads);

  constructor() {
    fillTicketHeader();
  }

  protected openEmail(entry: TimeLineEntry): void {
    const { id } = this.state.ticket();
    const prefs = this.state.prefs.value();
    // Nothing opens for a ticket without an id or before the preferences are there, as the dialog
    // needs the date format and the time zone.
    if (id && prefs) void this.mail.openEmailHistoryModal(entry, id, prefs.datePref, prefs.timezonePref);
  }
}
