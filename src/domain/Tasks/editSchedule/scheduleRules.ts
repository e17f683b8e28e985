import { formatDate } from '@/common/Time/dateLibrary';
import { addDays, type WallClockDate } from '@/common/Time/wallClock';
import { isBeforeWorkday } from '@/common/Time/workday';
import type { Schedule } from '../scheduleService';

/** The dates of the tasks that the same template generated before and after this one. */
export interface Neighbours {
  before: WallClockDate | null;
  after: WallClockDate | null;
}

export const noNeighbours: Neighbours = { before: null, after: null };

export const lateAlertMinutes = ['5', '10', '15', '20', '25', '30', '45', '60'];
export const defaultLateAlertMin = '15';

/** The day before the date, for a task that starts before the work day does; otherwise null. */
export function previousWorkday(
  { date, start }: Pick<Schedule, 'date' | 'start'>,
  workdayBegin: string | null | undefined,
): WallClockDate | null {
  return date && isBeforeWorkday(start, workdayBegin) ? addDays(date, -1) : null;
}

/**
 * What the calendar offers. Unless the work day starts at midnight, an early start on the next task's date still
 * belongs to the day before. The task's own date stays inside when it lies just on a bound.
 */
export function pickerBounds(
  { before, after }: Neighbours,
  current: WallClockDate | null,
  workdayBegin: string | null | undefined,
): { min: WallClockDate | null; max: WallClockDate | null } {
  const isCurrent = (date: WallClockDate) => !!current && dayOf(current) === dayOf(date);
  const inside = (bound: WallClockDate, step: number) => (isCurrent(bound) ? bound : addDays(bound, step));
  const startsAtMidnight = !isBeforeWorkday({ hour: 0, minute: 0 }, workdayBegin);
  return {
    min: before && inside(before, 1),
    max: after && inside(startsAtMidnight ? after : addDays(after, 1), -1),
  };
}

export function timesProblem({ start, end }: Schedule): string | undefined {
  if (end && !start) return 'Enter a Start Time';
  return start && !end ? 'Enter an End Time' : undefined;
}

export function liesBetween(
  schedule: Schedule,
  { before, after }: Neighbours,
  workdayBegin: string | null | undefined,
): boolean {
  const workday = previousWorkday(schedule, workdayBegin) ?? schedule.date;
  if (!workday) return true;
  return (!before || dayOf(workday) > dayOf(before)) && (!after || dayOf(workday) < dayOf(after));
}

export function boundsMessage(neighbours: Neighbours, datePref: string): string {
  const [before, after] = [neighbours.before, neighbours.after].map(
    (day) => day && formatDate(day, datePref),
  );
  if (before && after) return `Must be between<br>${before} and ${after}`;
  return after ? `Must be before ${after}` : `Must be after ${before}`;
}

const dayOf = (date: WallClockDate) => formatDate(date, 'YYYY-MM-DD');
