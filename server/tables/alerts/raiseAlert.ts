/*
 * Stores an alert once and makes an unread copy for each recipient, returning the copies and not
 * the alert. The alert is created first, because the copies need its id and the check of rights is
 * made against the stored row. Restricted app users are passed over.
 */
import { isGranted } from '../../rights/rules.ts';
import { grantsOf } from '../../session/signedIn.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { userAccess } from '../account/tables.ts';
import { alert, alertStatus } from './tables.ts';

/** Keeps an alert and gives a copy of it to everybody who handles alerts and may see its building. */
export function raiseAlert(records: Records, fields: Fields): Row[] {
  const row = records.create(alert, fields);
  return records
    .find(userAccess, { isActive: '1', access_alerts: '1' })
    .filter((access) => !isOn(access['isAppRestricted']) && isGranted(grantsOf(records, access), row))
    .map(({ id }) =>
      records.create(alertStatus, { userAccessId: id, alertId: row['id'], isRead: '0', isArchived: '0' }),
    );
}

/**
 * Archived copies don't count, even if they were never read.
 */
export const countUnread = (records: Pick<Records, 'count'>, userAccessId: unknown) =>
  records.count(alertStatus, { userAccessId, isRead: '0', isArchived: '0' });
