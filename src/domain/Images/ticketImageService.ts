import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';

/** Links the name of a photo to an entry of a ticket's history. */
export interface TicketImage {
  id: string;
  ticketHistoryId: string;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class TicketImageService extends Resource<TicketImage> {
  constructor() {
    super('Tickets/TicketImage', ['id', 'ticketHistoryId', 'name']);
  }

  /** The rows of all entries of the ticket. */
  readonly getImagesForTicket = this.read<{ ticketId: Id }, TicketImage[]>('getImagesForTicket');
  readonly getImagesForHistoryEntry = this.read<{ historyId: Id }, TicketImage[]>(
    'getImagesForTicketHistory',
  );
  /** Live-only: sent later, it would take the rows of a second attempt with it. */
  readonly deleteByHistoryId = this.live<{ historyId: Id }>('deleteByHistoryId');
}
