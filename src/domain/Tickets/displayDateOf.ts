import { formatDate, type ZoneName } from '@/common/Time/dateLibrary';
import { asShown, type WallClock, type WallClockDate } from '@/common/Time/wallClock';
import { scheduledDay } from '@/domain/Tasks/scheduleService';
import type { ShownTicket } from './ticket';

type Dated = Pick<
  ShownTicket,
  'status' | 'statusDate' | 'scheduledDate' | 'startTime' | 'selectedScheduledDate'
>;

/**
 * The date of a list row that the server hasn't worked out. An open ticket's is a day without a zone, since the UTC
 * day of an evening may be tomorrow. Without the user's zone the device's own counts.
 */
export function displayDateOf(ticket: Dated, zone?: ZoneName): string | null {
  if (ticket.status !== 'Open') return ticket.statusDate || null;
  if (ticket.selectedScheduledDate) return dayText(asShown(new Date(ticket.selectedScheduledDate)));
  const day = scheduledDay(ticket, zone);
  return day && dayText(day);
}

const dayText = (shown: WallClock | WallClockDate) => `${formatDate(shown, 'YYYY-MM-DD')}T00:00:00`;
