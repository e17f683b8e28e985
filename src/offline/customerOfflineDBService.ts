/*
 * Carries an offline edit of a customer or building into two cached answers: the account's list of
 * places and, if the place's name changed, the user's tickets. The edit is applied to the list as
 * it was read, and the old row supplies the earlier name for that comparison. Each changed answer
 * goes back to RequestTable under the request that it answers.
 */
import { inject, Injectable } from '@angular/core';
import type { CustomerBuildingEntry } from '@/common/Customers/customer';
import { CustomerService } from '@/common/Customers/customerService';
import { toBody } from '@/common/Requests/requestBody';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { sameText } from '@/common/Utils/sameText';
import { api } from '@/wiring/settings';
import { userConst } from '@/wiring/storageKeys';
import { editedCustomerList, placeName, renamedTickets, type TicketPlace } from './editedCustomerList';
import { RequestTable } from './requestTable';

/**
 * A customer or building saved offline waits in the queue; until it is sent, this keeps the lists that other
 * screens read in step with it.
 */
@Injectable({ providedIn: 'root' })
export class CustomerOfflineDBService {
  private readonly customers = inject(CustomerService);
  private readonly table = inject(RequestTable);
  private readonly storage = inject(LocalStorageService);

  /** Takes the record as a row of the list, and gives the changed list. */
  async updateCache(edited: CustomerBuildingEntry): Promise<CustomerBuildingEntry[]> {
    const args = { user_id: this.storage.get(userConst)?.userid ?? '' };
    const rows = await this.customers.getCustomerBuildingsForUser(args);
    const changed = editedCustomerList(rows, edited);
    // The same `args` as in the read above, so that the changed list replaces the very answer it
    // was made from.
    await this.table.updateCache(changed, this.customers.getCustomerBuildingsForUser.call(args));
    // An empty buildingId counts as null: both mean the customer itself, not one of its buildings.
    const before = rows.find(
      (row) => sameText(row.id, edited.id) && sameText(row.buildingId || null, edited.buildingId || null),
    );
    if (before && placeName(before) !== placeName(edited)) await this.updateTicketBuildings(edited);
    return changed;
  }

  private async updateTicketBuildings(place: CustomerBuildingEntry): Promise<void> {
    const { userid: userId = '', userAccessId = '' } = this.storage.get(userConst) ?? {};
    const url = `${api}/Tickets/Ticket/getTicketsByUser`;
    const body = toBody({ userId, userAccessId }) ?? null;
    const stored = await this.table.getRequest(url, body);
    // Without a stored answer there is nothing to rename, and the tickets aren't fetched for it.
    if (!stored) return;
    const tickets = renamedTickets(JSON.parse(stored) as TicketPlace[], place);
    await this.table.updateCache(tickets, { method: 'POST', url, body: body ?? undefined });
  }
}
