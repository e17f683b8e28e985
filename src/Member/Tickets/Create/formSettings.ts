import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DatePrefsReader, type DatePrefs } from '@/domain/Tasks/datePrefs';
import { TicketCategoryService, type TicketCategory } from '@/domain/Tickets/ticketCategoryService';

/** What the form of a new ticket can't be shown without. */
export interface FormSettings extends DatePrefs {
  categories: TicketCategory[];
  defaultCategory: TicketCategory;
}

@Injectable({ providedIn: 'root' })
export class FormSettingsReader {
  private readonly categories = inject(TicketCategoryService);
  private readonly datePrefs = inject(DatePrefsReader);
  private readonly user = inject(SignedInUser);

  /** The sync caches these reads, so the form opens offline too. */
  async read(): Promise<FormSettings> {
    const { userId } = this.user;
    const [categories, [misc], datePrefs] = await Promise.all([
      this.categories.getUserCategoryList({ userId }),
      this.categories.findMiscCategoryForUser({ user_id: userId }),
      this.datePrefs.read(),
    ]);
    const defaultCategory = { id: misc.id, category: 'Misc.' };
    return { categories, defaultCategory, ...datePrefs };
  }
}
