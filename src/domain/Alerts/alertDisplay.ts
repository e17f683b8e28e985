import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { formatTime } from '@/common/Filters/formatTime';
import { clockIn, formatDate, readMoment } from '@/common/Time/dateLibrary';
import { dayPattern, weekdayPattern } from '@/common/Time/dayPatterns';
import { dateShowing } from '@/common/Time/wallClock';
import { isBeforeWorkday } from '@/common/Time/workday';
import type { EmployeeAlertView } from './employeeAlert';

export interface AlertPreferences {
  /** Of the IANA database. */
  timeZone: string;
  datePref: DateOrder;
  /** When the work day starts, "HH:mm:ss". */
  workday: string;
}

/** An alert with its times as this user reads them. */
export interface DisplayedAlert extends EmployeeAlertView {
  displayDate: string;
  displayTime: string;
  /** The alert belongs to the work day before its own date. */
  showWorkday: boolean;
  workday: string;
}

/** A work day as the list is headed with it: "Mon, Jan 5, 2024". */
export function displayWorkday(day: string, order: DateOrder): string {
  const noon = { ...clockIn(readMoment(day), 'UTC'), hour: 12 };
  return formatDate(dateShowing(noon), weekdayPattern(order));
}

export function displayAlert(alert: EmployeeAlertView, preferences: AlertPreferences): DisplayedAlert {
  const { timeZone, datePref, workday } = preferences;
  const clockAt = (moment: string) => clockIn(readMoment(moment), timeZone);
  const created = clockAt(alert.dateCreated);
  // No time zone skips noon, so the device shows it on the right day.
  const noon = { ...created, hour: 12 };
  const day = dayPattern(datePref);
  return {
    ...alert,
    displayDate: formatDate(dateShowing(noon), weekdayPattern(datePref)),
    displayTime: formatTime(created),
    triggerStartTime: alert.triggerStartTime && formatTime(clockAt(alert.triggerStartTime)),
    showWorkday: isBeforeWorkday(created, workday),
    workday: formatDate(dateShowing({ ...noon, day: noon.day - 1 }), day),
  };
}
