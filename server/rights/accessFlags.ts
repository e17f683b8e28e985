/**
 * Names the access rights as literal tuples, so that one list serves at runtime and as the source
 * of the `AccessFlag` type. The trades' flags are spread into the full list, so one added there
 * belongs to both.
 */
export const tradeFlags = [
  'access_janitorial',
  'access_carpet',
  'access_maidService',
  'access_moving',
  'access_construction',
  'access_tile',
  'access_window',
  'access_disinfect',
] as const;

/** What a login may be allowed, each a column of its row in `UserAccess`. */
export const accessFlags = [
  'access_customers',
  'access_prospects',
  'access_tickets_full',
  'access_tickets_mobile',
  'access_inspections_full',
  'access_inspections_mobile',
  'access_schedules_full',
  'access_schedules_view_all',
  'access_timekeeping_full',
  'access_timekeeping_view_all',
  'access_employees_full',
  'access_employees_read_only',
  'access_checklists_full',
  'access_checklists_read_only',
  'access_reports_checklists',
  'access_supervisor',
  'access_alerts',
  'access_alarms_full',
  'access_alarms_read_only',
  'access_checkIn_general',
  'access_checkIn_travel',
  'access_contactInfo',
  ...tradeFlags,
] as const;

/**
 * A union of the literal names, which `as const` keeps from widening to plain `string`.
 */
export type AccessFlag = (typeof accessFlags)[number];
