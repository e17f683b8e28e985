/*
 * Defines the tables of work done for customers and the lists of tickets, inspections and
 * checklists. The three list actions share one path: `listed` finds the rows, drops those at
 * places the user may not see, and adds the building's name and a display date. Each action passes
 * a small function that gives the row the field names of its own list.
 */
import type { Call } from '../api/call.ts';
import { table, type Row, type Table, type Value } from '../store/table.ts';
import { visiblePlaces } from './buildingAccess.ts';
import { buildingName } from './links.ts';

/** What is done for a customer: enough of it for lists, links and counts to be true. */
export const ticket = table('Tickets/Ticket', {
  columns: `
    ticketNumber name userId reportId moduleName categoryId status customerId customerBuildingId directions
    extendedData hours description isInspectionTicket templateName ticketTemplateId lateAlert lateAlertMin
    officeNotes descriptionLang descriptionEn`,
  dates: 'dateCreated scheduledDate startTime endTime statusDate',
  actions: {
    // The three lists spell the building's field differently: buildingName here, building for
    // inspections and buildingname for checklists. Unifying them would change the replies.
    getTicketsByUser: (call) => listed(call, ticket, (row, building) => ({ ...row, buildingName: building })),
  },
});

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin`,
  dates: 'scheduledDate startTime endTime statusDate',
  actions: {
    // The state is stored as inspectionStatus but listed as status too, so both names are in the
    // reply.
    getInspectionsByUser: (call) =>
      listed(call, inspection, (row, building) => ({ ...row, building, status: row['inspectionStatus'] })),
  },
});

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
  actions: {
    getChecklistsByUser: (call) =>
      listed(call, checklist, (row, building) => ({ ...row, buildingname: building })),
  },
});

export const timesheet = table('Janitorial/EmployeeTimesheet', {
  columns: `
    employeeId taskType taskTypeId inTime inLat inLong outTime outLat outLong hoursWorked minutesWorked notes
    accuracyIn accuracyOut approved altCheckInPhoneIn altCheckInNotesIn altCheckInPhoneOut altCheckInNotesOut
    customerNameIn buildingNameIn customerNameOut buildingNameOut is24HrCheckOut isSynced qbId
    checkInOnDesktop checkOutOnDesktop`,
  dates: 'inDate outDate',
});

export const invoice = table('Invoice/Invoice', {
  columns: 'userId number customerId customerBuildingId status total',
});

/** The rows at places that the user sees, each with its building's name and the date it is listed under. */
function listed(call: Call, work: Table, toRow: (row: Row, building: Value) => Row): Row[] {
  // Worked out once for the call, then asked for each row.
  const isVisible = visiblePlaces(call);
  return call.records
    .find(work)
    .filter((row) => isVisible(row['customerId'], row['customerBuildingId']))
    .map((row) => {
      // The date of the last status wins over the planned one. A ticket scheduled for 3 May with
      // no status date is listed under 3 May. Checklists declare neither column, so theirs is
      // null.
      const displayDate = row['statusDate'] ?? row['scheduledDate'] ?? null;
      // displayDate comes last, so it wins over a field of that name from toRow.
      return { ...toRow(row, buildingName(call.records, row)), displayDate };
    });
}
