import { inject, Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { LiveOptions } from '@/common/Requests/serverClient';
import type { ImageRow } from '@/domain/Images/galleryImage';
import { CachedLists } from '@/offline/cachedLists';
import { withRows } from '@/offline/listRules';

/** Ties a stored photo, by its name, to an entry of a ticket's time line. */
export interface TicketImage {
  id: string;
  ticketHistoryId: string;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class TicketImageService extends Resource<TicketImage> {
  private readonly lists = inject(CachedLists);

  constructor() {
    super('Tickets/TicketImage', ['id', 'ticketHistoryId', 'name']);
  }

  readonly getImagesForTicket = this.list<{ ticketId: string }>('getImagesForTicket');
  readonly getImagesForHistoryEntry = this.read<{ ticketHistoryId: string }, TicketImage[]>(
    'getImagesForTicketHistory',
  );
  /** Live-only: sent later, it would take the rows of a second attempt with it. */
  readonly deleteByHistoryId = this.live<{ historyId: string }>('deleteByHistoryId');

  /** The reply names no record, so the new one is looked up among the ticket's photos. */
  createFor(ticketId: Id, image: ImageRow, options?: LiveOptions) {
    const list = (live?: LiveOptions) =>
      this.getImagesForTicket.liveOnly({ ticketId: String(ticketId) }, live);
    return this.liveOnly.addTo(list, image as Partial<TicketImage>, options);
  }

  /** A create doesn't name the ticket, so its cached list can't follow by itself. Never fails. */
  addToCache(ticketId: Id, created: ImageRow[]): Promise<void> {
    const rows = created
      .filter(({ id }) => id)
      .map(({ id, ticketHistoryId, name }) => ({
        id: String(id),
        ticketHistoryId: String(ticketHistoryId),
        name,
      }));
    return this.lists
      .patch(this.getImagesForTicket, { ticketId: String(ticketId) }, withRows(rows))
      .catch(() => undefined);
  }
}
