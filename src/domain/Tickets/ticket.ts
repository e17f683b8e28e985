import type { TaskStatus } from '@/domain/Tasks/task';

export type TicketStatus = TaskStatus;

/** The server answers 0 and 1 as texts; records made on the phone hold numbers. */
export type Flag = string | number | null;

/** A work order, as it travels. The server answers numbers and dates as texts; ids become texts when they are read. */
export interface Ticket {
  /** Absent until the server has it. */
  id?: string;
  ticketNumber: string | null;
  name: string;
  userId: string;
  /** The bid that it was made from. */
  reportId?: string | null;
  /** A trade, "Inspections", or null for a ticket made by hand. */
  moduleName: string | null;
  categoryId: string | null;
  status: TicketStatus;
  customerId: string;
  /** Null for the customer's own address. */
  customerBuildingId: string | null;
  dateCreated?: string;
  directions?: string | null;
  /** `ExtendedData` as JSON text. */
  extendedData?: string | null;
  /** These three are a `StoredSchedule`. */
  scheduledDate?: string | null;
  startTime?: string | null;
  endTime?: string | null;
  hours?: string | number | null;
  description?: string | null;
  isInspectionTicket?: Flag;
  templateName?: string | null;
  ticketTemplateId?: string | null;
  /** Midnight of the workday on which it was completed or skipped. */
  statusDate?: string | null;
  lateAlert?: Flag;
  lateAlertMin?: string | null;
  officeNotes?: string | null;
  descriptionLang?: string | null;
  descriptionEn?: string | null;
}

export const ticketFields = [
  'id',
  'ticketNumber',
  'name',
  'userId',
  'reportId',
  'moduleName',
  'categoryId',
  'status',
  'customerId',
  'customerBuildingId',
  'dateCreated',
  'directions',
  'extendedData',
  'scheduledDate',
  'startTime',
  'endTime',
  'hours',
  'description',
  'isInspectionTicket',
  'templateName',
  'ticketTemplateId',
  'statusDate',
  'lateAlert',
  'lateAlertMin',
  'officeNotes',
  'descriptionLang',
  'descriptionEn',
] as const;

/** A ticket as the screens and the offline store hold it. None of these fields is sent. */
export interface ShownTicket extends Ticket {
  /** Its row on the phone, while it is new or changed there. */
  localId?: number;
  category?: string | null;
  buildingName?: string | null;
  inspectionId?: string | null;
  /** The budget in whole hours and minutes. */
  timeHrs?: string | number | null;
  timeMin?: string | number | null;
  /** The date picked when it was made on this phone; a text once it has been through JSON. */
  selectedScheduledDate?: Date | string | null;
}

/** A row of the ticket lists. */
export interface TicketListRow extends ShownTicket {
  /** The scheduled day of an open ticket, the status date of a closed one. */
  displayDate: string | null;
}

/** The settings of a ticket's trade. */
export interface ExtendedData {
  /** The work lines are grouped by area. */
  displayAreas?: unknown;
  /** Janitorial: the days of the week, as a mask. */
  scheduledDays?: string | number;
  frequencyid?: string | number;
}

export function extendedDataOf({ extendedData }: Pick<Ticket, 'extendedData'>): ExtendedData {
  try {
    return (JSON.parse(extendedData || '{}') as ExtendedData | null) ?? {};
  } catch {
    return {};
  }
}

/** The budget as typed counts only with both parts filled in; a text "0" is filled in, the number 0 is not. */
export function hoursOf({ hours, timeHrs, timeMin }: Partial<ShownTicket>): Ticket['hours'] {
  return timeHrs && timeMin ? Number(timeHrs) + Number(timeMin) / 60 : hours;
}
