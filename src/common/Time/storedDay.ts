import type { DateOrder } from '@/common/Account/Preferences/dateOrder';

/** The day of a date as the server keeps it, in UTC, in the user's order. */
export function storedDay(date: string | null | undefined, order: DateOrder): string {
  const [, year, month, day] = /^(\d{4})\D(\d\d)\D(\d\d)/.exec(date ?? '') ?? [];
  if (!year) return '';
  return order === 'DD/MM/YYYY' ? `${day}/${month}/${year}` : `${month}/${day}/${year}`;
}
