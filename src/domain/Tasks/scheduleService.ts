import { inject, Injectable } from '@angular/core';
import { clockIn, momentOf, readMoment, timeOf, type ZoneName } from '@/common/Time/dateLibrary';
import { TimeZoneService } from '@/common/Time/timeZoneService';
import {
  addDays,
  asShown,
  clockTimeOf,
  dateText,
  dayShowing,
  shownClock,
  timeText,
  type ClockTime,
  type WallClock,
  type WallClockDate,
} from '@/common/Time/wallClock';

type Maybe<T> = T | null | undefined;
type ShownTime = WallClockDate | ClockTime;

/** How tickets and inspections keep their schedule, all in UTC. */
export interface StoredSchedule {
  /** "YYYY/MM/DD 00:00:00": the day of the start, or the very day chosen when there is no start. */
  scheduledDate: string | null;
  /** "YYYY/MM/DD HH:mm:ss", so that start and end each have the offset of their own day. */
  startTime: string | null;
  endTime: string | null;
}

/** The same as people in the user's time zone see and choose it. */
export interface Schedule<Time = ClockTime> {
  date: WallClockDate | null;
  start: Time | null;
  end: Time | null;
}

/** A record that a screen edits, with what is stored and what is selected side by side. */
export type ScheduledRecord<DateKey extends string = never, SelectedKey extends string = never> = {
  startTime?: string | null;
  endTime?: string | null;
  selectedStartTime?: ShownTime | null;
  selectedEndTime?: ShownTime | null;
} & { [key in DateKey]?: string | null } & { [key in SelectedKey]?: WallClockDate | null };

/**
 * The day on which the start falls for the user. Whether the server answers the bare day or the moment of the start,
 * the day in UTC is the same. Null when there is none.
 */
export function scheduledDay(
  { scheduledDate, startTime }: Partial<StoredSchedule>,
  zone: ZoneName,
): WallClock | null {
  if (!timeOf(scheduledDate)) return null;
  const day = clockIn(readMoment(scheduledDate), 'UTC');
  if (!timeOf(startTime)) return day;
  const { hour, minute } = clockIn(readMoment(startTime), 'UTC');
  return clockIn(momentOf({ ...day, hour, minute }, 'UTC'), zone);
}

@Injectable({ providedIn: 'root' })
export class ScheduleService {
  private readonly timeZones = inject(TimeZoneService);

  /**
   * An end at or before the start is on the next day. Times without a date are kept on the device's present day,
   * both of them, so that they read the same whenever they are looked at.
   */
  storeSchedule({ date, start, end }: Schedule<ShownTime>, zone: ZoneName): StoredSchedule {
    if (!start || !end) {
      return { scheduledDate: date && dateText(shownClock(date)), startTime: null, endTime: null };
    }
    const startDate = date ?? asShown(new Date());
    const endDate = date && this.isNextDay(start, end) ? this.dayPlusOne(date) : startDate;
    return {
      scheduledDate: date && this.timeZones.convertDateAndTime(date, clockText(start), zone).date,
      startTime: this.fuseDateAndTime(startDate, start, zone),
      endTime: this.fuseDateAndTime(endDate, end, zone),
    };
  }

  readSchedule(stored: Partial<StoredSchedule>, zone: ZoneName): Schedule {
    const day = scheduledDay(stored, zone);
    const shownTime = (text: Maybe<string>) =>
      timeOf(text) ? this.timeZones.getClockTime(readMoment(text), zone) : null;
    return {
      date: day && dayShowing(day),
      start: shownTime(stored.startTime),
      end: shownTime(stored.endTime),
    };
  }

  /** Writes the selected date and times into the fields that the record is saved with. */
  prepareScheduledDates<DateKey extends string, SelectedKey extends string>(
    record: ScheduledRecord<DateKey, SelectedKey>,
    dateKey: DateKey,
    selectedKey: SelectedKey,
    zone: ZoneName,
  ): void {
    const date: Maybe<WallClockDate> = record[selectedKey];
    const { scheduledDate, ...times } = this.storeSchedule(
      { ...selectedTimes(record), date: date ?? null },
      zone,
    );
    Object.assign(record, times, { [dateKey]: scheduledDate });
  }

  prepareTimesWithNoSchedule(record: ScheduledRecord, zone: ZoneName): void {
    const { startTime, endTime } = this.storeSchedule({ ...selectedTimes(record), date: null }, zone);
    Object.assign(record, { startTime, endTime });
  }

  /** The UTC text of a date and a time in the zone. */
  fuseDateAndTime(date: WallClockDate, time: ShownTime, zone: ZoneName): string {
    return this.timeZones.convertDateAndTime(date, clockText(time), zone, true);
  }

  /** Whether the end's clock time is at or before the start's. */
  isNextDay(start: Maybe<ShownTime>, end: Maybe<ShownTime>): boolean {
    return !!start && !!end && clockText(end) <= clockText(start);
  }

  /** The same for moments, by their clocks in UTC. */
  isNextDayMoment(start: Maybe<string | Date>, end: Maybe<string | Date>): boolean {
    return this.isNextDayMomentTZ(start, end, 'UTC');
  }

  /** The same for moments, by their clocks in the zone. */
  isNextDayMomentTZ(start: Maybe<string | Date>, end: Maybe<string | Date>, zone: ZoneName): boolean {
    const shownTime = (moment: Maybe<string | Date>) => moment && this.timeZones.getClockTime(moment, zone);
    return this.isNextDay(shownTime(start) || null, shownTime(end) || null);
  }

  /** Whether the zone already has the day after the UTC day of that moment. */
  isDayTZMismatch(moment: Maybe<string | Date>, zone: Maybe<string>): boolean {
    if (!moment || !zone) return false;
    const instant = typeof moment === 'string' ? readMoment(moment) : moment;
    return dateText(clockIn(instant, zone)) > dateText(clockIn(instant, 'UTC'));
  }

  isSameDay(first: WallClockDate, second: WallClockDate): boolean {
    return first.toDateString() === second.toDateString();
  }

  isLastDay(date: WallClockDate): boolean {
    return this.dayPlusOne(date).getDate() === 1;
  }

  /** The next day at the same time. */
  dayPlusOne(date: WallClockDate): WallClockDate {
    return addDays(date, 1);
  }
}

const clockText = (time: ShownTime) => timeText(clockTimeOf(time));

const selectedTimes = ({ selectedStartTime, selectedEndTime }: ScheduledRecord) => ({
  start: selectedStartTime ?? null,
  end: selectedEndTime ?? null,
});
