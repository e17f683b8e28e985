import { table } from '../store/table.ts';

/** What is done for a customer: enough of it for lists, links and counts to be true. */
export const ticket = table('Tickets/Ticket', {
  columns: `
    ticketNumber name userId reportId moduleName categoryId status customerId customerBuildingId directions
    extendedData hours description isInspectionTicket templateName ticketTemplateId lateAlert lateAlertMin
    officeNotes descriptionLang descriptionEn`,
  dates: 'dateCreated scheduledDate startTime endTime statusDate',
});

export const inspection = table('Janitorial/Inspections', {
  columns: `
    name inspectionNumber userId customerId customerBuildingId isInternal inspectionStatus score budgetHours notes
    lateAlert lateAlertMin`,
  dates: 'scheduledDate startTime endTime statusDate',
});

export const checklist = table('Janitorial/Checklist', {
  columns: `
    userId userMainCategoryId buildingTypeId customerId customerBuildingId internalNotes checklistName
    originalUserMainCategoryId ticketId originalChecklistId userAccessId isResults`,
  dates: 'dateStarted',
  created: 'dateCreated',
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
