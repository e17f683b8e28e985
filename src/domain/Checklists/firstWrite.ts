import { inject, Injectable } from '@angular/core';
import { HistoryService } from '@/common/Navigation/historyService';
import type { Id } from '@/common/Requests/resource';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { TicketOfChecklists } from './checklist';
import type { HistoryEntry } from '@/wiring/storageKeys';

/** A ticket's copy of a blueprint, and the copy's area that the user works on. */
export interface CopiedArea {
  checklist: { id: Id };
  area: { id: Id };
}

/** What is first written to a blueprint from a ticket goes to a copy of it, and the way back then leads to the copy. */
@Injectable({ providedIn: 'root' })
export class FirstWrite {
  private readonly tickets = inject(TicketService);
  private readonly history = inject(HistoryService);

  /** `write` makes the copy and writes to it. Until that has succeeded, the way back stays as it is. */
  async run<Copy extends CopiedArea>(ticketId: Id, write: () => Promise<Copy>): Promise<Copy> {
    // Read first, so that nothing can fail once the copy is written.
    const ticket = await this.tickets.getTicket(this.tickets.keyOf(ticketId));
    if (!ticket) throw new Error('The ticket is gone');
    const copy = await write();
    const { ticketNumber, customerId, customerBuildingId } = ticket;
    const id = String(ticketId);
    const ticketData: TicketOfChecklists = { id, ticketNumber, customerId, customerBuildingId };
    this.history.setHistory(leadingToCopy(this.history.getHistory(), copy, ticketId, ticketData));
    return copy;
  }
}

/** The blueprint's pages at the end of the history become the copy's, and the list below them the one that has the copy. */
function leadingToCopy(
  entries: readonly HistoryEntry[],
  { checklist, area }: CopiedArea,
  ticketId: Id,
  ticketData: TicketOfChecklists,
): readonly HistoryEntry[] {
  const isPage = ({ name }: HistoryEntry) => name.startsWith('member.checklists.details.');
  const list = entries.findLastIndex((entry) => !isPage(entry));
  if (list < 0 || list === entries.length - 1) return entries;
  const ids = { checklistId: checklist.id, ticketId };
  const pages = entries.slice(list + 1).map(({ name, params }) => ({
    name,
    params: {
      ...params,
      ...ids,
      ...(name === 'member.checklists.details.tasks' && { checklistAreasToChecklist: area }),
    },
  }));
  const { params } = entries[list];
  return [
    ...entries.slice(0, list),
    { name: 'member.tickets.checklists.list.inProgress', params: { ...params, ticketData } },
    ...pages,
  ];
}
