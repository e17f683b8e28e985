import type { Flag } from '@/wiring/sessionUser';

export type AlertType = 'Late' | 'Offsite' | 'Denied GPS' | 'Timed Out GPS';

/** What the time clock noticed, kept once for all who are told. */
export interface EmployeeAlert {
  id: string;
  /** The employee whose time clock raised it. */
  userAccessId: string;
  alertType: AlertType;
  triggerType: 'Ticket' | 'Inspection';
  triggerTypeId: string;
  onCheckOut: Flag;
  /** UTC, ISO 8601. */
  dateCreated: string;
}

/** One user's copy of an alert. */
export interface EmployeeAlertStatus {
  id: string;
  userAccessId: string;
  alertId: string;
  isRead: Flag;
  isArchived: Flag;
}

/** An alert as its screens read it. Its id is that of the user's copy. */
export interface EmployeeAlertView extends EmployeeAlert {
  isRead: Flag;
  isArchived: Flag;
  /** The work day it belongs to. */
  workdayCreated?: string;
  /** When the task should have begun, of a "Late" alert: UTC, ISO 8601. */
  triggerStartTime?: string | null;
  lateAlertMin?: string;
  employeeId?: string;
  firstName?: string;
  lastName?: string;
  displayName?: string;
  buildingName?: string;
  number?: string;
  taskName?: string;
  triggerNumber?: string;
  triggerName?: string;
  // Of an "Offsite" alert; distances in metres, the fence as JSON text.
  lat?: string;
  lng?: string;
  accuracy?: string;
  distance?: string;
  geofence?: string;
}
