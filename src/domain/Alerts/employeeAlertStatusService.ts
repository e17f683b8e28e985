import { inject, Injectable } from '@angular/core';
import type { RowFilters } from '@/common/Lists/rowFilter';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import { CachedLists } from '@/offline/cachedLists';
import type { Flag } from '@/wiring/sessionUser';
import { alertsWithChange } from './alertFlags';
import type { EmployeeAlertStatus, EmployeeAlertView } from './employeeAlert';

/** One day of the list, with its position in the whole list, counted from 1. */
export interface AlertDateHeader {
  /** The work day, as an ISO text. */
  date: string;
  rowNum: number;
}

export type AlertFilters = RowFilters<Pick<EmployeeAlertView, 'alertType' | 'onCheckOut'>>;

/** What a list of alerts is asked with. */
interface AlertQuery {
  userId: string;
  userAccessId: string;
  filters: AlertFilters | null;
  isArchived: 0 | 1;
}

@Injectable({ providedIn: 'root' })
export class EmployeeAlertStatusService extends Resource<EmployeeAlertStatus> {
  constructor() {
    super('Janitorial/EmployeeAlertStatus', ['id', 'userAccessId', 'alertId', 'isRead', 'isArchived']);
  }

  readonly getUnreadAlertsCount = this.read<
    { userAccessId: string; hasBuildingRestrictions?: string },
    number | string
  >('getUnreadAlertsCount');

  readonly getDateHeaders = this.read<
    AlertQuery & { start: number; end: number; dateFilters: null },
    AlertDateHeader[]
  >('getDateHeaders');
  readonly getAlertsForDate = inject(CachedLists).follow(
    this.read<AlertQuery & { inDate: string; hasBuildingRestrictions?: Flag }, EmployeeAlertView[]>(
      'getAlertsForDate',
    ),
    { tables: [this.address], apply: alertsWithChange },
  );

  // Each takes the id of the user's copy.
  readonly markRead = this.write<{ id: string }>('markRead', ['id']);
  readonly markUnread = this.write<{ id: string }>('markUnread', ['id']);
  readonly markArchived = this.write<{ id: string }>('markArchived', ['id']);
  readonly markActive = this.write<{ id: string }>('markActive', ['id']);
  /** Takes the user's own access id. */
  readonly archiveAll = this.write<{ id: string }>('archiveAll', ['id']);

  /** Whether this login may see the alert: 1 when it may. */
  readonly checkAlertAccess = this.read<
    { alertStatusId: string; userAccessId: string },
    { accessCheck: number | string }
  >('checkAlertAccess');

  /** The server sends the user's unread count to the phone, as the number on the app's icon. */
  readonly pushUnreadAlertCount = this.write<{ userAccessId: string; clearBadge?: true }>(
    'pushUnreadAlertCount',
    ['userAccessId'],
  );

  // No screen calls these.
  readonly getAlertInfo = this.read<object, unknown>('getAlertInfo');
  readonly archiveAllForEmployee = this.write<object>('archiveAllForEmployee', anyRecord);
  readonly batchMarkRead = this.write<object>('batchMarkRead', anyRecord);
  readonly batchMarkUnread = this.write<object>('batchMarkUnread', anyRecord);
  readonly batchMarkArchived = this.write<object>('batchMarkArchived', anyRecord);
  readonly batchMarkActive = this.write<object>('batchMarkActive', anyRecord);
}
