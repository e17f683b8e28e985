import { inject, Injectable, InjectionToken } from '@angular/core';
import { Resolvable, type Transition } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { NetworkService } from '@/common/Utils/networkService';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';

/** The ticket as it was read before its screen was entered. */
export const LOADED_TICKET = new InjectionToken<ShownTicket>('ticketData');

interface TicketParams {
  ticketId?: string | number | null;
  ticketData?: ShownTicket | null;
}

const notCached = "No internet connection!<br><br> Need to load while 'online' before using offline";

/** Reads a ticket before its screen is entered, and not again when the user changes tabs. */
@Injectable({ providedIn: 'root' })
export class TicketLoader {
  private readonly store = inject(TicketStore);
  private readonly network = inject(NetworkService);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly user = inject(SignedInUser);

  /** Entry hook of the ticket screen. Without the ticket it says why, and the previous screen stays. */
  async enter(change: Transition): Promise<boolean> {
    const ticket = await this.ticketFor(change);
    if (ticket) change.addResolvable(Resolvable.fromData(LOADED_TICKET, ticket), 'member.tickets.ticket');
    else if (change.isActive() && this.user.find()) this.giveUp(change);
    return !!ticket;
  }

  private async ticketFor(change: Transition): Promise<ShownTicket | null> {
    const { ticketId, ticketData } = change.params() as TicketParams;
    if (!ticketData) return this.store.load({ id: String(ticketId) }).catch(() => null);
    if (change.from().name === 'member.tickets.ticketCreate') return ticketData;
    // A record from the back history is as old as the first visit: it may have been changed or synced since.
    return this.store.load(ticketData).catch(() => ticketData);
  }

  private giveUp(change: Transition): void {
    const isOffline = this.network.isOfflineApp();
    this.modals.openErrorModal(isOffline ? notCached : 'Error: Failed to load ticket');
    // After a reload or a page of the web site there is no screen that could stay.
    if (['', 'emptyState'].includes(change.from().name ?? '')) void this.history.goBack();
  }
}
