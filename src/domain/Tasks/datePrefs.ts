/*
 * Gathers the signed-in user's date order and time zone from two services into one object. Nothing
 * is kept here, so each read asks both services again.
 */
import { inject, Injectable } from '@angular/core';
import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';

/** How the signed-in user reads the dates of tickets and inspections. */
export interface DatePrefs {
  datePref: DateOrder;
  timezonePref: string;
}

@Injectable({ providedIn: 'root' })
export class DatePrefsReader {
  private readonly users = inject(UsersService);
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly user = inject(SignedInUser);

  async read(): Promise<DatePrefs> {
    // Both are asked at once, and if either fails the whole read fails. The user's id is taken at
    // the time of the call.
    const [datePref, { phpTimeZone }] = await Promise.all([
      this.users.getTicketsDatePref(),
      this.calendar.getUserPrefs({ userAccess_id: this.user.userAccessId }),
    ]);
    return { datePref, timezonePref: phpTimeZone };
  }
}
