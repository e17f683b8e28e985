import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { buildingName } from '../customers/places.ts';
import { employee } from '../employees/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { ticket } from '../tickets/tables.ts';
import { alert, alertStatus } from './tables.ts';

export const alertActions = actionsOf(alert, {
  getAlertByAlertStatusId: (call) => {
    const status = ownStatus(call);
    return status && alertView(call, status);
  },
});

export const alertStatusActions = actionsOf(alertStatus, {
  getUnreadAlertsCount: unreadCount,
  checkAlertAccess: (call) => ({
    accessCheck: ownStatus(call) && isOn(call.user.access['access_alerts']) ? 1 : 0,
  }),
  pushUnreadAlertCount: (call) => {
    const count = call.body['clearBadge'] ? 0 : unreadCount(call);
    for (const to of call.devices.of(call.user.accessId)) {
      call.outbox.send({ kind: 'push', to, text: `badge ${count}` });
    }
  },
});

function unreadCount({ records, user }: Call): number {
  return records.count(alertStatus, { userAccessId: user.accessId, isRead: '0', isArchived: '0' });
}

function ownStatus({ records, user, body }: Call): Row | undefined {
  return records.first(alertStatus, { id: body['alertStatusId'], userAccessId: user.accessId });
}

/** The alert as its screen reads it, with the employee and the task it is about. */
function alertView({ records }: Call, { id, alertId, isRead, isArchived }: Row): Row {
  const row = records.get(alert, alertId)!;
  const person = records.get(employee, records.get(userAccess, row['userAccessId'])?.['employeeId']);
  const isTicket = row['triggerType'] === 'Ticket';
  const task = records.get(isTicket ? ticket : inspection, row['triggerTypeId']);
  const number = task?.[isTicket ? 'ticketNumber' : 'inspectionNumber'] ?? null;
  const { firstName = null, lastName = null } = person ?? {};
  return {
    ...row,
    id,
    isRead,
    isArchived,
    employeeId: person?.['id'] ?? null,
    firstName,
    lastName,
    displayName: `${firstName} ${lastName}`,
    buildingName: task ? buildingName(records, task) : null,
    number,
    triggerNumber: number,
    taskName: task?.['name'] ?? null,
    triggerName: task?.['name'] ?? null,
  };
}
