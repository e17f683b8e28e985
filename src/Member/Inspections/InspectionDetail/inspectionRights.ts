/*
 * Yes-or-no answers from a user's right fields for the parts of an inspection's screen; a
 * restricted app rules out e-mail, time and contact info whatever else is granted.
 */
import {
  hasFullInspectionAccess,
  hasInspectionAccess,
  hasTimesheetAccess,
  isAppRestricted,
} from '@/common/Account/rights';
import { sameText } from '@/common/Utils/sameText';
import type { InspectionEntry } from '@/domain/Inspections/inspectionEntry';
import type { SessionUser } from '@/wiring/sessionUser';

type Rights = Partial<SessionUser>;

export const mayEmailInspection = (user: Rights) => hasFullInspectionAccess(user) && !isAppRestricted(user);

export const maySeeTime = (user: Rights) => !isAppRestricted(user) && hasTimesheetAccess(user);

export function maySeeContactInfo(user: Rights, isProspect: string | number | null | undefined): boolean {
  if (isAppRestricted(user)) return false;
  // Without inspection access the customer right alone decides, whatever isProspect holds.
  if (!hasInspectionAccess(user)) return user.access_customers === '1';
  // As text, 1 and '1' count alike. A missing flag becomes 'null' or 'undefined', which matches
  // neither case, so inspection access is then enough.
  const flag = String(isProspect);
  if (flag === '1') return user.access_prospects === '1';
  return flag !== '0' || user.access_customers === '1';
}

/** With only the mobile right, who has started an inspection may delete in it. */
export function hasStarted(
  user: Rights,
  entries: readonly Pick<InspectionEntry, 'historyType' | 'userAccessId'>[],
): boolean {
  const start = entries.find(({ historyType }) => historyType === 'started');
  return user.access_inspections_mobile === '1' && !!start && sameText(start.userAccessId, user.userAccessId);
}
