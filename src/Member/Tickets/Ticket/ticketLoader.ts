import { inject, Injectable, InjectionToken } from '@angular/core';
import type { Transition } from '@uirouter/angular';
import { TaskEntry } from '@/domain/Tasks/taskEntry';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import type { ShownTicket } from '@/domain/Tickets/ticket';

/** The ticket as it was read before its screen was entered. */
export const LOADED_TICKET = new InjectionToken<ShownTicket>('ticketData');

interface TicketParams {
  ticketId?: string | number | null;
  ticketData?: ShownTicket | null;
}

/** Reads a ticket before its screen is entered, and not again when the user changes tabs. */
@Injectable({ providedIn: 'root' })
export class TicketLoader {
  private readonly store = inject(TicketStore);
  private readonly entry = inject(TaskEntry);

  /** Entry hook of the ticket screen. */
  enter(change: Transition): Promise<boolean> {
    return this.entry.enter(change, this.ticketFor(change), {
      state: 'member.tickets.ticket',
      token: LOADED_TICKET,
      failedText: 'Error: Failed to load ticket',
    });
  }

  private async ticketFor(change: Transition): Promise<ShownTicket | null> {
    const { ticketId, ticketData } = change.params() as TicketParams;
    if (!ticketData) return this.store.load({ id: String(ticketId) }).catch(() => null);
    if (change.from().name === 'member.tickets.ticketCreate') return ticketData;
    // A record from the back history is as old as the first visit: it may have been changed or synced since.
    return this.store.load(ticketData).catch(() => ticketData);
  }
}
