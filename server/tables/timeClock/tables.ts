import { table } from '../../store/table.ts';

export const timesheet = table('Janitorial/EmployeeTimesheet', {
  columns: `
    employeeId taskType taskTypeId inTime inLat inLong outTime outLat outLong hoursWorked minutesWorked notes
    accuracyIn accuracyOut approved altCheckInPhoneIn altCheckInNotesIn altCheckInPhoneOut altCheckInNotesOut
    customerNameIn buildingNameIn customerNameOut buildingNameOut is24HrCheckOut isSynced qbId
    checkInOnDesktop checkOutOnDesktop`,
  dates: 'inDate outDate',
});

export const timePrefs = table('Janitorial/EmployeeTimePrefs', {
  columns: `
    userId workdayBegin initialView lateAlert lateAlertMin payrollPeriod payrollStartDay payrollStartDate
    contactSupervisor primarySupervisorId daySort altCheckInPhone`,
});
