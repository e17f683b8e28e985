import type { Change } from '@/common/Requests/changes';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import { recordsWithChange, withRows } from '@/offline/listRules';

interface RowOfBid {
  id: Id;
  reportId?: Id;
}

/** The rows that a bid has in a table, after one of the user's writes to it. They are made only with a signal. */
export function rowsOfBidWithChange<T extends RowOfBid>(
  rows: T[],
  change: Change,
  { reportId }: { reportId: string },
): T[] {
  const { kind, target, fields, saved } = change;
  const isOfBid = sameText(fields['reportId'] as Id | undefined, reportId);
  if (isOfBid && saved && kind === 'create') {
    const { id } = saved.data as T;
    return withRows([{ ...(fields as unknown as T), id }])(Array.isArray(rows) ? rows : []);
  }
  if (isOfBid && target.startsWith('removeAll')) return [];
  return recordsWithChange(rows, change);
}
