/*
 * Lists the inspected areas that the shared `TicketWork` holds and opens one of them on its own
 * screen. The list isn't loaded or filtered here. The language object decides between the original
 * and the translated text for this list.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { DeficientInspect } from '@/domain/Inspections/deficiencies';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketWork } from '../ticketWork';
import { TicketTools } from '../tools/ticketTools';

/** The Inspects tab: where the inspection found something wanting. */
@Component({
  selector: 'sv-ticket-inspect-list',
  templateUrl: './ticketInspectList.html',
  styleUrl: '../tab.scss',
  imports: [Icon, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketInspectListController {
  private readonly history = inject(HistoryService);

  protected readonly areas = inject(TicketWork).inspectAreas;
  protected readonly language = inject(ListTranslations).shownLanguage('inspectTranslate');

  constructor() {
    fillTicketHeader();
  }

  protected open(selectedInspect: DeficientInspect): void {
    // Hands over the whole object, not an id. The next screen shows just what it is given and
    // doesn't look it up again.
    void this.history.go('member.tickets.ticket.ticketInspectView', { selectedInspect });
  }
}
