/*
 * Turns logins and employee rows into names: a login leads to its `userAccess` row, and that to
 * the employee.
 */
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row } from '../../store/table.ts';
import { userAccess } from '../account/tables.ts';
import { employee } from './tables.ts';

/** The names of whoever has this login. */
export function personOf(records: UserRecords, accessId: unknown) {
  const access = records.get(userAccess, accessId);
  // A login without an employee gives two nulls instead of failing.
  const { firstName = null, lastName = null } = records.get(employee, access?.['employeeId']) ?? {};
  return { firstName, lastName };
}

/** Whoever has this login, as time lines name them. */
export function fullName(records: UserRecords, accessId: unknown): string | null {
  const { firstName, lastName } = personOf(records, accessId);
  return firstName ? `${firstName} ${lastName}` : null;
}

/**
 * Empty parts are dropped before joining, so a lone first name gets no trailing space.
 */
export const displayName = (row: Row | undefined) =>
  row ? [row['firstName'], row['lastName']].filter(Boolean).join(' ') : null;

export const withDisplayName = (row: Row): Row => ({ ...row, displayName: displayName(row) });
