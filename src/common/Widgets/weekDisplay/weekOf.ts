import { addDays, type WallClockDate } from '@/common/Time/wallClock';

/** Sunday to Saturday around a date, each with its time of day. */
export function weekOf(date: WallClockDate): WallClockDate[] {
  return [0, 1, 2, 3, 4, 5, 6].map((day) => addDays(date, day - date.getDay()));
}
