/*
 * Chooses which checklist page a ticket leads to and goes there, and loads the lists of the
 * ticket's building. The status decides the page, and the service is asked only for an open
 * ticket. The building's lists are loaded apart from that, and read again when the ticket's
 * localId changes.
 */
import { inject, Injectable } from '@angular/core';
import { maySeeChecklists } from '@/common/Account/rights';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import { onChange } from '@/common/Utils/onChange';
import { sameText } from '@/common/Utils/sameText';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { kindOfChecklist, type TicketOfChecklists } from '@/domain/Checklists/checklist';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { TicketScreenState } from './ticketScreenState';

/** The way from the ticket on show to its checklists. */
@Injectable()
export class TicketChecklists {
  private readonly state = inject(TicketScreenState);
  private readonly checklists = inject(ChecklistService);
  private readonly network = inject(NetworkService);
  private readonly history = inject(HistoryService);
  private readonly saving = inject(ScreenSave);

  /** Those of the ticket's building, as far as the user may use any. */
  readonly ofBuilding = new PageLoad(async () => {
    const { id, localId, customerId, customerBuildingId: buildingId } = this.state.ticket();
    // Resolves to an empty list, without a request, for a ticket that has no id or still carries a
    // localId, and for a user without the right.
    if (!id || localId || !maySeeChecklists(this.state.user)) return [];
    return this.checklists.getChecklistsByCustomerIdBuildingId({ customerId, buildingId });
  });

  constructor() {
    // TicketScreenState clears localId after the upload. The list read before that was empty, so
    // it is read anew under the new id.
    onChange(
      () => this.state.ticket().localId,
      () => void this.ofBuilding.reload(),
    );
  }

  /** Opens the list that fits how far the ticket has come. */
  async open(): Promise<void> {
    const { id, ticketNumber, customerId, customerBuildingId } = this.state.ticket();
    if (!id) return;
    const ticketData: TicketOfChecklists = { id, ticketNumber, customerId, customerBuildingId };
    await this.history.go(`member.tickets.checklists.list.${await this.listFor(id)}`, { ticketData });
  }

  private async listFor(ticketId: string) {
    const { status } = this.state.ticket();
    if (status === 'Completed') return 'results';
    if (status !== 'Open') return 'checklists';
    // The screen is busy while this runs, and leaving it rejects the read, so open() does not go
    // on to a page for a ticket the user has left.
    const hasBegun = await this.saving.readFirst(
      () => this.hasBegun(ticketId),
      () => false,
    );
    return hasBegun ? 'inProgress' : 'checklists';
  }

  private async hasBegun(ticketId: string): Promise<boolean> {
    if (this.network.isOfflineApp()) {
      const all = await this.checklists.getChecklistsByUser(this.checklists.asker());
      // Offline, one row in progress that carries this ticket's id is enough.
      return all.some((row) => kindOfChecklist(row) === 'inProgress' && sameText(row.ticketId, ticketId));
    }
    const { userAccessId } = this.state.user;
    // A null answer and an empty one both mean that nothing has begun.
    return !!(await this.checklists.getInUseChecklistInfoForTicket({ ticketId, userAccessId }))?.length;
  }
}
