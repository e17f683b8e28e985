import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { addDays, asShown, readTime, type WallClockDate } from '@/common/Time/wallClock';
import type { EmployeeTimePrefs } from './employeeTimePrefsService';

type PayrollPrefs = Pick<
  EmployeeTimePrefs,
  'workdayBegin' | 'payrollPeriod' | 'payrollStartDay' | 'payrollStartDate'
>;

const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** The first day of the pay period that `now` lies in, with the clock time of `now`. */
export function getFirstDayOfCurrentPayPeriod(
  { workdayBegin, payrollPeriod, payrollStartDay, payrollStartDate }: PayrollPrefs,
  now: WallClockDate = asShown(new Date()),
): WallClockDate {
  const day = now.getDate();
  switch (payrollPeriod) {
    case 'Weekly': {
      const start = Math.max(0, weekdays.indexOf(payrollStartDay ?? ''));
      const passed = (now.getDay() - start + 7) % 7;
      // Until the work day starts, it is still the last day of the period before.
      const isEarly = now.getHours() < readTime(workdayBegin).hour;
      return addDays(now, -(passed || (isEarly ? 7 : 0)));
    }
    case 'Every 2 Weeks': {
      const passed = payrollStartDate ? daysSince(payrollStartDate, now) : 0;
      // One that has yet to start is moved back by one period.
      return addDays(now, passed < 0 ? -passed - 14 : -(passed % 14));
    }
    case 'Twice a month':
      return addDays(now, (day < 16 ? 1 : 16) - day);
    case 'Monthly':
      return addDays(now, 1 - day);
    default:
      return now;
  }
}

function daysSince(start: string, now: WallClockDate): number {
  const { year, month, day } = clockIn(readMoment(start), 'UTC');
  const days =
    (Date.UTC(now.getFullYear(), now.getMonth(), now.getDate()) - Date.UTC(year, month - 1, day)) / 864e5;
  return Number.isFinite(days) ? days : 0;
}
