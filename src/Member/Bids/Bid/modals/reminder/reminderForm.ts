import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';

/** What the user fills in. A channel that isn't chosen keeps what its field holds. */
export interface ReminderForm {
  date: WallClockDate | null;
  time: ClockTime | null;
  byEmail: boolean;
  emails: readonly string[];
  byText: boolean;
  phone: string;
}

/** The first thing that keeps the reminder from being saved. */
export function problemWith(form: ReminderForm, tomorrow: WallClockDate | undefined): string | undefined {
  const { date, time, byEmail, emails, byText, phone } = form;
  if (!date) return 'Enter Date';
  if (!time) return 'Enter Time';
  if (byEmail && !emails.length) return 'Enter an Email Address';
  if (byText && !phone.trim()) return 'Enter Text Number';
  if (!byEmail && !byText) return 'Select Email or Text';
  return tomorrow && date < tomorrow ? 'Date must be tomorrow or later' : undefined;
}
