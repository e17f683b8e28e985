import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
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

export function displayAlert(alert: EmployeeAlertView, preferences: AlertPreferences): DisplayedAlert {
  const { timeZone, datePref } = preferences;
  const created = wallTime(alert.dateCreated, timeZone);
  const dayBefore = new Date(created);
  dayBefore.setUTCDate(created.getUTCDate() - 1);
  const clock = created.toISOString().slice(11, 19);
  return {
    ...alert,
    displayDate: `${part(created, { weekday: 'short' })}, ${dateText(created, datePref)}`,
    displayTime: timeText(created),
    triggerStartTime: alert.triggerStartTime && timeText(wallTime(alert.triggerStartTime, timeZone)),
    showWorkday: clock < preferences.workday,
    workday: dateText(dayBefore, datePref),
  };
}

/** The moment as a date whose UTC fields are what a clock in the zone shows. */
function wallTime(utc: string, timeZone: string): Date {
  const moment = new Date(utc);
  const inZone = moment.toLocaleString('sv-SE', { timeZone });
  return new Date(`${inZone.replace(' ', 'T')}Z`);
}

function dateText(date: Date, datePref: DateOrder): string {
  const [month, day, year] = [part(date, { month: 'short' }), date.getUTCDate(), date.getUTCFullYear()];
  return datePref === 'DD/MM/YYYY' ? `${day} ${month}, ${year}` : `${month} ${day}, ${year}`;
}

/** 3:05p */
function timeText(date: Date): string {
  const hours = date.getUTCHours();
  const minutes = String(date.getUTCMinutes()).padStart(2, '0');
  return `${hours % 12 || 12}:${minutes}${hours < 12 ? 'a' : 'p'}`;
}

const part = (date: Date, options: Intl.DateTimeFormatOptions) =>
  date.toLocaleDateString('en-US', { ...options, timeZone: 'UTC' });
