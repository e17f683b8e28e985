/*
 * Fills the account with a small fixed week: three tickets, an inspection, a checklist, a
 * timesheet and three alerts. The rows refer to each other by ids that are set here, 701 to 703
 * for tickets and 801 to 803 for alerts. Dates are offsets in days from now, and fractions give
 * hours.
 */
import type { Site } from '../site.ts';
import { alert, alertStatus } from '../tables/alerts.ts';
import { inspectionPrefs } from '../tables/preferences.ts';
import { checklist, inspection, ticket, timesheet } from '../tables/work.ts';
import { daysFromNow } from './days.ts';
import { brightside } from './people.ts';

/** A week of the company's work, and the alerts that it raised. */
export function work(site: Site) {
  const records = site.records(brightside);
  records.create(inspectionPrefs, { scoreGoal: '85', useAutoTicketCreation: '1', historyCount: '4' });

  const open = { status: 'Open', moduleName: null, hours: '2', lateAlert: '1', lateAlertMin: '15' };
  const tickets = [
    { name: 'Strip and wax the lobby', customerId: '12', description: 'Use the quiet machine.' },
    { name: 'Wash the windows', customerId: '12', customerBuildingId: '13', description: 'Inside only.' },
    {
      name: 'Turnover of House B',
      customerId: '112',
      customerBuildingId: '14',
      description: 'Keys at the desk.',
    },
  ];
  // The position dates the ticket: yesterday, today and tomorrow, in the order of the list.
  tickets.forEach((row, at) => {
    const times = {
      dateCreated: daysFromNow(-3),
      scheduledDate: daysFromNow(at - 1),
      startTime: daysFromNow(at - 1),
    };
    records.create(ticket, { ...open, ...row, ...times, ticketNumber: String(1001 + at) }, String(701 + at));
  });
  records.create(inspection, {
    name: 'Monthly walk-through',
    inspectionNumber: '201',
    customerId: '12',
    inspectionStatus: 'Open',
    isInternal: '0',
    scheduledDate: daysFromNow(2),
  });
  records.create(checklist, { checklistName: 'Evening round', customerId: '112', isResults: '0' });
  // From -1 to -0.9 is a tenth of a day, 2.4 hours, which has to agree with the 2 hours and 24
  // minutes below.
  records.create(timesheet, {
    employeeId: '84',
    taskType: 'Ticket',
    taskTypeId: '701',
    inDate: daysFromNow(-1),
    outDate: daysFromNow(-0.9),
    hoursWorked: '2',
    minutesWorked: '24',
  });

  const task = { userAccessId: '64', triggerType: 'Ticket', onCheckOut: '0', lateAlertMin: '15' };
  // The late alert's start time is that of ticket 701, which the loop above also put at -1.
  const alerts = [
    { alertType: 'Late', triggerTypeId: '701', triggerStartTime: daysFromNow(-1) },
    { alertType: 'Denied GPS', triggerTypeId: '702' },
    { alertType: 'Timed Out GPS', triggerTypeId: '703' },
  ];
  alerts.forEach((row, at) => {
    // A quarter of a day apart: -1, -0.75 and -0.5.
    const created = daysFromNow(-1 + at / 4);
    records.create(
      alert,
      { ...task, ...row, dateCreated: created, workdayCreated: created },
      String(801 + at),
    );
    // Read and archived are kept per user, so three alerts make nine rows. Only user 61 has read
    // one, the first.
    for (const userAccessId of ['61', '62', '65']) {
      const isRead = at === 0 && userAccessId === '61' ? '1' : '0';
      records.create(alertStatus, { userAccessId, alertId: String(801 + at), isRead, isArchived: '0' });
    }
  });
}
