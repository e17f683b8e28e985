import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { BrowserService } from '@/common/Utils/browserService';
import { TicketOfflineDBService } from '@/domain/Tickets/offline/ticketOfflineDBService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { namedPlace, renamedTickets } from './editedCustomerList';

/** Keeps the building names of the tickets on the phone in step with a write. */
@Injectable({ providedIn: 'root' })
export class CustomerOfflineDBService {
  private readonly tickets = inject(TicketOfflineDBService);
  private readonly browser = inject(BrowserService);

  constructor() {
    // The cached list of tickets follows these writes by itself, once its service exists.
    inject(TicketService);
  }

  async updateTicketBuildings(change: Change): Promise<void> {
    const place = namedPlace(change);
    if (!place || !this.browser.isMobileApp()) return;
    const before = await this.tickets.getLocalTickets();
    const renamed = renamedTickets(before, place).filter((ticket) => !before.includes(ticket));
    await Promise.allSettled(
      renamed.map(({ localId, buildingName }) => this.tickets.updateTicket(localId, { buildingName })),
    );
  }
}
