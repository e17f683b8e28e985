import {
  allOf,
  anyOf,
  atGrantedPlace,
  everyone,
  managers,
  nobody,
  officeStaff,
  whoChanges,
  whoSees,
  withRight,
} from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { inspectors } from '../inspections/tables.ts';

export const ticket = table('Tickets/Ticket', {
  columns: `
    ticketNumber name userId reportId moduleName categoryId status customerId customerBuildingId directions
    extendedData hours description isInspectionTicket templateName ticketTemplateId lateAlert lateAlertMin
    officeNotes descriptionLang descriptionEn`,
  dates: 'dateCreated startTime endTime statusDate',
  // It is read with the clock of its start, and comes back so in a save of the whole record.
  days: 'scheduledDate originalScheduledDate',
  seenBy: atGrantedPlace,
  // The schedule opens a ticket, to work on and complete, also for users without any right to tickets.
  changedBy: atGrantedPlace,
  // Completing an inspection may raise a ticket, whoever does it.
  addedBy: anyOf(withRight('access_tickets_full'), inspectors, (_user, row) =>
    isOn(row['isInspectionTicket']),
  ),
  deletedBy: withRight('access_tickets_full'),
});

/** The last number that the account has handed out. */
export const ticketCounter = table('Tickets/TicketCounter', {
  columns: 'lastNumber',
  seenBy: everyone,
  changedBy: everyone,
  deletedBy: nobody,
  actionsOnly: true,
});

export const ticketHistory = table('Tickets/TicketHistory', {
  columns: `
    ticketId userId userAccessId type comment anyTime commentLang commentEn
    emailId statusType daySheetEmailId daySheetStatusType`,
  dates: 'date scheduledDate startTime endTime',
  seenBy: whoSees(ticket, 'ticketId'),
  changedBy: whoChanges(ticket, 'ticketId'),
});

export const ticketImage = table('Tickets/TicketImage', {
  columns: 'ticketHistoryId name',
  seenBy: whoSees(ticketHistory, 'ticketHistoryId'),
  changedBy: whoChanges(ticketHistory, 'ticketHistoryId'),
});

export const ticketCategory = table('Tickets/TicketCategory', {
  columns: 'userid category editable defaultId',
  numbers: 'printOrder',
  seenBy: everyone,
  changedBy: managers,
});

export const ticketTemplate = table('Tickets/TicketTemplate', {
  columns: `
    userid templateName templateNumber buildingName customerId customerBuildingId categoryId scheduled frequency
    frequencyDays daysOfWeek reportId address city state zip description officeNotes directions moduleName
    extendedData lastOfMonth hours unscheduleNotes monthlyDayType descriptionLang descriptionEn lateAlert
    lateAlertMin`,
  dates: 'startDate endDate startTime endTime',
  created: 'dateCreated',
  seenBy: atGrantedPlace,
  // Whoever writes a bid may turn it into a template.
  changedBy: allOf(atGrantedPlace, officeStaff),
});
