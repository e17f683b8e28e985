import { nobody, ownLogin } from '../../rights/rules.ts';
import { table, type Table } from '../../store/table.ts';

/** What the time clock noticed, once for all who are told. */
export const alert: Table = table('Janitorial/EmployeeAlert', {
  columns: `
    userAccessId alertType triggerType triggerTypeId onCheckOut lateAlertMin lat lng accuracy distance geofence`,
  dates: 'triggerStartTime workdayCreated',
  created: 'dateCreated',
  seenBy: (_user, { id }, records) => records.count(alertStatus, { alertId: id }) > 0,
  changedBy: nobody,
});

/** One person's copy of an alert. */
export const alertStatus = table('Janitorial/EmployeeAlertStatus', {
  columns: 'userAccessId alertId isRead isArchived',
  seenBy: ownLogin('userAccessId'),
  changedBy: ownLogin('userAccessId'),
  // A copy that users made for themselves would open any alert to them.
  actionsOnly: true,
});
