import type { ShownTicket } from './ticket';

type Dated = Pick<
  ShownTicket,
  'status' | 'statusDate' | 'scheduledDate' | 'startTime' | 'selectedScheduledDate'
>;

/**
 * The date of a list row that the server hasn't worked out. An open ticket's is a day without a zone, since the UTC
 * day of an evening may be tomorrow.
 */
export function displayDateOf(ticket: Dated): string | null {
  if (ticket.status !== 'Open') return ticket.statusDate || null;
  if (ticket.selectedScheduledDate) return deviceDay(new Date(ticket.selectedScheduledDate));
  if (!ticket.scheduledDate) return null;
  const day = ticket.scheduledDate.slice(0, 10).replaceAll('/', '-');
  return ticket.startTime
    ? deviceDay(new Date(`${day}T${ticket.startTime.slice(11, 19)}Z`))
    : `${day}T00:00:00`;
}

function deviceDay(moment: Date): string {
  const [month, day] = [moment.getMonth() + 1, moment.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${moment.getFullYear()}-${month}-${day}T00:00:00`;
}
