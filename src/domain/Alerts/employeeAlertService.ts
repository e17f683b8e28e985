import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { EmployeeAlert, EmployeeAlertView } from './employeeAlert';

@Injectable({ providedIn: 'root' })
export class EmployeeAlertService extends Resource<EmployeeAlert> {
  constructor() {
    super('Janitorial/EmployeeAlert', [
      'id',
      'userAccessId',
      'alertType',
      'triggerType',
      'triggerTypeId',
      'onCheckOut',
      'dateCreated',
    ]);
  }

  readonly getAlertByAlertStatusId = this.read<
    { alertStatusId: string; userAccessId: string },
    EmployeeAlertView
  >('getAlertByAlertStatusId');
}
