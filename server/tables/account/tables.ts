import { accessFlags } from '../../rights/accessFlags.ts';
import { anyOf, everyone, managers, nobody, ownLogin } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

/** The accounts: a company and its preferences. The site keeps them; a user's own is `user.company`. */
export const users = table('Janitorial/Users', {
  columns: `
    companyname companyPhone address city state zip country email contactfirstname contactlastname title
    logo logoNum unitType trackGPS applyAdjustments
    dateFormat_bid numFormatThou_bid numFormatDec_bid
    dateFormat_invoice numFormatThou_invoice numFormatDec_invoice`,
  seenBy: nobody,
  changedBy: nobody,
});

/** One row for each person who may sign in to an account. */
export const userAccess = table('Janitorial/UserAccess', {
  columns: `
    employeeId role language isActive isAppRestricted hasBuildingRestrictions askFollowUp
    ${accessFlags.join(' ')}`,
  guarded: [{ columns: 'username', seenBy: anyOf(managers, ownLogin('id')) }],
  seenBy: everyone,
  changedBy: ownLogin('id'),
  // A plain save would let users give themselves rights.
  actionsOnly: true,
});

/** How long each person has used the app, for the question how they like it. */
export const userStats = table('Janitorial/UserStats', {
  columns: 'userAccessId reviewedApp',
  dates: 'appLoginFirst appLoginLast',
  seenBy: ownLogin('userAccessId'),
  changedBy: ownLogin('userAccessId'),
});

/** What a building-restricted user may see. A grant without a building is one of the customer's own building. */
export const userBuildingAccess = table('Janitorial/UserBuildingAccess', {
  columns: 'userAccessId customerId customerBuildingId',
  seenBy: anyOf(managers, ownLogin('userAccessId')),
  changedBy: nobody,
});

/** Whose bids of a trade a user with a custom role may open, beside their own. */
export const crossUserAccess = table('Janitorial/CrossUserAccess', {
  columns: 'userAccessId userToAccessId page',
  seenBy: anyOf(managers, ownLogin('userAccessId')),
  changedBy: nobody,
});

export const calendarPrefs = table('Calendar/User_CalendarPreferences', {
  columns: 'userAccess_id phpTimeZone',
  seenBy: ownLogin('userAccess_id'),
  changedBy: nobody,
});

export const currency = table('Janitorial/currency', {
  columns: 'xml1 xml2',
  seenBy: everyone,
  changedBy: nobody,
});
