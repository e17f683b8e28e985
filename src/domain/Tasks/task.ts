import type { StoredSchedule } from './scheduleService';

/** The two kinds of work that are scheduled, assigned and completed. */
export type TaskType = 'Ticket' | 'Inspection';
/** The same two, as the scheduler and its texts spell them. */
export type TemplateType = 'ticket' | 'inspection';

/** A ticket made offline has only a `localId` until it is sent. */
export interface TaskRef {
  id?: string;
  localId?: number;
}

export type TaskStatus = 'Open' | 'Completed' | 'Skipped';

export interface SavedSchedule extends StoredSchedule {
  lateAlert: 0 | 1;
  lateAlertMin: string;
}

export interface ScheduleInfo extends Partial<StoredSchedule> {
  lateAlert?: string | number | null;
  lateAlertMin?: string | number | null;
  /** The recurring template that generated the task. */
  templateId?: string | null;
}

/** From when on a template's generated tasks would be deleted. */
export interface DeleteDate {
  type: 'startDate' | 'endDate' | 'today';
  /** "YYYY-MM-DD", since the template isn't saved yet. */
  date?: string;
  displayDate: string;
}

/** Generated tasks that must not be deleted. */
export interface BlockingItems {
  type: 'timesheet' | 'completed';
  items: { number: string; date: string | null }[];
}

export interface TemplateStart {
  startDate: string;
  lastOfMonth: string | number | null;
}

export interface Asker {
  userId: string;
  userAccessId: string;
}

/** The body of a template service's `updateTemplateByItem`. */
export type ChangedItem = Asker & { itemId: string; keys: string[] };
