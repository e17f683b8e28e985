import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { clockIn, formatDate, formatMoment, readMoment, type ZoneName } from './dateLibrary';

/** The day of a date as the server keeps it, in UTC, in the user's order. */
export const storedDay = (date: string | null | undefined, order: DateOrder): string =>
  formatMoment(date, order);

/** Whether a date of the server says no time. It is then a day of the calendar, which a time zone would move. */
export const isPlainDay = (date: string): boolean => !/[1-9]/.test(date.slice('YYYY-MM-DD'.length));

/** The day on which a moment falls for a user in that zone, in the user's order. In UTC an evening is tomorrow. */
export function momentDay(moment: string | null | undefined, order: DateOrder, zone: ZoneName): string {
  if (!moment || isPlainDay(moment)) return storedDay(moment, order);
  return formatDate(clockIn(readMoment(moment), zone), order);
}
