import type { Site } from '../../site.ts';
import { raiseAlert } from '../../tables/alerts/raiseAlert.ts';
import { alertStatus } from '../../tables/alerts/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

/** The alerts that the tickets raised. */
export function demoAlerts(site: Site) {
  const records = site.records(brightside);
  const task = { userAccessId: '64', triggerType: 'Ticket', onCheckOut: '0', lateAlertMin: '15' };
  const alerts = [
    { alertType: 'Late', triggerTypeId: '701', triggerStartTime: daysFromNow(-1) },
    { alertType: 'Denied GPS', triggerTypeId: '702' },
    { alertType: 'Timed Out GPS', triggerTypeId: '703' },
  ];
  alerts.forEach((row, at) => {
    const created = daysFromNow(-1 + at / 4);
    raiseAlert(records, { ...task, ...row, dateCreated: created, workdayCreated: created });
  });
  records.save(alertStatus, 1, { isRead: '1' });
}
