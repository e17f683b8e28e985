import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { Resource } from '@/common/Requests/resource';
import { EmployeeTimePrefsService } from '@/domain/TimeClock/employeeTimePrefsService';
import { toSupervisorData, type EmployeeSupervisor, type SupervisorData } from './supervisor';

/** Whom the staff may call or text: up to two people of an account. */
@Injectable({ providedIn: 'root' })
export class EmployeeSupervisorService extends Resource<EmployeeSupervisor> {
  private readonly timePrefs = inject(EmployeeTimePrefsService);
  private readonly user = inject(SignedInUser);

  constructor() {
    super('Janitorial/EmployeeSupervisor', [
      'id',
      'userId',
      'position',
      'name',
      'mobile',
      'note',
      'callSupervisor',
      'textSupervisor',
    ]);
  }

  readonly getSupervisorsWithUserId = this.list<{ userId: string }>('getSupervisorsWithUserId');
  /** The one that the staff are shown; no row when none is named. */
  readonly getPrimarySupervisorWithUserId = this.list<{ userId: string }>('getPrimarySupervisorWithUserId');

  async getSupervisorData(): Promise<SupervisorData> {
    const { userId } = this.user;
    const [stored, [prefs]] = await Promise.all([
      this.getSupervisorsWithUserId({ userId }),
      this.timePrefs.getContactSupervisor({ userid: userId }),
    ]);
    return toSupervisorData(userId, stored, prefs);
  }
}
