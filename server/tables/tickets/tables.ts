import { table } from '../../store/table.ts';

export const ticket = table('Tickets/Ticket', {
  columns: `
    ticketNumber name userId reportId moduleName categoryId status customerId customerBuildingId directions
    extendedData hours description isInspectionTicket templateName ticketTemplateId lateAlert lateAlertMin
    officeNotes descriptionLang descriptionEn`,
  dates: 'dateCreated scheduledDate startTime endTime statusDate',
});
