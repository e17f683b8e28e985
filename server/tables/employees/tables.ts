import { accountOwner, anyOf, everyone, managers, ownEmployee, withRight } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

export const employee = table('Janitorial/Employee', {
  columns: `
    userId isActive isUser employeeType colorCode firstName lastName title mobile other email hasPhoto photoNum`,
  guarded: [
    {
      columns: 'street city state zip wage hireDate lastDay notes qbId',
      seenBy: anyOf(ownEmployee('id'), withRight('access_employees_full')),
    },
  ],
  seenBy: everyone,
  // The app changes no employee. Whoever could would set the owner's mobile, and get the owner's recovery codes.
  changedBy: accountOwner,
});

/** `assignedType` is "Ticket", "Inspection", "TicketTemplate" or "InspectionTemplate". */
export const assignment = table('Janitorial/EmployeeAssignments', {
  columns: 'employeeId assignedId assignedType',
  seenBy: everyone,
  changedBy: withRight('access_schedules_full'),
  actionsOnly: true,
});

/** Whom the staff may call or text: up to two of an account. `timePrefs` names the one who is shown. */
export const supervisor = table('Janitorial/EmployeeSupervisor', {
  columns: 'userId position name mobile note callSupervisor textSupervisor',
  seenBy: everyone,
  changedBy: withRight('access_supervisor'),
});

/** The account's link to the accounting package, with the keys to its API. */
export const accountingLink = table('Janitorial/QBConnect', {
  columns: 'userId isConnected realmId authToken refreshToken syncTimesheets',
  dates: 'dateConnected dateDisconnected dateSynced',
  seenBy: managers,
  changedBy: managers,
});

export const accountingError = table('Janitorial/QBSyncErrors', {
  columns: 'userId errorId svId qbId qbStatus qbCode errorMessage',
  dates: 'errorDate',
  seenBy: managers,
  changedBy: managers,
});
