import { table } from '../../store/table.ts';

/** What the time clock noticed, once for all who are told. */
export const alert = table('Janitorial/EmployeeAlert', {
  columns: `
    userAccessId alertType triggerType triggerTypeId onCheckOut lateAlertMin lat lng accuracy distance geofence`,
  dates: 'triggerStartTime workdayCreated',
  created: 'dateCreated',
});

/** One person's copy of an alert. */
export const alertStatus = table('Janitorial/EmployeeAlertStatus', {
  columns: 'userAccessId alertId isRead isArchived',
  isVisible: ({ user }, row) => row['userAccessId'] === user.accessId,
});
