import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { clockIn, type ZoneName } from '@/common/Time/dateLibrary';
import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';
import { isBeforeWorkday } from '@/common/Time/workday';
import type { Asker } from '@/domain/Tasks/task';
import type { Flag } from '@/wiring/sessionUser';

/** How an account keeps its time. */
export interface EmployeeTimePrefs {
  id: string;
  userId: string;
  /** When the work day starts, "HH:mm:ss". */
  workdayBegin: string;
  initialView: string | null;
  /** What a ticket that an inspection creates starts with. */
  lateAlert: Flag;
  lateAlertMin: string | null;
  payrollPeriod: 'Weekly' | 'Every 2 Weeks' | 'Twice a month' | 'Monthly' | 'None';
  /** "Sunday" to "Saturday". */
  payrollStartDay: string | null;
  /** On which one of the two-weekly periods started. */
  payrollStartDate: string | null;
  /** Whether staff may contact a supervisor from the app. */
  contactSupervisor: Flag;
  primarySupervisorId: string | null;
  daySort: string | null;
  altCheckInPhone: string | null;
}

export type ContactSupervisor = Pick<EmployeeTimePrefs, 'contactSupervisor' | 'primarySupervisorId'>;

@Injectable({ providedIn: 'root' })
export class EmployeeTimePrefsService extends Resource<EmployeeTimePrefs> {
  constructor() {
    super('Janitorial/EmployeeTimePrefs', [
      'id',
      'userId',
      'workdayBegin',
      'initialView',
      'lateAlert',
      'lateAlertMin',
      'payrollPeriod',
      'payrollStartDay',
      'payrollStartDate',
      'contactSupervisor',
      'primarySupervisorId',
      'daySort',
      'altCheckInPhone',
    ]);
  }

  private readonly readWorkday = this.read<Asker, string>('getWorkday');
  /** By user. */
  private readonly lastWorkdays = new Map<string, string>();

  /**
   * When the account's work day starts, "HH:mm:ss", as last read if it can't be read now: with days that begin at
   * midnight, a night shift could not check in after it.
   */
  async getWorkday(asker: Asker): Promise<string> {
    const { userAccessId } = asker;
    try {
      this.lastWorkdays.set(userAccessId, await this.readWorkday(asker));
    } catch (error) {
      if (!this.lastWorkdays.has(userAccessId)) throw error;
    }
    return this.lastWorkdays.get(userAccessId)!;
  }

  readonly getLateAlerts = this.read<
    { userId: string },
    Pick<EmployeeTimePrefs, 'lateAlert' | 'lateAlertMin'>[]
  >('getLateAlerts');

  // These two spell the account's id in lower case.
  readonly getContactSupervisor = this.read<{ userid: string }, ContactSupervisor[]>('getContactSupervisor');
  readonly saveContactSupervisor = this.write<{
    userid: number;
    contactSupervisor: 0 | 1;
    primarySupervisorId: string | null;
  }>('saveContactSupervisor', ['userid']);

  // For the web site's own screens.
  readonly getEmployeeTimePrefsByUserId = this.read<object, unknown>('getEmployeeTimePrefsByUserId');
  readonly getInitialView = this.read<object, unknown>('getInitialView');
  readonly getDaySort = this.read<object, unknown>('getDaySort');
  readonly setDaySort = this.write<object>('setDaySort', anyRecord);
  readonly updateLateAlerts = this.write<object>('updateLateAlerts', anyRecord);

  /** Whether something that starts at this time of the scheduled date belongs to the work day before. */
  detectPrevWorkday(
    scheduledDate: WallClockDate | null | undefined,
    startTime: WallClockDate | ClockTime | null | undefined,
    workdayPref: string | null | undefined,
  ): boolean {
    return !!scheduledDate && isBeforeWorkday(startTime, workdayPref);
  }

  /** Whether a moment, as its date shows it, belongs to the work day before. */
  detectPrevWorkdayHasTime(
    date: WallClockDate | null | undefined,
    workdayPref: string | null | undefined,
  ): boolean {
    return isBeforeWorkday(date, workdayPref);
  }
  /** The same for a moment, on the clocks of the zone that comes with it. */
  detectPrevWorkdayMoment(
    value: { moment: Date; zone: ZoneName } | null | undefined,
    workdayPref: string | null | undefined,
  ): boolean {
    return !!value && isBeforeWorkday(clockIn(value.moment, value.zone), workdayPref);
  }
}
