import { inject, Injectable } from '@angular/core';
import { Changes } from '@/common/Requests/changes';
import { Resource } from '@/common/Requests/resource';
import type { Asker } from '@/domain/Tasks/task';
import { CachedLists } from '@/offline/cachedLists';
import type { Flag } from '@/wiring/sessionUser';
import { currentWithChange, dayWithChange, onTaskWithChange } from './clockChanges';
import {
  timesheetFields,
  type EmployeeTimesheet,
  type OpenTimesheet,
  type TimesheetListRow,
} from './employeeTimesheet';
import type { TaskType, TouchedTimesheet } from './touchedTimesheet';

interface OfTask {
  taskType: 'Ticket' | 'Inspection';
  taskTypeId: string;
}

/** A timesheet as the Time tab of its task shows it. Its dates are moments in UTC. */
export interface TaskTimesheet {
  id: string;
  employeeId: string;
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
  /** "1" when the time clock noticed something, such as a check-in far from the building. */
  hasAlerts?: string;
  /** How the employee checked in: with a position, or by phone. */
  iconType?: 'location' | 'altCheckIn' | null;
}

export interface NewTimesheet {
  employeeId: string;
  taskType: TaskType;
  /** Null for general work and travel. */
  taskTypeId: string | null;
  inLat: null;
  inLong: null;
  checkInOnDesktop: Flag;
}

export interface ClosedTimesheet extends TouchedTimesheet {
  taskTypeId: string | null;
}

interface DayOfTimesheets extends Asker {
  /** "YYYY/MM/DD 00:00:00" */
  inDate: string;
  hasBuildingRestrictions: 0;
  filters: unknown;
  customerFilter: null;
  buildingFilter: null;
}

/** The fences, as JSON texts, of the places where a timesheet's task may be. */
export interface TimesheetGeofence {
  /** Set when the task is at a further building of its customer, whose fence is the secondary one. */
  ticketBuildingId: string | null;
  inspectionBuildingId: string | null;
  primaryGeofence: string | null;
  secondaryGeofence: string | null;
}

@Injectable({ providedIn: 'root' })
export class EmployeeTimesheetService extends Resource<EmployeeTimesheet> {
  private readonly changes = inject(Changes);

  constructor() {
    super('Janitorial/EmployeeTimesheet', timesheetFields);
  }

  // The server stamps the moment, so neither may wait for a connection.
  readonly openTimesheet = this.live<NewTimesheet, { id: string }>('openTimesheet');
  /** All that the employee has open, on whatever task. */
  readonly closeOpenTimesheets = this.live<
    { employeeId: string; checkOutOnDesktop: Flag },
    ClosedTimesheet[]
  >('closeOpenTimesheets');

  /** Tells of each check-in and check-out made here. Gives the function that ends it. */
  whenClockChanges(listener: () => void): () => void {
    return this.changes.listen([this.address], ({ target }) => {
      if (target === 'openTimesheet' || target === 'closeOpenTimesheets') listener();
    });
  }

  readonly updateInCoordinates = this.write<{
    id: string;
    inLat: string;
    inLong: string;
    accuracyIn: string;
  }>('updateInCoordinates', ['id']);
  readonly updateOutCoordinates = this.write<{
    id: string;
    outLat: string;
    outLong: string;
    accuracyOut: string;
  }>('updateOutCoordinates', ['id']);

  /** The employee's open timesheet on that task, or nothing. */
  readonly isCheckedIn = inject(CachedLists).follow(
    this.record<OfTask & { employeeId: string }, OpenTimesheet>('isCheckedIn'),
    { tables: [this.address], apply: onTaskWithChange },
  );
  /** The employee's open timesheets, on whatever task. */
  readonly getCurrentTimesheet = inject(CachedLists).follow(
    this.read<{ employeeId: string }, (EmployeeTimesheet & OpenTimesheet)[]>('getCurrentTimesheet'),
    { tables: [this.address], apply: currentWithChange },
  );
  readonly hasUsersCheckedIn = this.read<OfTask, boolean>('hasUsersCheckedIn');
  /** One number: how many people are checked in on the task whose id is given. */
  readonly getCheckedInUserCount = this.read<{ id: string; taskType: TaskType }, [number | string]>(
    'getCheckedInUserCount',
  );

  readonly getTimesheetsForTask = this.read<OfTask & Asker, TaskTimesheet[]>('getTimesheetsForTask');
  /** No row for a task without time. */
  readonly getTotalTime = this.read<OfTask, { totalHours: string | null; totalMinutes: string | null }[]>(
    'getTotalTime',
  );
  /** Those of a work day. */
  readonly getTimesheetsForDate = inject(CachedLists).follow(
    this.read<DayOfTimesheets, TimesheetListRow[]>('getTimesheetsForDate'),
    { tables: [this.address], apply: dayWithChange },
  );
  readonly getTimesheetGeoFence = this.read<{ timesheetId: string }, TimesheetGeofence[]>(
    'getTimesheetGeoFence',
  );

  // For the web site's own screens.
  readonly view = this.read<object, unknown>('view');
  readonly getCheckedInTotal = this.read<object, unknown>('getCheckedInTotal');
  readonly isItemCheckedIn = this.read<object, unknown>('isItemCheckedIn');
  readonly getTimeCheckedIn = this.read<object, unknown>('getTimeCheckedIn');
  readonly getDateHeaders = this.read<object, unknown>('getDateHeaders');
  readonly getTimesheetForList = this.read<object, unknown>('getTimesheetForList');
  readonly isEmployeeCheckedIn = this.read<object, unknown>('isEmployeeCheckedIn');
  readonly getPayrollTimesheets = this.read<object, unknown>('getPayrollTimesheets');
  readonly getTimesheetsWithinRange = this.read<object, unknown>('getTimesheetsWithinRange');
  readonly getTimesheetsForQB = this.read<object, unknown>('getTimesheetsForQB');
  readonly countCheckedIn = this.read<object, unknown>('countCheckedIn');
  readonly countUnapprovedPayroll = this.read<object, unknown>('countUnapprovedPayroll');
  readonly getTimeInDateRange = this.read<object, unknown>('getTimeInDateRange');
  readonly getTopTimesheet = this.read<object, unknown>('getTopTimesheet');
  readonly getMostRecentTimesheetSync = this.read<object, unknown>('getMostRecentTimesheetSync');
  readonly deleteTimesheet = this.live<object>('deleteTimesheet');
  /** A single one, whoever's it is. */
  readonly closeTimesheet = this.live<
    { id: string; hoursWorked: number; minutesWorked: number; checkOutOnDesktop: Flag },
    Partial<EmployeeTimesheet>
  >('closeTimesheet');
  readonly approveTimesheets = this.live<object>('approveTimesheets');
}
