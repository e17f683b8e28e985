import { anyOf, atGrantedPlace, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { inspectors } from '../inspections/tables.ts';

export const ticket = table('Tickets/Ticket', {
  columns: `
    ticketNumber name userId reportId moduleName categoryId status customerId customerBuildingId directions
    extendedData hours description isInspectionTicket templateName ticketTemplateId lateAlert lateAlertMin
    officeNotes descriptionLang descriptionEn`,
  dates: 'dateCreated scheduledDate startTime endTime statusDate',
  seenBy: atGrantedPlace,
  // The schedule opens a ticket, to work on and complete, also for users without any right to tickets.
  changedBy: atGrantedPlace,
  // Completing an inspection may raise a ticket.
  addedBy: anyOf(withRight('access_tickets_full'), inspectors),
  deletedBy: withRight('access_tickets_full'),
});
