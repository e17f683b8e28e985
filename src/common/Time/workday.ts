import { readTime, shownClock, type ClockTime, type WallClockDate } from './wallClock';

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

const secondOfDay = (hour: number, minute: number, second: number) => (hour * 60 + minute) * 60 + second;
