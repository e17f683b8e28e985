/*
 * Lists the areas that the shared `TicketWork` holds and opens the work of the one chosen. Nothing
 * is loaded or copied here, so the list follows that shared state. The header is filled once, at
 * construction.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { ListTranslations } from '@/domain/Translation/listTranslations';
import { fillTicketHeader } from '../fillTicketHeader';
import { TicketWork } from '../ticketWork';
import { TicketTools } from '../tools/ticketTools';

/** The Areas tab: each area leads to its work. */
@Component({
  selector: 'sv-ticket-areas',
  templateUrl: './ticketAreas.html',
  styleUrl: '../tab.scss',
  imports: [Icon, PageState, TicketTools],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketAreasCtrl {
  private readonly history = inject(HistoryService);

  protected readonly areas = inject(TicketWork).areas;
  protected readonly language = inject(ListTranslations).shownLanguage('areaTranslate');

  constructor() {
    fillTicketHeader();
  }

  protected open(areaId: string): void {
    // Passes the id rather than the area; the work screen looks the area up again in the same
    // `TicketWork`.
    void this.history.go('member.tickets.ticket.ticketWorktypes', { areaId });
  }
}
