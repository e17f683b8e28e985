/*
 * Binds the server's ticket categories to typed reads, each declared as a field that callers
 * invoke with its parameters. The row type serves both as the answer of the list reads and as the
 * record that the base class handles.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface TicketCategory {
  id: string;
  userid?: string;
  /** Its name. */
  category: string;
  editable?: string | null;
  printOrder?: string | null;
  defaultId?: string | null;
}

/** The account's categories, which the app only reads. Every account has "Misc." and "Inspection". */
@Injectable({ providedIn: 'root' })
export class TicketCategoryService extends Resource<TicketCategory> {
  constructor() {
    super('Tickets/TicketCategory', ['id', 'userid', 'category', 'editable', 'printOrder', 'defaultId']);
  }

  readonly getUserCategoryList = this.read<{ userId: string }, TicketCategory[]>('getUserCategoryList');
  /**
   * Its parameter is spelled `user_id`, unlike the `userId` of its neighbours, and it answers a
   * list even though one category is sought.
   */
  readonly findMiscCategoryForUser = this.read<{ user_id: string }, TicketCategory[]>(
    'findMiscCategoryForUser',
  );
  readonly getCategoryIdByName = this.read<{ name: string; userId: string }, string | null>(
    'getCategoryIdByName',
  );
  readonly getCategoriesForUser = this.read<{ userId: string }, TicketCategory[]>('getCategoriesForUser');
  /**
   * The same function under a second name. Fields are set in order, so it must stay below the one
   * it copies.
   */
  readonly getForUser = this.getCategoriesForUser;
}
