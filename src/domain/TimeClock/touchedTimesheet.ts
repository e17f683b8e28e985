/** What a timesheet can be for. Only tickets and inspections are records with a place. */
export type TaskType = 'Ticket' | 'Inspection' | 'General' | 'Travel';

/** A timesheet that a change of the time clock has opened or closed, whose position is still to be recorded. */
export interface TouchedTimesheet {
  id: string;
  /** 1 when the change closed it, 0 when the change opened it. */
  onCheckOut: 0 | 1;
  taskType: TaskType;
}
