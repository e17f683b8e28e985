import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { EmployeeAlertView } from './employeeAlert';

export type AlertFlags = Pick<EmployeeAlertView, 'isRead' | 'isArchived'>;

/** What each action makes of the user's copy of an alert. */
export const flagsAfter = {
  markRead: { isRead: '1' },
  markUnread: { isRead: '0' },
  markArchived: { isArchived: '1' },
  markActive: { isArchived: '0' },
} satisfies Record<string, Partial<AlertFlags>>;

export type AlertAction = keyof typeof flagsAfter;

/** The alerts of a day, of the active or the archived ones, after an action that they may not know yet. */
export function alertsWithChange(
  alerts: EmployeeAlertView[],
  { target, fields }: Pick<Change, 'target' | 'fields'>,
  { isArchived }: { isArchived: 0 | 1 },
): EmployeeAlertView[] {
  if (target === 'archiveAll') return isArchived ? alerts : [];
  const flags: Partial<AlertFlags> | undefined = flagsAfter[target as AlertAction];
  const changed = flags && alerts.find(({ id }) => sameText(id, fields['id'] as string));
  if (!changed) return alerts;
  const after = { ...changed, ...flags };
  return sameText(after.isArchived, isArchived)
    ? alerts.map((alert) => (alert === changed ? after : alert))
    : alerts.filter((alert) => alert !== changed);
}
