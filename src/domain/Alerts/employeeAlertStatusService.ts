import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import type { EmployeeAlertStatus } from './employeeAlert';

@Injectable({ providedIn: 'root' })
export class EmployeeAlertStatusService extends Resource<EmployeeAlertStatus> {
  constructor() {
    super('Janitorial/EmployeeAlertStatus', ['id', 'userAccessId', 'alertId', 'isRead', 'isArchived']);
  }

  readonly getUnreadAlertsCount = this.read<
    { userAccessId: string; hasBuildingRestrictions?: string },
    number | string
  >('getUnreadAlertsCount');

  /** Whether this login may see the alert: 1 when it may. */
  readonly checkAlertAccess = this.read<
    { alertStatusId: string; userAccessId: string },
    { accessCheck: number | string }
  >('checkAlertAccess');

  /** The server sends the user's unread count to the phone, as the number on the app's icon. */
  readonly pushUnreadAlertCount = this.write<{ userAccessId: string; clearBadge?: true }>(
    'pushUnreadAlertCount',
  );
}
