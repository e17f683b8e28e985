/*
 * Ties together what the Info tab of a ticket shows: rights, load state, the time clock, the
 * source inspection and the translated description. The ticket itself lives in the screen's state,
 * which other tabs share, while the providers here are made anew for each tab and destroyed with
 * it. The clock reaches the ticket through TASK_ON_SCREEN, whose class uses the same TicketChanges
 * as this component. So a completion offered at check-out and a change made by hand take the same
 * path.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Markup } from '@/common/Markup/markup';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { AssignedStaff } from '@/domain/Employees/assignedStaff/assignedStaff';
import { ScheduleCard } from '@/domain/Tasks/scheduleCard/scheduleCard';
import { StatusChip } from '@/domain/Tasks/statusChip/statusChip';
import { mayEditSchedule, maySeeAlarm } from '@/domain/Tasks/taskRights';
import { TASK_ON_SCREEN, TaskClock } from '@/domain/TimeClock/taskClock';
import { TaskClockCard } from '@/domain/TimeClock/taskClockCard/taskClockCard';
import { LanguageButton } from '@/domain/Translation/languageButton/languageButton';
import { ShownLanguage } from '@/domain/Translation/listTranslations';
import { TranslationService } from '@/domain/Translation/translationService';
import { fillTicketHeader } from '../Ticket/fillTicketHeader';
import { statusOptionsOf } from '../Ticket/ticketRights';
import { TicketScreenState } from '../Ticket/ticketScreenState';
import { workTabOf } from '../Ticket/ticketTabs';
import { TicketTools } from '../Ticket/tools/ticketTools';
import { ContactInfo } from '@/domain/Tasks/place/contactInfo';
import { PlaceFacts } from '@/domain/Tasks/place/placeFacts';
import { ChecklistsButton } from './checklistsButton';
import { SourceInspection } from './sourceInspection';
import { TicketChanges } from './ticketChanges';
import { TicketOnScreen } from './ticketOnScreen';

/** The Info tab. */
@Component({
  selector: 'sv-ticket-info',
  templateUrl: './ticketInfo.html',
  styleUrl: './ticketInfo.scss',
  imports: [
    AssignedStaff,
    ChecklistsButton,
    ContactInfo,
    LanguageButton,
    Markup,
    MatButton,
    PageState,
    PlaceFacts,
    ScheduleCard,
    StatusChip,
    TaskClockCard,
    TicketTools,
  ],
  providers: [
    SourceInspection,
    TicketChanges,
    TaskClock,
    { provide: TASK_ON_SCREEN, useClass: TicketOnScreen },
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketInfoCtrl {
  protected readonly state = inject(TicketScreenState);
  protected readonly inspection = inject(SourceInspection);
  protected readonly changes = inject(TicketChanges);
  protected readonly workdayPref = this.changes.workdayPref;
  private readonly translations = inject(TranslationService);

  protected readonly ticket = this.state.ticket;
  /**
   * Repeats the hours under the name budget, and follows each change of the ticket.
   */
  protected readonly scheduled = computed(() => ({ ...this.ticket(), budget: this.ticket().hours }));
  protected readonly statusOptions = statusOptionsOf(this.state.user);
  protected readonly mayAssign = mayEditSchedule(this.state.user);
  protected readonly showsAlarm = maySeeAlarm(this.state.user);
  /**
   * Worked out once from the ticket as it is when the tab is made; a later change of the ticket
   * doesn't alter it.
   */
  protected readonly offersInspection = workTabOf(this.ticket()) === 'Inspects' && !this.state.fromInspection;
  /** A status date needs the start of the work day, so the tab waits for that too. */
  protected readonly loadState = computed(() => {
    // With the ticket filled and the work day loading, the tab is still loading. Any other state
    // of the ticket passes through unchanged. A failed request for the work day can't block the
    // tab, as TicketChanges turns it into null.
    const state = this.state.info.state();
    return state === 'filled' && this.workdayPref.state() === 'loading' ? 'loading' : state;
  });

  /**
   * Empty means that there is no translation to show, which the language switch below relies on.
   */
  protected readonly descriptionTranslated = signal('');
  protected readonly language = new ShownLanguage(
    computed(() => !!this.descriptionTranslated()),
    this.descriptionTranslated,
  );

  /**
   * Runs after the fields are set, so the ticket and the user can be read. The translation isn't
   * waited for: the tab shows the original until it arrives.
   */
  constructor() {
    fillTicketHeader();
    void this.translateDescription();
  }

  private async translateDescription(): Promise<void> {
    const { description, descriptionLang, descriptionEn } = this.ticket();
    // Passes the stored English text along with the description and the two languages. A failure
    // becomes an empty text, which leaves the original on show without an error.
    const translation = await this.translations
      .translateIfNeeded(description, descriptionLang, this.state.user.language, descriptionEn)
      .catch(() => '');
    // A text that comes back unchanged isn't a translation. Storing it would make the tab offer a
    // switch between two equal texts.
    if (translation !== description) this.descriptionTranslated.set(translation);
  }
}
