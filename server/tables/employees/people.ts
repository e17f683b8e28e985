import type { UserRecords } from '../../rights/userRecords.ts';
import { userAccess } from '../account/tables.ts';
import { employee } from './tables.ts';

/** The names of whoever has this login. */
export function personOf(records: UserRecords, accessId: unknown) {
  const access = records.get(userAccess, accessId);
  const { firstName = null, lastName = null } = records.get(employee, access?.['employeeId']) ?? {};
  return { firstName, lastName };
}
