import { formatTime } from '@/common/Filters/formatTime';
import { clockIn, momentOf, readMoment, type ZoneName } from '@/common/Time/dateLibrary';
import { readTime } from '@/common/Time/wallClock';
import { whole } from '@/domain/Schedules/workedTime';
import type { TaskType } from './touchedTimesheet';

/** The record as it travels. Moments and times are in UTC, positions in degrees and accuracies in metres, as texts. */
export const timesheetFields = [
  'id',
  'employeeId',
  'taskType',
  'taskTypeId',
  'inDate',
  'inTime',
  'inLat',
  'inLong',
  'outDate',
  'outTime',
  'outLat',
  'outLong',
  'hoursWorked',
  'minutesWorked',
  'notes',
  'accuracyIn',
  'accuracyOut',
  'approved',
  'altCheckInPhoneIn',
  'altCheckInNotesIn',
  'altCheckInPhoneOut',
  'altCheckInNotesOut',
  'customerNameIn',
  'buildingNameIn',
  'customerNameOut',
  'buildingNameOut',
  'is24HrCheckOut',
  'isSynced',
  'qbId',
  'checkInOnDesktop',
  'checkOutOnDesktop',
] as const;

/**
 * One stretch of work of one employee on one task. The server stamps its times; it is open until it has an
 * `outTime` or worked time, and an employee has one open timesheet at most.
 */
export interface EmployeeTimesheet extends Record<(typeof timesheetFields)[number], string | null> {
  id: string;
  employeeId: string;
  taskType: TaskType;
}

/** A timesheet in the list of a day. */
export interface TimesheetListRow extends EmployeeTimesheet {
  taskName: string | null;
  /** The task's. */
  number: string | null;
  customerName: string | null;
  secondaryBuilding: string | null;
  /** The employee's name. */
  displayName: string;
}

/** What is known of a timesheet on the clock. */
export type OpenTimesheet = Pick<
  EmployeeTimesheet,
  'id' | 'taskType' | 'taskTypeId' | 'inDate' | 'inTime'
> & {
  /** The task's number, for whoever asks for the current timesheet. */
  itemNumber?: string | null;
};

/** Whether the employee is still at work. Worked time that was entered without a clock has no check-out either. */
export const isOpen = ({
  outTime,
  hoursWorked,
  minutesWorked,
}: Pick<EmployeeTimesheet, 'outTime' | 'hoursWorked' | 'minutesWorked'>): boolean =>
  !outTime && !whole(hoursWorked) && !whole(minutesWorked);

/** Only tickets and inspections are records with a place, and can be completed. */
export function hasRealTaskType<T extends { taskType: TaskType }>(
  timesheet: T | null | undefined,
): timesheet is T & { taskType: 'Ticket' | 'Inspection' } {
  return timesheet?.taskType === 'Ticket' || timesheet?.taskType === 'Inspection';
}

/** The moment of a check-in or check-out. Its date may be the day alone or the whole moment. */
export function stampedAt(date: string, time: string | null): Date {
  const day = readMoment(date);
  return time ? momentOf({ ...clockIn(day, 'UTC'), ...readTime(time), millisecond: 0 }, 'UTC') : day;
}

/** The time of a check-in or check-out in the zone, such as "3:05p". */
export function stampText(date: string | null, time: string | null, zone: ZoneName): string {
  return date && time ? formatTime(clockIn(stampedAt(date, time), zone)) : '';
}

/** Milliseconds since a check-in, in whole seconds. Never below 0, as it would be on a phone whose clock is slow. */
export function getTimeElapsed(
  inDate: string | null | undefined,
  inTime: string | null | undefined,
  now = new Date(),
): number {
  if (!inDate || !inTime) return 0;
  return Math.max(0, Math.floor((now.getTime() - stampedAt(inDate, inTime).getTime()) / 1000) * 1000) || 0;
}

export function buildEmployeeList<T extends { isActive: unknown }>(employees: readonly T[]): T[] {
  return employees.filter(({ isActive }) => Number(isActive) === 1);
}
