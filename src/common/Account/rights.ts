import { sameText } from '@/common/Utils/sameText';
import type { SessionUser } from '@/wiring/sessionUser';

// The rights that more than one subject asks about, as rules. A screen asks SignedInUser.

/** Nobody has no rights and no limits. */
type Rights = Partial<SessionUser> | null;

/** Staff who may use only schedules and timesheets. */
export function isAppRestricted(user: Rights): boolean {
  return sameText(user?.isAppRestricted, '1');
}

/** Such a user sees only what they were granted, and changes no customer or building. */
export function isLimitedToBuildings(user: Rights): boolean {
  return sameText(user?.hasBuildingRestrictions, '1');
}

export function mayEditChecklists(user: Rights): boolean {
  return user?.role === 'master' || user?.access_checklists_full === '1';
}

export function maySeeChecklists(user: Rights): boolean {
  return mayEditChecklists(user) || hasChecklistRight(user);
}

/** One of the two rights to checklists, which an owner may lack too. */
export function hasChecklistRight(user: Rights): boolean {
  return user?.access_checklists_full === '1' || user?.access_checklists_read_only === '1';
}

export function hasFullTicketAccess(user: Rights): boolean {
  return user?.access_tickets_full === '1';
}

export function hasTicketAccess(user: Rights): boolean {
  return hasFullTicketAccess(user) || user?.access_tickets_mobile === '1';
}

export function hasFullInspectionAccess(user: Rights): boolean {
  return user?.access_inspections_full === '1';
}

export function hasInspectionAccess(user: Rights): boolean {
  return hasFullInspectionAccess(user) || user?.access_inspections_mobile === '1';
}

export function maySeeEmployees(user: Rights): boolean {
  return user?.access_employees_full === '1' || user?.access_employees_read_only === '1';
}

/** May choose whose schedule is shown. */
export function hasScheduleAccess(user: Rights): boolean {
  return user?.access_schedules_full === '1' || user?.access_schedules_view_all === '1';
}

export function hasTimesheetAccess(user: Rights): boolean {
  return user?.access_timekeeping_full === '1' || user?.access_timekeeping_view_all === '1';
}
