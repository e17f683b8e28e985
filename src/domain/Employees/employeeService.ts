import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { Flag } from '@/wiring/sessionUser';

export interface Employee {
  id: string;
  userId: string;
  firstName: string;
  lastName: string;
  email: string;
  mobile: string;
  hasPhoto: Flag;
  /** The number under which the present photo is kept once a new one replaces it. */
  photoNum: string | null;
}

@Injectable({ providedIn: 'root' })
export class EmployeeService extends Resource<Employee> {
  constructor() {
    super('Janitorial/Employee', [
      'id',
      'userId',
      'firstName',
      'lastName',
      'email',
      'mobile',
      'hasPhoto',
      'photoNum',
    ]);
  }

  /** The employee who signs in with this login; nothing when there is none. */
  readonly getEmployeeByUserAccessId = this.read<{ userAccessId: string }, Employee | null>(
    'getEmployeeByUserAccessId',
  );
}
