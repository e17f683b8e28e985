import { inject, Injectable, type DestroyRef } from '@angular/core';
import { newRequestKey } from '@/common/Requests/requestKey';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { CreateOrKeep } from '@/domain/Sync/createOrKeep';
import { preparationKey } from '@/offline/rowUpload';
import type { ShownTicket, TicketListRow } from '../ticket';
import type { EntryContent } from '../ticketHistory';
import { TicketService } from '../ticketService';
import { TicketOfflineDBService, type TicketRef } from './ticketOfflineDBService';
import { TicketWrites } from './ticketWrites';

/**
 * Reads and writes a ticket wherever it lives, on the phone or on the server, so that no screen has to choose.
 * A `localId` stays good after the sync has uploaded its row.
 */
@Injectable({ providedIn: 'root' })
export class TicketStore {
  private readonly tickets = inject(TicketService);
  private readonly writes = inject(TicketWrites);
  private readonly offline = inject(TicketOfflineDBService);
  private readonly creation = inject(CreateOrKeep);
  private readonly network = inject(NetworkService);
  private readonly browser = inject(BrowserService);
  private readonly events = inject(AppEvents);

  /** Its ids as they are now: `localId` only while a row waits, `id` once the server has it. */
  async locate(ticket: TicketRef): Promise<{ id?: string; localId?: number }> {
    const { id, local } = await this.find(ticket);
    return { id, localId: local?.localId };
  }

  /** The row that waits on the phone, else the server's ticket. Null when it is gone; throws when the read fails. */
  async load(ticket: TicketRef): Promise<ShownTicket | null> {
    const { id, local } = await this.find(ticket);
    return local ?? (id ? this.tickets.getTicket(this.tickets.keyOf(id)) : null);
  }

  /** For the lists without a signal: the cached tickets, then those on the phone, each once. */
  async listOffline(): Promise<TicketListRow[]> {
    const [stored, local] = await Promise.all([
      this.tickets.getTicketsByUser(this.tickets.asker()),
      this.offline.getLocalTickets(),
    ]);
    const changed = new Set(local.map(({ id }) => id));
    const replaced = new Map(stored.filter(({ id }) => changed.has(id)).map((row) => [row.id, row]));
    // A ticket as its screen reads it lacks some fields of a list row.
    const own = local.map((ticket) => ({ ...replaced.get(ticket.id), ...ticket }));
    return [...stored.filter(({ id }) => !changed.has(id)), ...own];
  }

  /**
   * Gives the ticket with its `id` and number, or with its `localId`. Safe to repeat after a failure. Only on the phone
   * these entries are stored with it, in one step.
   */
  create(ticket: ShownTicket, entries: EntryContent[] = []): Promise<LiveResult<ShownTicket>> {
    const { dateCreated: _, ...content } = this.tickets.createFrom(ticket);
    return resultOf(() =>
      this.creation.run<ShownTicket>({
        table: 'Tickets/Ticket',
        content,
        send: async (key) => {
          const ticketNumber = await this.writes.takeNumber(ticket, { key: preparationKey(key) });
          return dataOrThrow(await this.writes.create({ ...ticket, ticketNumber }, { key }));
        },
        keep: async (key) => ({ ...ticket, localId: await this.offline.createTicket(ticket, entries, key) }),
      }),
    );
  }

  /** Saves these changes, and gives the ticket with its ids as they are afterwards. */
  save(ticket: ShownTicket, changes: Partial<ShownTicket>): Promise<LiveResult<ShownTicket>> {
    // The date picked at its creation would hide a new schedule.
    const edit = { ...('scheduledDate' in changes && { selectedScheduledDate: null }), ...changes };
    return resultOf(async () => {
      const { id, local } = await this.find(ticket);
      if (local) {
        try {
          await this.offline.updateTicket(local.localId, edit);
          return { ...local, ...edit, localId: local.localId };
        } catch (error) {
          if ((await this.find(ticket)).local) throw error;
        }
      }
      // Its upload may have ended just now.
      const serverId = id ?? (await this.find(ticket)).id;
      if (!serverId) throw new Error('The ticket is neither on the phone nor on the server');
      return this.saveStored({ ...ticket, id: serverId, localId: undefined }, edit);
    });
  }

  /** Calls `then` with the server's id when a sync has uploaded the row of the ticket on show. */
  whenUploaded(ticket: () => TicketRef | undefined, then: (id: string) => void, until: DestroyRef): void {
    const check = async () => {
      const shown = ticket();
      if (!shown?.localId) return;
      const { id, localId } = await this.locate(shown);
      if (id && !localId && !until.destroyed) then(id);
    };
    for (const event of ['syncComplete', 'quietSyncComplete'] as const) {
      this.events.on(event, () => void check().catch(() => undefined), until);
    }
  }

  private async saveStored(
    stored: ShownTicket & { id: string },
    edit: Partial<ShownTicket>,
  ): Promise<ShownTicket> {
    const [ticket, key] = [{ ...stored, ...edit }, newRequestKey()];
    if (!this.network.isOfflineApp()) {
      const result = await this.writes.save(stored.id, edit, { key });
      if (result.outcome === 'saved') return ticket;
      if (!this.network.isOfflineApp()) throw result.failure;
    }
    return { ...ticket, localId: await this.offline.saveTicket(stored, edit, key) };
  }

  /** Without its database the app works as the web site does. */
  private async find(ticket: TicketRef): ReturnType<TicketOfflineDBService['findTicket']> {
    const onServer = { id: ticket.id ? String(ticket.id) : undefined };
    if (!this.browser.isMobileApp()) return onServer;
    const found = this.offline.findTicket(ticket);
    return ticket.localId ? found : found.catch(() => onServer);
  }
}
