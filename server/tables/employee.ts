/*
 * Defines the employee table and the actions that look people up, by login, by id or as a list.
 * The list actions share one sorted list with display names and narrow it down.
 */
import type { Call } from '../api/call.ts';
import { table, type Row } from '../store/table.ts';
import { isOn } from '../store/values.ts';
import { userAccess } from './userAccess.ts';

export const employee = table('Janitorial/Employee', {
  columns: `
    userId isActive isUser employeeType colorCode firstName lastName title street city state zip mobile other
    email wage hireDate lastDay notes hasPhoto photoNum qbId`,
  // Recovery codes go to an employee's e-mail and mobile, so not everybody may set them.
  isChangeable: ({ user }) => user.isManager || isOn(user.access['access_employees_full']),
  actions: {
    // A login only points to its employee, so the login is read first.
    getEmployeeByUserAccessId: ({ records, body }) =>
      records.get(employee, records.get(userAccess, body['userAccessId'])?.['employeeId']),
    getEmployeesByUserId: named,
    getActiveEmployees: (call) => named(call).filter((row) => isOn(row['isActive'])),
    getEmployeeName: ({ records, body }) => displayName(records.get(employee, body['id'])),
    // Ids in rows are text, so an id sent as the number 7 is turned into "7" before comparing.
    getEmployeeContactInfo: (call) => named(call).find((row) => row['id'] === String(call.body['id'])),
  },
});

function named({ records }: Call): Row[] {
  const rows = records.find(employee, {}, { sort: 'firstName' });
  return rows.map((row) => ({ ...row, displayName: displayName(row) }));
}

/**
 * Gives null for an employee who isn't found.
 */
function displayName(row: Row | undefined) {
  return row ? `${row['firstName']} ${row['lastName']}` : null;
}
