import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row, Table } from '../../store/table.ts';
import { userEmailLimits } from './tables.ts';

export const standardLimit = 50;

export const dayOf = (moment: string) => moment.slice(0, 10);

/** The account's own limits, and the standard one wherever it has none. */
export function limitsOf(records: UserRecords): Row {
  const own = records.first(userEmailLimits);
  const columns = userEmailLimits.columns.filter((column) => column.endsWith('Limit'));
  return Object.fromEntries(columns.map((column) => [column, own?.[column] ?? String(standardLimit)]));
}

/** The limit is the account's, so colleagues' e-mails count too. */
export const sentToday = (records: UserRecords, emails: Table): number =>
  records.countInAccount(emails, { emailDay: dayOf(new Date().toISOString()) });
