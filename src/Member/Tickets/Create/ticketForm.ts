import { typedMarkup } from '@/common/Markup/typedMarkup';
import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import type { StoredSchedule } from '@/domain/Tasks/scheduleService';
import type { ShownTicket } from '@/domain/Tickets/ticket';
import type { TicketCategory } from '@/domain/Tickets/ticketCategoryService';
import type { TicketHistory } from '@/domain/Tickets/ticketHistory';

/** What the user has filled in for a new ticket. */
export interface TicketForm {
  name: string;
  place: CustomerBuildingEntry;
  category: TicketCategory;
  date: WallClockDate | null;
  start: ClockTime | null;
  end: ClockTime | null;
  timeHrs: number | '';
  timeMin: number | '';
  description: string;
}

/** The fields whose text is no date or time. The form holds null for them, as for empty ones. */
export type Unreadable = Partial<Record<'date' | 'start' | 'end', boolean>>;

/** The first thing that keeps the ticket from being made. */
export function problemWith(form: TicketForm, unreadable: Unreadable): string | undefined {
  if (!form.name.trim()) return 'Enter a Ticket Name';
  if (unreadable.date) return 'Enter a valid Schedule Date';
  if (unreadable.start) return 'Enter a valid Start Time';
  if (unreadable.end) return 'Enter a valid End Time';
  if (form.end && !form.start) return 'Enter a Start Time';
  if (form.start && !form.end) return 'Enter an End Time';
  if (!form.description.trim()) return 'Enter Instructions';
  if (Number(form.timeMin) > 59) return 'Minutes must be less than 60';
  return undefined;
}

export function newTicket(
  form: TicketForm,
  given: StoredSchedule & Pick<ShownTicket, 'userId' | 'dateCreated'>,
): ShownTicket {
  const { place, category, timeHrs, timeMin } = form;
  return {
    ...given,
    ticketNumber: null,
    name: form.name.trim(),
    reportId: null,
    moduleName: null,
    status: 'Open',
    categoryId: category.id,
    category: category.category,
    customerId: place.id,
    customerBuildingId: place.buildingId,
    buildingName: place.displayName,
    directions: null,
    extendedData: null,
    selectedScheduledDate: form.date,
    timeHrs: timeHrs || '',
    timeMin: timeMin || '',
    hours: Number(timeHrs) + Number(timeMin) / 60,
    description: typedMarkup(form.description.trim()),
  };
}

/**
 * The first entry of a ticket's history. It tells the day that was chosen: `scheduledDate` is that of the start in UTC,
 * which for an evening is tomorrow.
 */
export function createdEntry({
  selectedScheduledDate,
}: ShownTicket): Pick<TicketHistory, 'type' | 'scheduledDate' | 'anyTime'> {
  return {
    type: 'created',
    scheduledDate: selectedScheduledDate ? secondOfDay(new Date(selectedScheduledDate)) : undefined,
    anyTime: 1,
  };
}

/** Midnight on the device or in UTC, whichever is later: read in either, it lies on this very day. */
function secondOfDay(date: Date): number {
  const day = [date.getFullYear(), date.getMonth(), date.getDate()] as const;
  return Math.max(new Date(...day).getTime(), Date.UTC(...day)) / 1000;
}
