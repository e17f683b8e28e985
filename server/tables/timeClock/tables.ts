/*
 * Defines two employee time tables and says who may see, change and delete their rows. Timesheets
 * let employees at their own rows but keep the paid columns behind a right.
 */
import { anyOf, everyone, nobody, ownEmployee, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

/**
 * The row rule admits the employee too, so of these columns only employeeId and notes stay open to
 * them. A new column that affects pay belongs in guarded.
 */
export const timesheet = table('Janitorial/EmployeeTimesheet', {
  columns: 'employeeId notes',
  dates: 'inDate outDate',
  // People are paid by these. For employees they change through the clock's actions only.
  guarded: [
    {
      columns: `
        taskType taskTypeId inDate inTime inLat inLong outDate outTime outLat outLong hoursWorked minutesWorked
        accuracyIn accuracyOut approved altCheckInPhoneIn altCheckInNotesIn altCheckInPhoneOut altCheckInNotesOut
        customerNameIn buildingNameIn customerNameOut buildingNameOut is24HrCheckOut isSynced qbId
        checkInOnDesktop checkOutOnDesktop`,
      seenBy: everyone,
      changedBy: withRight('access_timekeeping_full'),
    },
  ],
  seenBy: anyOf(
    ownEmployee('employeeId'),
    withRight('access_timekeeping_full', 'access_timekeeping_view_all'),
  ),
  changedBy: anyOf(ownEmployee('employeeId'), withRight('access_timekeeping_full')),
  deletedBy: withRight('access_timekeeping_full'),
});

/**
 * There is no exception for one's own row here: changing it takes access_supervisor as well.
 */
export const timePrefs = table('Janitorial/EmployeeTimePrefs', {
  columns: `
    userId workdayBegin initialView lateAlert lateAlertMin payrollPeriod payrollStartDay payrollStartDate
    contactSupervisor primarySupervisorId daySort altCheckInPhone`,
  seenBy: everyone,
  changedBy: withRight('access_supervisor'),
  deletedBy: nobody,
});
