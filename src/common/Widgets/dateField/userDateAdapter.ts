import { inject, Injectable } from '@angular/core';
import { NativeDateAdapter } from '@angular/material/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { clockIn, formatDate } from '@/common/Time/dateLibrary';
import { asShown, dayShowing } from '@/common/Time/wallClock';
import { readDate } from './readDate';

/** Lets Material's calendar write and read dates in a user's own pattern. Weeks start on Sunday everywhere. */
@Injectable()
export class UserDateAdapter extends NativeDateAdapter {
  private readonly prefs = inject(UserCalendarPreferencesService);

  /** In the user's time zone, whatever the phone is set to. */
  override today(): Date {
    return dayShowing(clockIn(new Date(), this.prefs.lastTimeZone));
  }

  override getFirstDayOfWeek(): number {
    return 0;
  }

  override format(date: Date, format: object | string): string {
    return typeof format === 'string' ? formatDate(asShown(date), format) : super.format(date, format);
  }

  override parse(text: unknown, pattern?: unknown): Date | null {
    if (!text) return null;
    return readDate(String(text).trim(), String(pattern)) ?? this.invalid();
  }
}
