/*
 * Shows the notes of the shared timeline and opens one of them to read. The state covers both the
 * entries and the preferences, and a retry goes to the same two loads. The label before an
 * author's name follows the language in which the note is shown, not the language of the rest of
 * the screen.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import type { TimeLineEntry } from '@/domain/Tickets/offline/ticketHistoryStore';
import { EntryLine } from '@/domain/Tasks/entryLine/entryLine';
import { retryFailed, tabState } from '@/domain/Tasks/tabState';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketScreenState } from '../ticketScreenState';
import { TicketTimeline } from '../ticketTimeline';
import { TicketTools } from '../tools/ticketTools';

/**
 * Keyed by language code, including the region where there is one; a plain `es` finds nothing.
 */
const noteLabels: Record<string, string> = { en: 'note by', 'es-MX': 'nota de', 'fr-CA': 'note de' };

/** The Notes tab. */
@Component({
  selector: 'sv-ticket-notes',
  templateUrl: './ticketNotes.html',
  styleUrl: '../tab.scss',
  imports: [EntryLine, Icon, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketNotesCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly timeline = inject(TicketTimeline);
  private readonly history = inject(HistoryService);
  private readonly loads = [this.timeline.entries, this.state.prefs];

  protected readonly prefs = this.state.prefs.value;
  protected readonly language = inject(ListTranslations).shownLanguage('commentTranslate');
  protected readonly notes = this.timeline.notes;
  protected readonly loadState = computed(() => tabState(this.loads, this.notes()));
  protected readonly retry = () => retryFailed(this.loads);

  constructor() {
    fillTicketHeader();
  }

  /** In the language of the text below it. */
  protected labelOf(note: TimeLineEntry): string {
    // For a user with `es-MX`, a translated list gives "nota de". Untranslated, a note written in
    // `fr-CA` gives "note de" to the same user. A note with no language, or one outside the table,
    // gets an empty label.
    return (
      noteLabels[this.language.isTranslated() ? this.state.user.language : (note.commentLang ?? '')] ?? ''
    );
  }

  protected open(comment: TimeLineEntry): void {
    // The whole entry is the parameter, and its presence is what puts the next screen in reading
    // mode.
    void this.history.go('member.tickets.ticket.ticketComment', { comment });
  }
}
