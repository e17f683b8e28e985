/*
 * Shows the image entries of the shared timeline and opens the photos of the one chosen. As on the
 * History tab, the state combines the timeline's load with that of the preferences, and a retry
 * goes to those same two loads. The photo screen gets the entry together with the ticket it
 * belongs to.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ImageScreens } from '@/domain/Images/imageScreens';
import type { TimeLineEntry } from '@/domain/Tickets/offline/ticketHistoryStore';
import { EntryLine } from '@/domain/Tasks/entryLine/entryLine';
import { retryFailed, tabState } from '@/domain/Tasks/tabState';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketScreenState } from '../ticketScreenState';
import { TicketTimeline } from '../ticketTimeline';
import { TicketTools } from '../tools/ticketTools';

/** The Images tab: a row for each time that photos were added. */
@Component({
  selector: 'sv-ticket-images',
  templateUrl: './ticketImages.html',
  styleUrls: ['../tab.scss', './ticketImages.scss'],
  imports: [EntryLine, Icon, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketImagesCtrl {
  private readonly state = inject(TicketScreenState);
  private readonly timeline = inject(TicketTimeline);
  private readonly screens = inject(ImageScreens);
  /**
   * Add a load here if the rows come to need one; the state and the retry then both take it in.
   */
  private readonly loads = [this.timeline.entries, this.state.prefs];

  protected readonly prefs = this.state.prefs.value;
  protected readonly previews = 4;
  protected readonly entries = this.timeline.images;
  protected readonly loadState = computed(() => tabState(this.loads, this.entries()));
  protected readonly retry = () => retryFailed(this.loads);

  constructor() {
    fillTicketHeader();
  }

  protected open(historyEntry: TimeLineEntry): void {
    // Read at the moment of opening, so the ids and the status are the current ones. Both ids are
    // passed on without a test for either being present.
    const { id: itemId, localId: localItemId, status } = this.state.ticket();
    void this.screens.openHistoryEntry({ type: 'Tickets', itemId, localItemId, historyEntry, status });
  }
}
