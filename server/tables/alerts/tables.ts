import { allOf, atGrantedPlace, nobody, ownLogin, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

/** What the time clock noticed, once for all who are told. */
export const alert = table('Janitorial/EmployeeAlert', {
  columns: `
    userAccessId alertType triggerType triggerTypeId customerId customerBuildingId onCheckOut lateAlertMin
    lat lng accuracy distance geofence`,
  dates: 'triggerStartTime',
  days: 'workdayCreated',
  created: 'dateCreated',
  seenBy: allOf(withRight('access_alerts'), atGrantedPlace),
  changedBy: nobody,
});

/** One person's copy of an alert. */
export const alertStatus = table('Janitorial/EmployeeAlertStatus', {
  columns: 'userAccessId alertId isRead isArchived',
  seenBy: ownLogin('userAccessId'),
  changedBy: ownLogin('userAccessId'),
  // A copy that users made for themselves would tell them of any alert.
  actionsOnly: true,
});
