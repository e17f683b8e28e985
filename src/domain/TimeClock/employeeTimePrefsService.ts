import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { ClockTime, WallClockDate } from '@/common/Time/wallClock';
import { isBeforeWorkday } from '@/common/Time/workday';
import type { Flag } from '@/wiring/sessionUser';

/** How an account keeps its time. */
export interface EmployeeTimePrefs {
  id: string;
  userId: string;
  /** When the work day starts, "HH:mm:ss". */
  workdayBegin: string;
}

export interface ContactSupervisor {
  /** Whether staff may contact a supervisor from the app. */
  contactSupervisor: Flag;
  primarySupervisorId: string | null;
}

@Injectable({ providedIn: 'root' })
export class EmployeeTimePrefsService extends Resource<EmployeeTimePrefs> {
  constructor() {
    super('Janitorial/EmployeeTimePrefs', ['id', 'userId', 'workdayBegin']);
  }

  /** When the account's work day starts, "HH:mm:ss". */
  readonly getWorkday = this.read<{ userId: string; userAccessId: string }, string>('getWorkday');
  readonly getContactSupervisor = this.read<{ userid: string }, ContactSupervisor[]>('getContactSupervisor');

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
}
