import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { Asker, TaskStatus } from './task';

/** A ticket or an inspection in the schedule of a day. */
export interface ScheduleEntry {
  id: string;
  taskType: 'Ticket' | 'Inspection';
  taskNumber: string;
  name: string | null;
  customer: string | null;
  building: string | null;
  /** Empty for a task without a day. */
  scheduledDate: string | null;
  /** Moments in UTC; without them the task may be done at any time. */
  startTime: string | null;
  endTime: string | null;
  status: TaskStatus;
  /** Of the latest timesheet on the task. It runs while there is no `outTime`. */
  inTime: string | null;
  outTime: string | null;
}

/** In the order in which the phone's cached answers have these fields. */
export interface DayScheduleQuery extends Asker {
  /** "YYYY-MM-DD" */
  selectedDate: string;
  /** By the names of the server's columns, such as "ea.employeeId". */
  filters: Record<string, string>;
  getTimesheetCount: false;
  employeeFilter: 'unassigned' | null;
  statusSelect: 'Today' | 'Unscheduled' | null;
  hasBuildingRestrictions: string | undefined;
}

/** A task that was completed without a signal is ticked in the schedule too. `column` is where its status is kept. */
export const scheduleWithChange =
  (column: 'status' | 'inspectionStatus') =>
  (entries: ScheduleEntry[], { kind, target, fields }: Change): ScheduleEntry[] => {
    const status = fields[column] as TaskStatus | undefined;
    if (kind !== 'save' || !status) return entries;
    return entries.map((entry) => (sameText(entry.id, target) ? { ...entry, status } : entry));
  };
