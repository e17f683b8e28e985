/*
 * Reads and writes calendar preferences, and keeps the time zone of the last read at hand.
 * getUserPrefs is wrapped for this: a successful read through it also sets lastTimeZone. The
 * log-out event clears the zone, so that it doesn't pass to the next user.
 */
import { inject, Injectable } from '@angular/core';
import { Resource, type ReadAction } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { AppEvents } from '@/common/Utils/appEvents';

interface UserPrefs {
  /** A name of the IANA database. */
  phpTimeZone: string;
}

@Injectable({ providedIn: 'root' })
export class UserCalendarPreferencesService extends Resource<{ id: string }> {
  /** The signed-in user's, as last read: for a calendar, which can't wait for it. */
  lastTimeZone?: string;

  constructor() {
    super('Calendar/User_CalendarPreferences', ['id']);
    inject(AppEvents).on('loggedOut', () => (this.lastTimeZone = undefined));
  }

  readonly getUserPrefs = this.remembering(this.read<{ userAccess_id: string }, UserPrefs>('getUserPrefs'));
  readonly getCountryByUserAccessId = this.read<{ userAccessId: string }, { name: string }[]>(
    'getCountryByUserAccessId',
  );
  readonly updateTimezonePreference = this.write<object>('updateTimezonePreference', anyRecord);

  private remembering<A>(read: ReadAction<A, UserPrefs>): ReadAction<A, UserPrefs> {
    const readAndKeep = async (...args: Parameters<typeof read>) => {
      // A failed read throws here and leaves the remembered zone as it was.
      const prefs = await read(...args);
      this.lastTimeZone = prefs.phpTimeZone;
      return prefs;
    };
    // Copies the action's own properties onto the wrapper, so that it can stand in for the
    // ReadAction it wraps.
    return Object.assign(readAndKeep, read);
  }
}
