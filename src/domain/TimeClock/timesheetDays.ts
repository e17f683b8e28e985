import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { isPlainDay } from '@/common/Time/storedDay';
import { dayShowing, type WallClock, type WallClockDate } from '@/common/Time/wallClock';
import { workdayOf } from '@/common/Time/workday';
import { stampedAt, type EmployeeTimesheet } from './employeeTimesheet';

type Stamped = Pick<EmployeeTimesheet, 'inDate' | 'inTime'>;

/** The calendar day and time of a check-in, and the work day when that is the day before. */
export function timesheetDays(
  { inDate, inTime }: Stamped,
  zone: string | null | undefined,
  workdayBegin: string | null | undefined,
): { realDay: WallClock; workday?: WallClockDate } {
  const date = inDate ?? '';
  // Worked time that was entered without a clock has a plain day, which a time zone would move.
  if (!inTime) return { realDay: clockIn(readMoment(date), isPlainDay(date) ? 'UTC' : zone) };
  const realDay = clockIn(stampedAt(date, inTime), zone);
  const workday = workdayOf(dayShowing(realDay), realDay, workdayBegin);
  return workday.getDate() === realDay.day ? { realDay } : { realDay, workday };
}
