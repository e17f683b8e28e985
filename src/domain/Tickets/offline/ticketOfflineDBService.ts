import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { OfflineEntityStore } from '@/domain/Sync/offlineEntityStore';
import type { WaitingHistory } from '@/domain/Tasks/timeLine/timeLine';
import { displayDateOf } from '../displayDateOf';
import type { ShownTicket, TicketListRow } from '../ticket';
import {
  asShownEntry,
  newHistoryEntry,
  type EntryContent,
  type ShownTicketHistory,
  type TicketHistory,
} from '../ticketHistory';
import { entryOf, historyTable, imageTable, ticketOf, ticketTable } from './ticketTables';

/** A ticket by either of its ids. */
export interface TicketRef {
  id?: Id | null;
  localId?: number | null;
}

/** The rows of tickets, their history and their photos on the phone. Screens go through `TicketStore`. */
@Injectable({ providedIn: 'root' })
export class TicketOfflineDBService extends OfflineEntityStore<TicketHistory> {
  private readonly user = inject(SignedInUser);
  private readonly calendar = inject(UserCalendarPreferencesService);

  constructor() {
    super({ images: { Tickets: imageTable }, history: historyTable });
  }

  /**
   * A new ticket with its first entries: all are stored or none. Gives the new local id. `requestKey` is that of a
   * create that lost its connection.
   */
  async createTicket(ticket: ShownTicket, entries: EntryContent[], requestKey?: string): Promise<number> {
    const rows = entries.map((content, at) => ({
      ...this.historyColumns(newHistoryEntry({}, this.user.record, content)),
      requestKey: requestKey && `${requestKey}.entry${at}`,
      wasSent: 0,
    }));
    const row = { requestKey, data: JSON.stringify(ticket) };
    return (await this.rows.insertWithChildren(ticketTable, row, rows)).id;
  }

  /** The server's ticket with changes. `key` is that of a save which lost its connection. Gives the new local id. */
  saveTicket(ticket: ShownTicket, changes: Partial<ShownTicket>, key?: string): Promise<number> {
    const row = { serverId: ticket.id, data: JSON.stringify(ticket) };
    return this.rows.insertChanged(ticketTable, row, changes, key);
  }

  /** Fails when the row has left the phone. */
  updateTicket(localId: number, changes: Partial<ShownTicket>): Promise<void> {
    return this.rows.update(ticketTable, localId, changes);
  }

  /** In the order made. */
  async getLocalTickets(): Promise<(TicketListRow & { localId: number })[]> {
    const tickets = (await this.rows.find(ticketTable)).map(ticketOf);
    return tickets.map((ticket) => ({
      ...ticket,
      displayDate: displayDateOf(ticket, this.calendar.lastTimeZone),
    }));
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
  getHistory({ id, localId }: TicketRef): Promise<WaitingHistory<ShownTicketHistory>> {
    const where: Record<string, Id> = id ? { ticketId: String(id) } : { localTicketId: localId ?? 0 };
    return this.waitingHistory('Tickets', where, (row) => asShownEntry(entryOf(row), this.user.record));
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
