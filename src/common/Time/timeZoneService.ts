import { inject, Injectable } from '@angular/core';
import { UserCalendarPreferencesService } from '@/common/Account/Preferences/userCalendarPreferencesService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { TimeZoneRow } from '@/common/Filters/countryTimezones';
import { SitePages } from '@/common/Requests/sitePages';
import { clockIn, momentOf, readMoment, type ZoneName } from './dateLibrary';
import { readSignUpList } from './readSignUpList';
import {
  dateShowing,
  dateText,
  dateTimeText,
  readTime,
  shownClock,
  timeText,
  type ClockTime,
  type WallClock,
  type WallClockDate,
} from './wallClock';
import { isBeforeWorkday } from './workday';

/** A moment in UTC, as scheduled records keep it. */
export interface UtcDateAndTime {
  /** "YYYY/MM/DD 00:00:00" */
  date: string;
  /** "HH:mm:ss" */
  time: string;
}

type Maybe<T> = T | null | undefined;
/** The result type of a conversion: a missing date stays missing. */
type Changed<D, To> = D extends Date ? To : D;
const utc = 'UTC';

/**
 * Between the server's UTC, the time zone of the user and the device's own clock. Screens show and pick dates in
 * the user's zone, whatever the phone is set to.
 */
@Injectable({ providedIn: 'root' })
export class TimeZoneService {
  private readonly calendarPrefs = inject(UserCalendarPreferencesService);
  private readonly user = inject(SignedInUser);
  private readonly pages = inject(SitePages);

  /** Shows the present date and time in UTC. */
  getTodayUTC(): WallClockDate {
    return this.getTodayTZ(utc);
  }

  /** Shows the present date and time in the zone. */
  getTodayTZ(zone: ZoneName): WallClockDate {
    return dateShowing(wholeSeconds(clockIn(new Date(), zone)));
  }

  /** Today for someone at work: before the work day starts it is still the day before, at midnight. */
  getTodayTZWorkday(zone: ZoneName, workdayBegin: Maybe<string>): WallClockDate {
    const now = wholeSeconds(clockIn(new Date(), zone));
    if (!isBeforeWorkday(now, workdayBegin)) return dateShowing(now);
    return dateShowing({ ...now, day: now.day - 1, hour: 0, minute: 0, second: 0 });
  }

  /** The same without midnight: early in the morning it is this time yesterday. */
  getTodayTZWorkdayMoment(zone: ZoneName, workdayBegin: Maybe<string>): WallClockDate {
    const now = wholeSeconds(clockIn(new Date(), zone));
    return dateShowing(isBeforeWorkday(now, workdayBegin) ? { ...now, day: now.day - 1 } : now);
  }

  /** "14:05:00" from 14:05:00 to 14:05:59 UTC. */
  getCurrentTimeUTC(): string {
    return timeText(this.getClockTime(new Date(), utc));
  }

  /** The parts of "07:30:00" as they are written. */
  extractHrsMinSecFromTime(time: string): { hours: string; minutes: string; seconds: string } {
    const [hours, minutes, seconds] = time.split(':');
    return { hours, minutes, seconds };
  }

  /** Shows a moment of the server in the zone, or in UTC without one. */
  convertIsoDatetoJSDate(moment: string | Date, zone?: string | null): WallClockDate {
    return dateShowing(wholeSeconds(clockIn(toMoment(moment), zone || utc)));
  }

  /** The same for a screen that edits the time. */
  getClockTime(moment: string | Date, zone: ZoneName): ClockTime {
    const { hour, minute } = clockIn(toMoment(moment), zone);
    return { hour, minute };
  }

  /** Converts a UTC time of today to the zone; without a zone it stays UTC. */
  changeTimeToDate(time: string, zone?: string | null): WallClockDate {
    const today = wholeSeconds(clockIn(new Date(), utc));
    return this.convertIsoDatetoJSDate(momentOf({ ...today, ...readTime(time) }, utc), zone);
  }

