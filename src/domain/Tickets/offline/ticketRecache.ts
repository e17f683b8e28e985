/*
 * Repeats server reads so that their answers are on the phone when the signal goes. Ids of changed
 * tickets are collected through `storeUpdatedTicket`, and `recacheTickets` later reads each with
 * its customer, building, history and photos. `cacheQueries` doesn't depend on those ids: it reads
 * the lists and settings of the signed-in user.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { PhotoUpload } from '@/domain/Sync/photoUpload';
import { TouchedRecords } from '@/domain/Sync/touchedRecords';
import { TicketCategoryService } from '../ticketCategoryService';
import { TicketHistoryService } from '../ticketHistoryService';
import { TicketImageService } from '../ticketImageService';
import { TicketService } from '../ticketService';

/** Reads what the ticket screens need offline; the answers are kept by themselves. */
@Injectable({ providedIn: 'root' })
export class TicketRecache {
  private readonly tickets = inject(TicketService);
  private readonly entries = inject(TicketHistoryService);
  private readonly images = inject(TicketImageService);
  private readonly categories = inject(TicketCategoryService);
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly users = inject(UsersService);
  private readonly photos = inject(PhotoUpload);
  private readonly user = inject(SignedInUser);
  private readonly updatedTickets = new TouchedRecords();

  storeUpdatedTicket(id: string): void {
    this.updatedTickets.add(id);
  }

  /** Fails when a read does; what is left waits for the next sync. */
  recacheTickets(): Promise<void> {
    // New for each call, so a later sync reads customers and buildings afresh.
    const places = new Set<string>();
    return this.updatedTickets.readAgain((id) =>
      Promise.all([this.readTicket(id, places), this.readHistory(id)]),
    );
  }

  async cacheQueries(): Promise<void> {
    const { userId } = this.user;
    // The reads run side by side and their results are dropped. One failure rejects the whole, but
    // doesn't stop the reads already begun.
    await Promise.all([
      this.categories.getUserCategoryList({ userId }),
      this.categories.findMiscCategoryForUser({ user_id: userId }),
      this.users.getTicketsDatePref(),
      this.tickets.getTicketsByUser(this.tickets.asker()),
    ]);
  }

  /** With its customer, and its building if it has one: its screen shows both. Each of `places` is read once. */
  private async readTicket(id: string, places: Set<string>): Promise<void> {
    const ticket = await this.tickets.getTicket(this.tickets.keyOf(id));
    // A ticket that the server doesn't give is no failure; there is just no place to read for it.
    if (!ticket) return;
    const { customerId, customerBuildingId } = ticket;
    // Customer 12 without a building gives `12 null`. The same customer with a building is another
    // place.
    const place = `${customerId} ${customerBuildingId}`;
    if (places.has(place)) return;
    await Promise.all([
      this.customers.get(customerId),
      customerBuildingId && this.buildings.get(customerBuildingId),
    ]);
    // Added after both reads, so a place whose read failed doesn't pass for one that was read.
    places.add(place);
  }

  private async readHistory(ticketId: string): Promise<void> {
    // The entries are read only for the answer to be kept, whereas the images are needed to fetch
    // the pictures themselves.
    const [, images] = await Promise.all([
      this.entries.getTicketHistory({ ticketId }),
      this.images.getImagesForTicket({ ticketId }),
    ]);
    await this.photos.keepOnDevice(ticketId, images, 'Tickets');
  }
}
