import { dayShowing, readTime, shownClock, type ClockTime, type WallClockDate } from './wallClock';

/**
 * What happens before the work day starts belongs to the day before. Only clock times are compared, so that no
 * clock change of the device can move the answer.
 */
export function isBeforeWorkday(
  time: WallClockDate | (ClockTime & { second?: number }) | null | undefined,
  workdayBegin: string | null | undefined,
): boolean {
  if (!time || !workdayBegin) return false;
  const { hour, minute, second = 0 } = time instanceof Date ? shownClock(time) : time;
  const start = readTime(workdayBegin);
  return secondOfDay(hour, minute, second) < secondOfDay(start.hour, start.minute, start.second);
}

/**
 * The work day, at midnight, of what happens at this time of the date. For a moment give the date as its own time:
 * from the device's clock or from one in the user's time zone, as the screen wants it.
 */
export function workdayOf(
  date: WallClockDate,
  time: WallClockDate | ClockTime,
  workdayBegin: string | null | undefined,
): WallClockDate {
  const { year, month, day } = shownClock(date);
  const isEarly = isBeforeWorkday(time, workdayBegin);
  return dayShowing({ year, month, day: isEarly ? day - 1 : day });
}

const secondOfDay = (hour: number, minute: number, second: number) => (hour * 60 + minute) * 60 + second;
