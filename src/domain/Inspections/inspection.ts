import type { TaskStatus } from '@/domain/Tasks/task';

/** The server answers 0 and 1 as texts; records made on the phone hold numbers. */
type Flag = string | number | null;

/** A quality check of a building, as it travels. It is made by the server only, from a template. */
export interface Inspection {
  id: string;
  name: string;
  inspectionNumber: string;
  userId: string;
  customerId: string;
  customerBuildingId: string | null;
  /** Customers' reviews leave internal inspections out. */
  isInternal: string | number;
  inspectionStatus: TaskStatus;
  score: string | number | null;
  scheduledDate: string | null;
  budgetHours: string | number | null;
  startTime: string | null;
  endTime: string | null;
  notes: string | null;
  statusDate: string | null;
  lateAlert: string | number | null;
  lateAlertMin: string | null;
}

export const inspectionFields = [
  'id',
  'name',
  'inspectionNumber',
  'userId',
  'customerId',
  'customerBuildingId',
  'isInternal',
  'inspectionStatus',
  'score',
  'scheduledDate',
  'budgetHours',
  'startTime',
  'endTime',
  'notes',
  'statusDate',
  'lateAlert',
  'lateAlertMin',
] as const;

/** An inspection as its screen reads it. None of these fields is sent. */
export interface ShownInspection extends Inspection {
  /** The template that it was made from, and whether that goes on making others. */
  inspectionTemplateId?: string | null;
  isTemplateScheduled?: Flag;
  /** The ticket that was made from it. */
  ticketId?: string | null;
  isStarted?: Flag;
  isDeficient?: Flag;
  /** Of its customer: completing it with deficiencies makes a ticket. */
  autoTicketCreation?: Flag;
  /** The budget in whole hours and minutes. */
  timeHrs?: string | number | null;
  timeMin?: string | number | null;
  /** Its request for a ticket, while that waits on the phone. */
  localTicketId?: number;
}

/** A row of the inspection lists. */
export interface InspectionListRow extends Pick<
  Inspection,
  | 'id'
  | 'inspectionNumber'
  | 'name'
  | 'score'
  | 'scheduledDate'
  | 'customerId'
  | 'customerBuildingId'
  | 'isInternal'
> {
  building: string | null;
  status: TaskStatus;
  /** The scheduled day of an open inspection, the status date of a closed one. */
  displayDate: string | null;
}

/** An entry of an inspection's time line. */
export interface InspectionHistory {
  id?: string;
  inspectionId: string;
  userId: string;
  userAccessId: string;
  historyType: string;
  comment: string | null;
  /** Travels as ISO text. */
  date: Date | string;
  scheduledDate: string | null;
  /** Not sent. */
  creator?: string;
}
