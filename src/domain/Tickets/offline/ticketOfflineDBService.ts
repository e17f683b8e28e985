import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import type { ImageRow } from '@/domain/Images/galleryImage';
import { OfflineEntityStore } from '@/domain/Sync/offlineEntityStore';
import { displayDateOf } from '../displayDate';
import type { ShownTicket, TicketListRow } from '../ticket';
import { asShownEntry, type ShownTicketHistory, type TicketHistory } from '../ticketHistory';
import { entryOf, historyTable, imageTable, ticketOf, ticketTable } from './ticketTables';

/** A ticket by either of its ids. */
export interface TicketRef {
  id?: Id | null;
  localId?: number | null;
}

/** What of a ticket's time line waits on the phone. */
export interface WaitingHistory {
  entries: (ShownTicketHistory & { localHistoryId: number })[];
  /** The entries among them that the server may have too, by their local ids. */
  sent: Set<number>;
  /** Of any ticket. Those with a `ticketHistoryId` belong to an entry that the server has. */
  images: ImageRow[];
  deletedEntries: Set<string | null | undefined>;
  deletedImages: Set<string | null | undefined>;
}

/** The rows of tickets, their history and their photos on the phone. Screens go through `TicketStore`. */
@Injectable({ providedIn: 'root' })
export class TicketOfflineDBService extends OfflineEntityStore<TicketHistory> {
  private readonly user = inject(SignedInUser);

  constructor() {
    super({ images: { Tickets: imageTable }, history: historyTable });
  }

  /** Gives the new local id. `requestKey` is that of a create that lost its connection. */
  saveTicket(ticket: ShownTicket, requestKey?: string): Promise<number> {
    return this.rows.insert(ticketTable, { serverId: ticket.id, requestKey, data: JSON.stringify(ticket) });
  }

  /** Fails when the row has left the phone. */
  updateTicket(ticket: ShownTicket & { localId: number }): Promise<void> {
    return this.rows.update(ticketTable, ticket.localId, { data: JSON.stringify(ticket) });
  }

  /** In the order made. */
  async getLocalTickets(): Promise<(TicketListRow & { localId: number })[]> {
    const tickets = (await this.rows.find(ticketTable)).map(ticketOf);
    return tickets.map((ticket) => ({ ...ticket, displayDate: displayDateOf(ticket) }));
  }

  /** The ticket's row while it has one, and its server id once it has one. */
  async findTicket({
    id,
    localId,
  }: TicketRef): Promise<{ id?: string; local?: ReturnType<typeof ticketOf> }> {
    const [own] = localId ? await this.rows.find(ticketTable, { id: localId }) : [];
    if (own) return { id: own.serverId ?? undefined, local: ticketOf(own) };
    const serverId = id ? String(id) : await this.rows.serverIdOf(ticketTable, localId ?? 0);
    const [changed] = serverId ? await this.rows.find(ticketTable, { serverId }) : [];
    return { id: serverId, local: changed && ticketOf(changed) };
  }

  /** By the server id where there is one. */
  async getHistory({ id, localId }: TicketRef): Promise<WaitingHistory> {
    const where: Record<string, Id> = id ? { ticketId: String(id) } : { localTicketId: localId ?? 0 };
    const [rows, images, deletedEntries, deletedImages] = await Promise.all([
      this.rows.find(historyTable, where),
      this.rows.find(imageTable),
      this.markedIds(historyTable),
      this.markedIds(imageTable),
    ]);
    return {
      entries: rows.map((row) => ({
        ...asShownEntry(entryOf(row), this.user.record),
        localHistoryId: Number(row['id']),
      })),
      sent: new Set(rows.filter(({ wasSent }) => wasSent).map((row) => Number(row['id']))),
      images: images.map((row) => ({
        name: String(row['name']),
        localImageId: Number(row['localImageId']),
        localHistoryId: Number(row['localHistoryId']),
        ticketHistoryId: row['historyId'] as string | null,
      })),
      deletedEntries,
      deletedImages,
    };
  }

  /** The entry is hidden from now on, and deleted on the server by the sync. */
  deleteExistingHistoryOffline(historyId: Id): Promise<void> {
    return this.markDeleted(historyTable, historyId);
  }

  protected override historyColumns(entry: TicketHistory) {
    const ticketId = entry.ticketId ? String(entry.ticketId) : null;
    return { ticketId, localTicketId: entry.localTicketId || null, data: JSON.stringify(entry) };
  }
}
