/*
 * Turns a ticket into labelled rows for a report, in a fixed order. The category row is there even
 * without a category, while the others need their data. Moments are converted to the time zone of
 * the preferences before they are formatted; days without a time go through `storedDay` instead.
 */
import { budgetText } from '@/common/Filters/budget';
import { clockIn, formatDate, readMoment } from '@/common/Time/dateLibrary';
import { storedDay } from '@/common/Time/storedDay';
import type { InfoRow } from '@/domain/Reports/reportHead';
import type { DatePrefs } from '@/domain/Tasks/datePrefs';
import type { ShownTicket } from '../ticket';

export interface TicketOnReport extends Pick<
  ShownTicket,
  'category' | 'scheduledDate' | 'startTime' | 'endTime' | 'hours'
> {
  /** The day that it belongs to for the company, where a work day doesn't start at midnight. */
  workday: string | null;
  assigned: readonly string[];
}

/** The table on the cover. */
export function ticketInfoRows(ticket: TicketOnReport, { datePref, timezonePref }: DatePrefs): InfoRow[] {
  const { category, scheduledDate, startTime, endTime, hours, assigned } = ticket;
  const shown = (moment: string, pattern: string) =>
    formatDate(clockIn(readMoment(moment), timezonePref), pattern);

  const rows: InfoRow[] = [{ label: 'Category', values: [category] }];
  // A start time decides the day, not `scheduledDate`: 04:30 UTC on the 28th gives the 27th in Los
  // Angeles.
  const schedule = startTime ? shown(startTime, datePref) : storedDay(scheduledDate, datePref);
  if (scheduledDate) rows.push({ label: 'Schedule', values: [schedule] });
  if (startTime && endTime) {
    const [start, end] = [startTime, endTime].map((moment) => shown(moment, 'h:mm A'));
    rows.push({ label: 'Time', values: [`${start} to ${end}`] });
  }
  // Empty for a ticket without a start time, which therefore gets no work day row. The texts are
  // compared as formatted, so a work day equal to the schedule isn't repeated.
  const workday = scheduledDate && startTime ? storedDay(ticket.workday, datePref) : '';
  if (workday && workday !== schedule) {
    rows.push({ label: '', values: [`Workday: ${workday}`], isFrameless: true });
  }
  if (budgetText(hours)) rows.push({ label: 'Budget', values: [budgetText(hours)] });
  if (assigned.length) rows.push({ label: 'Assigned', values: assigned });
  return rows;
}
