import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { toBody } from '@/common/Requests/requestBody';
import type { ReadAction } from '@/common/Requests/resource';
import { CachedLists } from '@/offline/cachedLists';
import { RequestTable } from '@/offline/requestTable';
import { api } from '@/wiring/settings';
import type { CustomerBuildingEntry } from './customer';
import { renamedRow, renamedTickets, type TicketPlace } from './editedCustomerList';

/** Keeps the phone's cached customer list, and the building names in its cached tickets, in step with a write. */
@Injectable({ providedIn: 'root' })
export class CustomerOfflineDBService {
  private readonly cached = inject(CachedLists);
  private readonly table = inject(RequestTable);
  private readonly user = inject(SignedInUser);

  /** For `CustomerService` alone. A list that was never cached stays missing. */
  async updateCache(
    list: ReadAction<{ user_id: string }, CustomerBuildingEntry[]>,
    change: (rows: CustomerBuildingEntry[]) => CustomerBuildingEntry[],
  ): Promise<void> {
    let renamed: CustomerBuildingEntry | undefined;
    await this.cached.patch(list, { user_id: this.user.userId }, (rows) => {
      const changed = change(rows);
      renamed = renamedRow(rows, changed);
      return changed;
    });
    if (renamed) await this.updateTicketBuildings(renamed);
  }

  private async updateTicketBuildings(place: CustomerBuildingEntry): Promise<void> {
    const { userId, userAccessId } = this.user;
    const url = `${api}/Tickets/Ticket/getTicketsByUser`;
    const body = toBody({ userId, userAccessId });
    const stored = await this.table.getRequest(url, body ?? null);
    if (!stored) return;
    const tickets = renamedTickets(JSON.parse(stored) as TicketPlace[], place);
    await this.table.updateCache(tickets, { method: 'POST', url, body });
  }
}
