/*
 * Reads the time worked on one task: its timesheets, their total and whether anyone is checked in.
 * With a signal, three requests are joined into one result; without one, only the user's own
 * check-in is looked up. The plain functions beside the reader sort the list, and bring a list and
 * a total already on show up to date once a timesheet is closed, without asking the server.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { timeOf } from '@/common/Time/dateLibrary';
import { EmployeeTimesheetService, type TaskTimesheet } from './employeeTimesheetService';

/** The time worked on one ticket or inspection. */
export interface TaskTime {
  timesheets: TaskTimesheet[];
  /**
   * Missing after `readOffline`; `read` gives zeros when the server has no total.
   */
  totalTime?: { totalHours: number; totalMinutes: number };
  usersCheckedIn: boolean;
}

const compare = (a: string | null, b: string | null) => (a ?? '').localeCompare(b ?? '');

/** The latest first. */
export function sortTimesheets(sheets: readonly TaskTimesheet[]): TaskTimesheet[] {
  // Each key counts only when those before it are equal: the later day first, then names from A to
  // Z, then the later time first. The array passed in keeps its order.
  return sheets.toSorted(
    (a, b) =>
      timeOf(b.inDate) - timeOf(a.inDate) ||
      compare(a.firstName, b.firstName) ||
      compare(a.lastName, b.lastName) ||
      compare(b.inTime, a.inTime) ||
      compare(b.outTime, a.outTime),
  );
}

/**
 * The amounts come as text: '3' gives 3 and '2.7' gives 2, while null, undefined and unreadable
 * text give 0.
 */
const whole = (amount: string | null | undefined) => Math.trunc(Number(amount)) || 0;

/** The list on show after one of its timesheets was closed. */
export function updateTimesheetInList<T extends { id: string }>(sheets: readonly T[], closed: T): T[] {
  // Replaces by id and keeps the order; a timesheet that isn't in the list isn't added.
  return sheets.map((sheet) => (sheet.id === closed.id ? closed : sheet));
}

/** The total on show after a timesheet was closed. */
export function updateTotalTime(
  { totalHours, totalMinutes }: NonNullable<TaskTime['totalTime']>,
  { hoursWorked, minutesWorked }: Pick<TaskTimesheet, 'hoursWorked' | 'minutesWorked'>,
): NonNullable<TaskTime['totalTime']> {
  // Adding up in minutes carries full hours over: 1 h 50 min plus '0' and '25' makes 135 minutes,
  // so 2 h 15 min.
  const minutes = (totalHours + whole(hoursWorked)) * 60 + totalMinutes + whole(minutesWorked);
  return { totalHours: Math.floor(minutes / 60), totalMinutes: minutes % 60 };
}

@Injectable({ providedIn: 'root' })
export class TaskTimeReader {
  private readonly service = inject(EmployeeTimesheetService);
  private readonly user = inject(SignedInUser);

  async read(taskType: 'Ticket' | 'Inspection', taskTypeId: string): Promise<TaskTime> {
    const task = { taskType, taskTypeId };
    const { userId, userAccessId } = this.user;
    // If one request fails, the whole reading fails, so a list never comes without its total.
    const [sheets, totals, usersCheckedIn] = await Promise.all([
      this.service.getTimesheetsForTask({ userId, userAccessId, ...task }),
      this.service.getTotalTime(task),
      this.service.hasUsersCheckedIn(task),
    ]);
    const total = totals?.at(0);
    const totalTime = { totalHours: whole(total?.totalHours), totalMinutes: whole(total?.totalMinutes) };
    return { timesheets: sortTimesheets(sheets), totalTime, usersCheckedIn: !!usersCheckedIn };
  }

  /** Who is checked in changes by the minute, so without a signal only the user's own check-in counts. */
  async readOffline(taskType: 'Ticket' | 'Inspection', taskTypeId: string): Promise<TaskTime> {
    const { employeeId } = this.user.record;
    // A failed lookup counts as not checked in, so it raises no error here.
    const own = await this.service.isCheckedIn({ taskType, taskTypeId, employeeId }).catch(() => null);
    return { timesheets: [], usersCheckedIn: !!own?.id };
  }
}
