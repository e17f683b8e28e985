import { inject, Injectable } from '@angular/core';
import { Changes } from '@/common/Requests/changes';
import { newRequestKey } from '@/common/Requests/requestKey';
import { dataOrThrow, type LiveResult } from '@/common/Requests/saveResult';
import type { LiveOptions } from '@/common/Requests/serverClient';
import { TranslationService } from '@/domain/Translation/translationService';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import type { ShownTicket } from '../ticket';
import type { TicketHistory } from '../ticketHistory';
import { TicketHistoryService } from '../ticketHistoryService';
import { TicketImageService } from '../ticketImageService';
import { TicketService } from '../ticketService';

type Created<T> = T & { id: string };

/** How a ticket and its entries go to the server, from a screen or from the sync. All of it is live-only. */
@Injectable({ providedIn: 'root' })
export class TicketWrites {
  private readonly tickets = inject(TicketService);
  private readonly entries = inject(TicketHistoryService);
  private readonly images = inject(TicketImageService);
  private readonly translations = inject(TranslationService);
  private readonly lists = inject(CachedLists);
  private readonly changes = inject(Changes);

  /** Under the same key the server hands out the same number. Throws when it fails. */
  async takeNumber({ userId }: ShownTicket, options: LiveOptions): Promise<string> {
    const ticketNumber = dataOrThrow(
      await this.tickets.getNewTicketNumber({ userId }, options),
    )?.ticketNumber;
    if (!ticketNumber) throw new Error('The server handed out no ticket number');
    return ticketNumber;
  }

  async create(ticket: ShownTicket, options: LiveOptions): Promise<LiveResult<Created<ShownTicket>>> {
    const sent = await this.translated(ticket);
    const result = await this.tickets.liveOnly.create(sent, options);
    if (result.outcome === 'failed') return result;
    const { id, ticketNumber = sent.ticketNumber } = result.data;
    const created = { ...sent, id: String(id), ticketNumber, localId: undefined };
    await this.cache(created).catch(() => undefined);
    return { outcome: 'saved', data: created };
  }

  async save(id: string, changes: Partial<ShownTicket>, options: LiveOptions): Promise<LiveResult> {
    // The phone also follows names that don't travel.
    if (!Object.keys(this.tickets.createFrom(changes)).length) return { outcome: 'saved', data: undefined };
    const sent = await this.translated<Partial<ShownTicket>>({ ...changes, id });
    // A ticket made offline may not know yet which number it got.
    return this.tickets.liveOnly.save(id, { ...sent, ticketNumber: sent.ticketNumber || undefined }, options);
  }

  async createEntry(entry: TicketHistory, options: LiveOptions): Promise<LiveResult<Created<TicketHistory>>> {
    const sent = { ...entry };
    if (sent.comment) await this.translations.addTranslations(sent, { comment: null });
    const result = await this.entries.liveOnly.create(sent, options);
    return result.outcome === 'failed'
      ? result
      : { ...result, data: { ...sent, id: String(result.data.id) } };
  }

  /** A translation that it has stays: with the translation service down, a new one would claim to be English. */
  private async translated<T extends Partial<ShownTicket>>(ticket: T): Promise<T> {
    const copy = { ...ticket };
    if ('description' in copy && !copy.descriptionLang) {
      await this.translations.addTranslations<Partial<ShownTicket>>(copy, { description: null });
    }
    return copy;
  }

  /** So that it is listed and opens offline, even if the signal goes before anything has read it. */
  private async cache(ticket: Created<ShownTicket>): Promise<void> {
    const { id: ticketId, buildingName, category } = ticket;
    await this.lists.seed(this.tickets.getTicket, this.tickets.keyOf(ticketId), ticket);
    await this.lists.seed(this.entries.getTicketHistory, { ticketId }, []);
    await this.lists.seed(this.images.getImagesForTicket, { ticketId }, []);
    // The list has the row from the create itself, but not the names, which don't travel.
    await this.changes.report({
      kind: 'save',
      table: `${api}/Tickets/Ticket`,
      target: ticketId,
      fields: { buildingName, category },
      key: newRequestKey(),
      saved: { data: null },
    });
  }
}
