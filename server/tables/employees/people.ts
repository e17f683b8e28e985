import type { Records } from '../../store/records.ts';
import { userAccess } from '../account/tables.ts';
import { employee } from './tables.ts';

/** The names of whoever has this login. */
export function personOf(records: Records, accessId: unknown) {
  const access = records.get(userAccess, accessId);
  const { firstName = null, lastName = null } = records.get(employee, access?.['employeeId']) ?? {};
  return { firstName, lastName };
}