  /** What a clock in UTC shows when one in the zone shows this date and time. */
  convertDateToTime(date: WallClockDate, zone: ZoneName): string {
    return timeText(clockIn(momentOf(shownClock(date), zone), utc));
  }

  /** A date and a clock time in the zone, as the server keeps them; with `full` in one text. */
  convertDateAndTime(date: WallClockDate, time: string, zone: ZoneName): UtcDateAndTime;
  convertDateAndTime(date: WallClockDate, time: string, zone: ZoneName, full: true): string;
  convertDateAndTime(
    date: WallClockDate,
    time: string,
    zone: ZoneName,
    full?: true,
  ): UtcDateAndTime | string {
    const moment = momentOf({ ...shownClock(date), ...readTime(time), millisecond: 0 }, zone);
    const clock = clockIn(moment, utc);
    return full ? dateTimeText(clock) : { date: dateText(clock), time: timeText(clock) };
  }

  /** Changes the date itself to midnight UTC of the day it shows, which is how the server keeps a calendar date. */
  zeroOutDate<D extends Maybe<WallClockDate>>(date: D): Changed<D, Date> {
    date?.setTime(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
    return date as Changed<D, Date>;
  }

  /** The day of an ISO text at midnight; without the zone letter when `noTZ`. */
  zeroOutISO(iso: string, noTZ?: boolean): string {
    return `${iso.split('T')[0]}T00:00:00${noTZ ? '' : '.000Z'}`;
  }

  /** Shows the moment of a date in UTC. */
  adjustDateForUTC<D extends Maybe<Date>>(date: D): Changed<D, WallClockDate> {
    return this.adjustNewDate(date, utc);
  }

  /** The moment at which a clock in UTC shows what the date shows. */
  removeUTCAdjustment<D extends Maybe<WallClockDate>>(date: D): Changed<D, Date> {
    return this.adjustDateForSave(date, utc);
  }

  /** Takes a date whose own fields show UTC, and shows that moment in the zone. */
  adjustDateForTimezone<D extends Maybe<WallClockDate>>(date: D, zone: ZoneName): Changed<D, WallClockDate> {
    return change(date, (shown) => dateShowing(clockIn(momentOf(shownClock(shown), utc), zone)));
  }

  /** The moment at which a clock in the zone shows what one in UTC shows at the moment of the date. */
  adjustDateForTimezoneReverse<D extends Maybe<Date>>(date: D, zone: ZoneName): Changed<D, Date> {
    return change(date, (moment) => momentOf(clockIn(moment, utc), zone));
  }

  /** Shows the moment of a date in the zone. */
  adjustNewDate<D extends Maybe<Date>>(date: D, zone: ZoneName): Changed<D, WallClockDate> {
    return change(date, (moment) => dateShowing(clockIn(moment, zone)));
  }

  /** The moment at which a clock in the zone shows what the date shows. */
  adjustDateForSave<D extends Maybe<WallClockDate>>(date: D, zone: ZoneName): Changed<D, Date> {
    return change(date, (shown) => momentOf(shownClock(shown), zone));
  }

  /** Midnight UTC of the day on which the moment falls for the signed-in user. */
  async adjustDateForCreation<D extends Maybe<Date>>(date: D): Promise<Changed<D, Date>> {
    const { phpTimeZone } = await this.calendarPrefs.getUserPrefs({ userAccess_id: this.user.userAccessId });
    return change(date, (moment) => {
      const { year, month, day } = clockIn(moment, phpTimeZone);
      return new Date(Date.UTC(year, month - 1, day));
    });
  }

  /** The time zones that the sign-up offers. */
  viewList(): Promise<TimeZoneRow[]> {
    return readSignUpList(this.pages, 'timezone');
  }
}

const wholeSeconds = (clock: WallClock): WallClock => ({ ...clock, millisecond: 0 });
const toMoment = (moment: string | Date) => (typeof moment === 'string' ? readMoment(moment) : moment);

function change<D extends Maybe<Date>, To>(date: D, by: (date: NonNullable<D>) => To): Changed<D, To> {
  return (date && by(date)) as Changed<D, To>;
}
