import { table } from '../../store/table.ts';

/** The accounts: a company and its preferences. The site keeps them, so that one can be opened. */
export const users = table('Janitorial/Users', {
  columns: `
    companyname companyPhone address city state zip country email contactfirstname contactlastname title
    logo logoNum unitType trackGPS
    dateFormat_bid numFormatThou_bid numFormatDec_bid
    dateFormat_invoice numFormatThou_invoice numFormatDec_invoice`,
  readOnly: true,
});

export const accessFlags = `
  access_customers access_prospects access_tickets_full access_tickets_mobile access_inspections_full
  access_inspections_mobile access_schedules_full access_schedules_view_all access_timekeeping_full
  access_timekeeping_view_all access_employees_full access_employees_read_only access_checklists_full
  access_checklists_read_only access_reports_checklists access_supervisor access_alerts access_alarms_full
  access_alarms_read_only access_checkIn_general access_checkIn_travel access_contactInfo
  access_janitorial access_carpet access_maidService access_moving access_construction access_tile
  access_window access_disinfect`
  .trim()
  .split(/\s+/);

/** One row for each person who may sign in to an account. */
export const userAccess = table('Janitorial/UserAccess', {
  columns: `
    employeeId username role language isActive isAppRestricted hasBuildingRestrictions askFollowUp
    ${accessFlags.join(' ')}`,
  readOnly: true,
});

/** How long each person has used the app, for the question how they like it. */
export const userStats = table('Janitorial/UserStats', {
  columns: 'userAccessId reviewedApp',
  dates: 'appLoginFirst appLoginLast',
  readOnly: true,
});

/** What a building-restricted user may see. A grant without a building is one of the customer's own building. */
export const userBuildingAccess = table('Janitorial/UserBuildingAccess', {
  columns: 'userAccessId customerId customerBuildingId',
  readOnly: true,
});

/** Whose bids of a trade a user with a custom role may open, beside their own. */
export const crossUserAccess = table('Janitorial/CrossUserAccess', {
  columns: 'userAccessId userToAccessId page',
  readOnly: true,
});

export const calendarPrefs = table('Calendar/User_CalendarPreferences', {
  columns: 'userAccess_id phpTimeZone',
  readOnly: true,
});

export const currency = table('Janitorial/currency', {
  columns: 'xml1 xml2',
  readOnly: true,
});
