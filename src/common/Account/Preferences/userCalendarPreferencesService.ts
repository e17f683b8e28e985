import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

@Injectable({ providedIn: 'root' })
export class UserCalendarPreferencesService extends Resource<{ id: string }> {
  constructor() {
    super('Calendar/User_CalendarPreferences', ['id']);
  }

  /** `phpTimeZone` is a name of the IANA database. */
  readonly getUserPrefs = this.read<{ userAccess_id: string }, { phpTimeZone: string }>('getUserPrefs');
  readonly getCountryByUserAccessId = this.read<{ userAccessId: string }, { name: string }[]>(
    'getCountryByUserAccessId',
  );
  readonly updateTimezonePreference = this.write<object>('updateTimezonePreference');
}
