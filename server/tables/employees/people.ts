import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row } from '../../store/table.ts';
import { userAccess } from '../account/tables.ts';
import { employee } from './tables.ts';

/** The names of whoever has this login. */
export function personOf(records: UserRecords, accessId: unknown) {
  const access = records.get(userAccess, accessId);
  const { firstName = null, lastName = null } = records.get(employee, access?.['employeeId']) ?? {};
  return { firstName, lastName };
}

export const displayName = (row: Row | undefined) =>
  row ? [row['firstName'], row['lastName']].filter(Boolean).join(' ') : null;

export const withDisplayName = (row: Row): Row => ({ ...row, displayName: displayName(row) });
