import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { employee } from './tables.ts';

export const employeeActions = actionsOf(employee, {
  getEmployeeByUserAccessId: ({ records, body }) =>
    records.get(employee, records.get(userAccess, body['userAccessId'])?.['employeeId']),
  getEmployeesByUserId: named,
  getActiveEmployees: (call) => named(call).filter((row) => isOn(row['isActive'])),
  getEmployeeName: ({ records, body }) => displayName(records.get(employee, body['id'])),
  getEmployeeContactInfo: (call) => named(call).find((row) => row['id'] === String(call.body['id'])),
});

function named({ records }: Call): Row[] {
  const rows = records.find(employee, {}, { sort: 'firstName' });
  return rows.map((row) => ({ ...row, displayName: displayName(row) }));
}

function displayName(row: Row | undefined) {
  return row ? `${row['firstName']} ${row['lastName']}` : null;
}
