import { inject, Injectable, signal } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { HistoryService } from '@/common/Navigation/historyService';

/**
 * What the screens of an area of bids share, as it was when the area was entered. Provided and started by the
 * area's own screen, so that it is read anew at each entry.
 */
@Injectable()
export class AreaContext {
  private readonly cameFrom = inject(HistoryService).getHistory().at(-1)?.name;

  readonly user = inject(SignedInUser).record;
  readonly userId = this.user.userid;
  /** Both are unset when the user came from nowhere. */
  readonly fromCustomer = this.cameFrom?.includes('customer');
  readonly fromProspect = this.cameFrom?.includes('prospect');
  /** Each is unset until the server has answered, and stays so when it doesn't. */
  readonly datePref = signal<DateOrder | undefined>(undefined);
  readonly timezonePref = signal<string | undefined>(undefined);

  constructor() {
    const calendar = inject(UserCalendarPreferencesService);
    void Promise.allSettled([
      inject(UsersService)
        .getTicketsDatePref()
        .then((order) => this.datePref.set(order)),
      calendar
        .getUserPrefs({ userAccess_id: this.user.userAccessId })
        .then(({ phpTimeZone }) => this.timezonePref.set(phpTimeZone)),
    ]);
  }
}
