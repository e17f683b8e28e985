/** A date and time without a time zone. Months count from 1. */
export interface WallClock {
  year: number;
  month: number;
  day: number;
  hour: number;
  minute: number;
  second: number;
  millisecond: number;
}

/**
 * A date whose own fields, as the device reads them, show the clock of the user's time zone or of UTC. It can't
 * show a time that the device's own zone skips, so a screen that edits a time holds a ClockTime.
 */
export type WallClockDate = Date & { readonly [isShifted]: true };
declare const isShifted: unique symbol;

/** For a date whose fields are right as they stand: one from a calendar control, or the device's own today. */
export function asShown(date: Date): WallClockDate {
  return date as WallClockDate;
}

export interface ClockTime {
  hour: number;
  minute: number;
}

export function shownClock(date: WallClockDate): WallClock {
  return {
    year: date.getFullYear(),
    month: date.getMonth() + 1,
    day: date.getDate(),
    hour: date.getHours(),
    minute: date.getMinutes(),
    second: date.getSeconds(),
    millisecond: date.getMilliseconds(),
  };
}

export function dateShowing({
  year,
  month,
  day,
  hour,
  minute,
  second,
  millisecond,
}: WallClock): WallClockDate {
  return asShown(new Date(year, month - 1, day, hour, minute, second, millisecond));
}

/** A calendar day, at midnight. Its own clock time could be one that the device skips, which ends on the next day. */
export function dayShowing({ year, month, day }: Pick<WallClock, 'year' | 'month' | 'day'>): WallClockDate {
  return asShown(new Date(year, month - 1, day));
}

/** The same clock time on another calendar day. */
export function addDays(date: WallClockDate, days: number): WallClockDate {
  return dateShowing({ ...shownClock(date), day: date.getDate() + days });
}

export function clockTimeOf(time: WallClockDate | ClockTime): ClockTime {
  return time instanceof Date ? { hour: time.getHours(), minute: time.getMinutes() } : time;
}

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "YYYY/MM/DD 00:00:00", as the server keeps a calendar date. */
export function dateText({ year, month, day }: Pick<WallClock, 'year' | 'month' | 'day'>): string {
  return `${year}/${twoDigits(month)}/${twoDigits(day)} 00:00:00`;
}

/** "HH:mm:ss" */
export function timeText({ hour, minute, second = 0 }: ClockTime & { second?: number }): string {
  return [hour, minute, second].map(twoDigits).join(':');
}

/** "YYYY/MM/DD HH:mm:ss", as the server keeps a moment. */
export function dateTimeText(clock: WallClock): string {
  return dateText(clock).replace('00:00:00', timeText(clock));
}

export function readTime(text: string): Pick<WallClock, 'hour' | 'minute' | 'second'> {
  const [hour, minute = 0, second = 0] = text.split(':').map(Number);
  return { hour, minute, second };
}
