/*
 * Prepares what the screen tells about a finished checklist: place, days, degree of completion and
 * the e-mails sent. The checklist is read once from `ChecklistScreenState`, so its place and dates
 * are plain values, while completion and e-mails are computed from signals and follow later
 * changes. The way to the ticket is offered to users with ticket access who didn't come from the
 * tickets.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { hasTicketAccess } from '@/common/Account/rights';
import { CityStateZip } from '@/common/Filters/cityStateZip';
import { percentage } from '@/common/Filters/percentage';
import { HistoryService } from '@/common/Navigation/historyService';
import { formatMoment } from '@/common/Time/dateLibrary';
import { Icon } from '@/common/Widgets/icon/icon';
import { SentEmailList } from '@/domain/Email/sentEmail/sentEmailList';
import { ChecklistMail } from '../checklistMail';
import { ChecklistScreenState } from '../checklistScreenState';
import { placeOf } from './placeOf';

/** What a finished checklist was, and what became of its e-mails. */
@Component({
  selector: 'sv-result-facts',
  templateUrl: './resultFacts.html',
  styleUrl: './resultFacts.scss',
  imports: [CityStateZip, Icon, SentEmailList],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ResultFacts {
  private readonly state = inject(ChecklistScreenState);
  private readonly history = inject(HistoryService);
  protected readonly mail = inject(ChecklistMail);

  protected readonly checklist = this.state.checklist;
  protected readonly place = placeOf(this.checklist);
  protected readonly dateStarted = this.dateText(this.checklist.dateStartedTZ, 'M/D/YYYY');
  protected readonly workday = this.dateText(this.checklist.displayDate, 'M/D/YYYY');
  protected readonly leadsToTicket = hasTicketAccess(this.state.user) && !this.state.params.fromTickets;
  protected readonly completed = this.state.completedTasks;
  /**
   * With 3 of 12 tasks this is 25. For a checklist without tasks, 0 / 0 gives NaN, which `|| 0`
   * turns into 0.
   */
  protected readonly completion = computed(() =>
    percentage((this.completed() / Number(this.checklist.numTasks) || 0) * 100),
  );
  /**
   * The list stays empty until both the areas and the e-mails have loaded. A missing first or last
   * name is dropped before joining, so no stray blank is left.
   */
  protected readonly emails = computed(() =>
    // Opening one takes the preferences that come with the areas.
    ((this.state.load.value() && this.mail.emails.value()) ?? []).map(
      ({ id, firstName, lastName, statusDateTZ, statusType }) => ({
        id,
        title: `emailed by ${[firstName, lastName].filter(Boolean).join(' ')}`,
        day: this.dateText(statusDateTZ, 'M/D/YYYY hh:mm A'),
        status: statusType,
      }),
    ),
  );

  protected goToTicket(): void {
    void this.history.go('member.tickets.ticket.ticketInfo', { ticketId: this.checklist.ticketId });
  }

  /** The server has put these into the user's time zone already. */
  private dateText(date: string | null, pattern: string): string {
    // A missing date gives an empty text, as the formatter is called with real dates only.
    return date ? formatMoment(date, pattern) : '';
  }
}
