import { dateShowing, shownClock, type WallClockDate } from '@/common/Time/wallClock';

/** The first day on which a follow-up or its reminder can go out. */
export function startOfTomorrow(today: WallClockDate): WallClockDate {
  const { year, month, day } = shownClock(today);
  return dateShowing({ year, month, day: day + 1, hour: 0, minute: 0, second: 0, millisecond: 0 });
}
