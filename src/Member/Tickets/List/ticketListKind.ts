/*
 * Adapts tickets to the general task lists, which know nothing of tickets themselves. The lists
 * read the titles, keys and rights from its fields and call its methods for pages, groups, headers
 * and offline rows. Most calls go on to the ticket service, while offline rows come from the store
 * on the device. Opening and creating lead to other screens through the history.
 */
import { inject, Injectable } from '@angular/core';
import { hasFullTicketAccess, hasTicketAccess } from '@/common/Account/rights';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { HistoryService } from '@/common/Navigation/historyService';
import type {
  GroupQuery,
  KindMenu,
  ListOwner,
  PageQuery,
  TaskListKind,
} from '@/domain/Tasks/lists/taskListKind';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import type { TicketListRow } from '@/domain/Tickets/ticket';
import { TicketCategoryService } from '@/domain/Tickets/ticketCategoryService';
import { TicketService } from '@/domain/Tickets/ticketService';

/** Tickets, as the paged and the grouped list need to know them. */
@Injectable()
export class TicketListKind implements TaskListKind<TicketListRow> {
  private readonly tickets = inject(TicketService);
  private readonly store = inject(TicketStore);
  private readonly categories = inject(TicketCategoryService);
  private readonly users = inject(UsersService);
  private readonly history = inject(HistoryService);
  /**
   * Has to stand before the rights below, as fields are set in order and those read it.
   */
  private readonly user = inject(SignedInUser).record;

  readonly listType = 'ticket';
  readonly title = 'Tickets';
  readonly selectedTab = 'tickets';
  readonly searchKeys = ['ticketNumber', 'name', 'buildingName'] as const;
  readonly hasAccess = hasTicketAccess(this.user);
  readonly showsCreate = hasFullTicketAccess(this.user);

  /**
   * Describes the filter by category. The value of a choice is the category's id, which comes back
   * to getPage as categoryId.
   */
  readonly menu: KindMenu<TicketListRow> = {
    label: 'Category',
    displayKey: 'categoryDisplay',
    param: 'category',
    field: 'categoryId',
    // Fetched when the list asks for the choices, not when this object is made.
    choices: async () => {
      const categories = await this.categories.getUserCategoryList({ userId: this.user.userid });
      return categories.map(({ id, category }) => ({ label: category, value: id }));
    },
  };

  /**
   * Maps a ticket's own field names to the neutral ones of a list row.
   */
  textsOf({ ticketNumber, buildingName, category }: TicketListRow) {
    return { number: ticketNumber, building: buildingName, detail: category };
  }

  getDatePref() {
    return this.users.getTicketsDatePref();
  }

  getPage(query: PageQuery, categoryId: string | undefined) {
    // The service takes a list of categories, the menu gives one at most: "31" becomes ["31"], and
    // no choice or an empty one becomes null.
    return this.tickets.getTicketsByUserByRowNum({
      ...query,
      categoryFilter: categoryId ? [categoryId] : null,
    });
  }

  getGroup(query: GroupQuery) {
    return this.tickets.getTicketsForGroup(query);
  }

  getAll(owner: ListOwner) {
    return this.tickets.getTicketsByUser(owner);
  }

  getHeaders(owner: ListOwner) {
    return this.tickets.getHeadersForStatus(owner);
  }

  getOffline() {
    return this.store.listOffline();
  }

  open(row: TicketListRow) {
    // A row with a localId is handed over whole, since it may have no id to load it by. Any other
    // goes by its id alone.
    const params = row.localId ? { ticketData: row } : { ticketId: row.id };
    return this.history.go('member.tickets.ticket.ticketInfo', params);
  }

  create() {
    return this.history.go('member.tickets.ticketCreate');
  }
}
