import { inject, Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { CachedLists, followDeletes } from '@/offline/cachedLists';

/** Ties a stored photo, by its name, to an entry of a ticket's time line. */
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

  readonly getImagesForTicket = inject(CachedLists).follow(
    this.read<{ ticketId: string }, TicketImage[]>('getImagesForTicket'),
    followDeletes(this.address),
  );
  readonly getImagesForHistoryEntry = this.read<{ ticketHistoryId: string }, TicketImage[]>(
    'getImagesForTicketHistory',
  );
  /** Live-only: sent later, it would take the rows of a second attempt with it. */
  readonly deleteByHistoryId = this.live<{ historyId: string }>('deleteByHistoryId');
}
