import type { Site } from '../../site.ts';
import { ticket } from '../../tables/tickets/tables.ts';
import { brightside } from '../account/people.ts';
import { daysFromNow } from '../days.ts';

/** Tickets of yesterday, today and tomorrow. */
export function demoTickets(site: Site) {
  const records = site.records(brightside);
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
  tickets.forEach((row, at) => {
    const times = {
      dateCreated: daysFromNow(-3),
      scheduledDate: daysFromNow(at - 1),
      startTime: daysFromNow(at - 1),
    };
    records.create(ticket, { ...open, ...row, ...times, ticketNumber: String(1001 + at) }, String(701 + at));
  });
}
