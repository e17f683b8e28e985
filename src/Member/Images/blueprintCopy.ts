import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import type { PhotoCapture } from '@/domain/Images/capture/photoCapture';
import type { ChecklistData } from '@/domain/Images/imageScreens';
import { TicketService } from '@/domain/Tickets/ticketService';
import type { HistoryEntry } from '@/wiring/storageKeys';

/** Copies a checklist's blueprint into its ticket before photos are saved to it. */
@Injectable({ providedIn: 'root' })
export class BlueprintCopy {
  private readonly tickets = inject(TicketService);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);

  /** When it gives false the user has been told, and nothing has changed. */
  async copy(capture: PhotoCapture): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    try {
      // Read first, so that nothing can fail once the copy is made.
      const ticket = await this.tickets.getTicket(this.tickets.keyOf(capture.target.typeData!.ticketId!));
      if (!ticket) throw new Error('The ticket is gone');
      await capture.copyBlueprint();
      const { id, ticketNumber, customerId, customerBuildingId } = ticket;
      const ticketData = { id, ticketNumber, customerId, customerBuildingId };
      this.history.setHistory(leadingToCopy(this.history.getHistory(), capture.target.typeData!, ticketData));
      return true;
    } catch (error) {
      this.online.showFailure(toFailure(error), 'The checklist could not be started. Please try again.');
      return false;
    }
  }
}

/** The way back, whose last three entries are the blueprint's list, area page and task page, made that of the copy. */
function leadingToCopy(
  entries: readonly HistoryEntry[],
  copy: ChecklistData,
  ticketData: object,
): readonly HistoryEntry[] {
  if (entries.length < 3) return entries;
  const [list, area, tasks] = entries.slice(-3);
  const ids = { checklistId: copy.checklist.id, ticketId: copy.ticketId };
  return [
    ...entries.slice(0, -3),
    { name: 'member.tickets.checklists.list.inProgress', params: { ...list.params, ticketData } },
    { ...area, params: { ...area.params, ...ids } },
    { ...tasks, params: { ...tasks.params, ...ids, checklistAreasToChecklist: copy.area } },
  ];
}
