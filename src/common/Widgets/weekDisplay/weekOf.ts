import { asShown, type WallClockDate } from '@/common/Time/wallClock';

/** The same time of day some days later, across changes of the clock too. */
export function addDays(date: WallClockDate, days: number): WallClockDate {
  const moved = asShown(new Date(date));
  moved.setDate(date.getDate() + days);
  return moved;
}

/** Sunday to Saturday around a date, each with its time of day. */
export function weekOf(date: WallClockDate): WallClockDate[] {
  return [0, 1, 2, 3, 4, 5, 6].map((day) => addDays(date, day - date.getDay()));
}
