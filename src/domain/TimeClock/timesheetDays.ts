import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { dateShowing, type WallClockDate } from '@/common/Time/wallClock';
import { workdayOf } from '@/common/Time/workday';
import { stampedAt, type EmployeeTimesheet } from './employeeTimesheet';

type Stamped = Pick<EmployeeTimesheet, 'inDate' | 'inTime'>;

/** The calendar day of a check-in, and the work day when that is the day before. */
export function timesheetDays(
  { inDate, inTime }: Stamped,
  zone: string | null | undefined,
  workdayBegin: string | null | undefined,
): { realDay: WallClockDate; workday?: WallClockDate } {
  const date = inDate ?? '';
  // Worked time that was entered without a clock has a plain day, which a time zone would move.
  if (!inTime) return { realDay: dateShowing(clockIn(readMoment(date), isPlainDay(date) ? 'UTC' : zone)) };
  const realDay = dateShowing(clockIn(stampedAt(date, inTime), zone));
  const workday = workdayOf(realDay, realDay, workdayBegin);
  return workday.toDateString() === realDay.toDateString() ? { realDay } : { realDay, workday };
}

const isPlainDay = (date: string) => !/[1-9]/.test(date.slice('YYYY-MM-DD'.length));
