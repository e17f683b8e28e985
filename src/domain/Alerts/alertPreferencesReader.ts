/*
 * Collects the user's time zone, the start of the work day and the date order from three services
 * into one object. Nothing is kept here between calls, so each `read` asks the services again.
 */
import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { UsersService } from '@/common/Account/usersService';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import type { AlertPreferences } from './alertDisplay';

/** Reads what `displayAlert` needs to know of the signed-in user. */
@Injectable({ providedIn: 'root' })
export class AlertPreferencesReader {
  private readonly calendar = inject(UserCalendarPreferencesService);
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly users = inject(UsersService);
  private readonly user = inject(SignedInUser);

  async read(): Promise<AlertPreferences> {
    const { userid: userId, userAccessId } = this.user.record;
    // The three run side by side, and one failure rejects the whole read. The results are taken by
    // position, so their order must match the names on the left.
    const [{ phpTimeZone: timeZone }, workday, datePref] = await Promise.all([
      this.calendar.getUserPrefs({ userAccess_id: userAccessId }),
      this.timePrefs.getWorkday({ userId, userAccessId }),
      this.users.getInspectionsDatePref(),
    ]);
    return { timeZone, datePref, workday };
  }
}
