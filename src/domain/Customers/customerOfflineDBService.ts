import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Change } from '@/common/Requests/changes';
import { toBody } from '@/common/Requests/requestBody';
import { BrowserService } from '@/common/Utils/browserService';
import { CachedLists } from '@/offline/cachedLists';
import { api } from '@/wiring/settings';
import { namedPlace, renamedTickets, type TicketPlace } from './editedCustomerList';

/** Keeps the building names in the phone's cached tickets in step with a write. */
@Injectable({ providedIn: 'root' })
export class CustomerOfflineDBService {
  private readonly cached = inject(CachedLists);
  private readonly user = inject(SignedInUser);
  private readonly browser = inject(BrowserService);

  async updateTicketBuildings(change: Change): Promise<void> {
    const place = namedPlace(change);
    if (!place || !this.browser.isMobileApp()) return;
    const { userId, userAccessId } = this.user;
    const url = `${api}/Tickets/Ticket/getTicketsByUser`;
    await this.cached.patchAnswer<TicketPlace[]>(
      { method: 'POST', url, body: toBody({ userId, userAccessId }) },
      userAccessId,
      (tickets) => renamedTickets(tickets, place),
    );
  }
}
