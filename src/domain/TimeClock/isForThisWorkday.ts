import type { WallClockDate } from '@/common/Time/wallClock';
import { workdayOf } from '@/common/Time/workday';
import type { Schedule } from '@/domain/Tasks/scheduleService';

/** Whether a task may be checked in on now. One without a date always may. */
export function isForThisWorkday(
  { date, start }: Pick<Schedule, 'date' | 'start'>,
  now: WallClockDate,
  workdayBegin: string | null | undefined,
): boolean {
  if (!date) return true;
  const today = workdayOf(now, now, workdayBegin);
  return (start ? workdayOf(date, start, workdayBegin) : date).toDateString() === today.toDateString();
}
