import { inject, Injectable, InjectionToken } from '@angular/core';
import { Resolvable, type Transition } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { sameText } from '@/common/Utils/sameText';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import { TicketOfflineDBService } from '@/domain/Tickets/ticketOfflineDBService';
import { TicketService } from '@/domain/Tickets/ticketService';

/** The ticket as it was read before its screen was entered. */
export const LOADED_TICKET = new InjectionToken<ShownTicket>('ticketData');

interface TicketParams {
  ticketId?: string | number | null;
  ticketData?: ShownTicket | null;
}

const notCached = "No internet connection!<br><br> Need to load while 'online' before using offline";

/** Finds a ticket wherever it is now: on the phone while it waits for a sync, else on the server or in the cache. */
@Injectable({ providedIn: 'root' })
export class TicketLoader {
  private readonly tickets = inject(TicketService);
  private readonly store = inject(TicketOfflineDBService);
  private readonly browser = inject(BrowserService);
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

  /** Null for a ticket that is gone; throws when it can't be read. */
  async find({ id, localId }: Pick<ShownTicket, 'id' | 'localId'>): Promise<ShownTicket | null> {
    const local = await this.findOnPhone({ id, localId });
    if (local) return local;
    const serverId = id ?? (localId && (await this.store.serverIdOf(localId)));
    return serverId ? this.tickets.getTicket(this.tickets.keyOf(serverId)) : null;
  }

  private async ticketFor(change: Transition): Promise<ShownTicket | null> {
    const { ticketId, ticketData } = change.params() as TicketParams;
    if (!ticketData) return this.find({ id: String(ticketId) }).catch(() => null);
    if (change.from().name === 'member.tickets.ticketCreate') return ticketData;
    // A record from the back history is as old as the first visit: it may have been changed or synced since.
    return this.find(ticketData).catch(() => ticketData);
  }

  private async findOnPhone({ id, localId }: Pick<ShownTicket, 'id' | 'localId'>) {
    // Without its database the app works as the web site does.
    const rows = this.browser.isMobileApp() ? await this.store.getLocalTickets().catch(() => []) : [];
    return rows.findLast((row) => row.localId === localId || (!!id && sameText(row.id, id)));
  }

  private giveUp(change: Transition): void {
    const isOffline = this.network.isOfflineApp();
    this.modals.openErrorModal(isOffline ? notCached : 'Error: Failed to load ticket');
    // After a reload or a page of the web site there is no screen that could stay.
    if (['', 'emptyState'].includes(change.from().name ?? '')) void this.history.goBack();
  }
}
