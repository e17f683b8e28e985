import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

interface OfTask {
  taskType: 'Ticket' | 'Inspection';
  taskTypeId: string;
}

/** A timesheet as the Time tab of its task shows it. Its dates are moments in UTC. */
export interface TaskTimesheet {
  id: string;
  displayDate: string | null;
  displayName: string;
  firstName: string | null;
  lastName: string | null;
  inDate: string | null;
  inTime: string | null;
  outDate: string | null;
  /** Null while the employee is checked in. */
  outTime: string | null;
  hoursWorked: string | null;
  minutesWorked: string | null;
  notes: string | null;
}

@Injectable({ providedIn: 'root' })
export class EmployeeTimesheetService extends Resource<object> {
  constructor() {
    super('Janitorial/EmployeeTimesheet', []);
  }

  readonly getTimesheetsForTask = this.read<
    OfTask & { userId: string; userAccessId: string },
    TaskTimesheet[]
  >('getTimesheetsForTask');
  /** No row for a task without time. */
  readonly getTotalTime = this.read<OfTask, { totalHours: string | null; totalMinutes: string | null }[]>(
    'getTotalTime',
  );
  readonly hasUsersCheckedIn = this.read<OfTask, boolean>('hasUsersCheckedIn');
}
