import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { toBody } from '@/common/Requests/requestBody';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import { RequestTable } from '@/offline/requestTable';
import { api } from '@/wiring/settings';
import type { CustomerBuildingEntry } from './customer';
import { CustomerService } from './customerService';
import {
  editedCustomerList,
  renamedRow,
  renamedTickets,
  type EditedPlace,
  type TicketPlace,
} from './editedCustomerList';

/**
 * A customer or building saved offline waits in the queue; until it is sent, this keeps the lists that other
 * screens read in step with it.
 */
@Injectable({ providedIn: 'root' })
export class CustomerOfflineDBService {
  private readonly list = inject(CustomerService).getCustomerBuildingsForUser;
  private readonly cached = inject(CachedLists);
  private readonly table = inject(RequestTable);
  private readonly user = inject(SignedInUser);

  /** Gives the changed list. Fails when the list was never cached. */
  async updateCache(edited: EditedPlace): Promise<CustomerBuildingEntry[]> {
    let before: CustomerBuildingEntry[] | undefined;
    let changed: CustomerBuildingEntry[] = [];
    // The cached list even with a signal: the server's knows nothing of the edits that still wait.
    await this.cached.patch(this.list, this.account(), (rows) => {
      before = rows;
      changed = editedCustomerList(rows, edited);
      return changed;
    });
    if (!before) throw new Error('The list of customers was never cached');
    const renamed = renamedRow(before, changed);
    // The database logs its failures, and the edit holds without the tickets.
    if (renamed) await this.updateTicketBuildings(renamed).catch(() => undefined);
    return changed;
  }

  /** For an edit that the server has taken: the cached list shows it without being fetched again. */
  async patchCache(edited: EditedPlace): Promise<void> {
    return this.cached.patch(this.list, this.account(), (rows) => editedCustomerList(rows, edited));
  }

  /** Takes a customer whose deletion waits in the queue out of the list, with its buildings. */
  async removeCustomer(id: string): Promise<void> {
    return this.cached.patch(this.list, this.account(), (rows) =>
      rows.filter((row) => !sameText(row.id, id)),
    );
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

  private account(): { user_id: string } {
    return { user_id: this.user.userId };
  }
}
