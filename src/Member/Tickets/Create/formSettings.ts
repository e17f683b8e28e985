import { inject, Injectable } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { TicketCategoryService, type TicketCategory } from '@/domain/Tickets/ticketCategoryService';

/** What the form of a new ticket can't be shown without. */
export interface FormSettings {
  categories: TicketCategory[];
  defaultCategory: TicketCategory;
  datePref: DateOrder;
  timezonePref: string;
}

@Injectable({ providedIn: 'root' })
export class FormSettingsReader {
  private readonly categories = inject(TicketCategoryService);
  private readonly users = inject(UsersService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly user = inject(SignedInUser);

  /** The sync caches these reads, so the form opens offline too. */
  async read(): Promise<FormSettings> {
    const { userId, userAccessId } = this.user;
    const [categories, [misc], datePref, { phpTimeZone }] = await Promise.all([
      this.categories.getUserCategoryList({ userId }),
      this.categories.findMiscCategoryForUser({ user_id: userId }),
      this.users.getTicketsDatePref(),
      this.calendar.getUserPrefs({ userAccess_id: userAccessId }),
    ]);
    const defaultCategory = { id: misc.id, category: 'Misc.' };
    return { categories, defaultCategory, datePref, timezonePref: phpTimeZone };
  }
}
