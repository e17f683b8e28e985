/*
 * Describes the people who can sign in to an account, with their trade and access flags, and
 * answers who has or uses a module. Both module lookups turn the names they are given into trades
 * first, then give access ids joined with personal data. Devices are kept in the site's own
 * records rather than the account's, because a phone can pass from one user to another.
 */
import type { Call } from '../api/call.ts';
import { table, type Row } from '../store/table.ts';
import { isOn } from '../store/values.ts';
import { bidsOf } from './bids.ts';
import { personOf } from './people.ts';
import { device } from './site.ts';
import { tradeNamed } from './trades.ts';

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
  actions: {
    getGeneralAccessData: ({ user }) => [user.access],
    // The row comes from the signed-in user and not from the body, so people can change only their
    // own language.
    updateLanguage: ({ records, user, body }) => {
      records.save(userAccess, user.accessId, { language: body['value'] });
    },
    getUsersWithModuleBids: ownersOfBids,
    getUsersWithModuleAccess: (call) => usersOfTrades(call, [call.body['module']]),
    getUsersWithAccessToModules: (call) => usersOfTrades(call, call.body['modules'] as unknown[]),
    updateDeviceInfo: ({ site, user, body: { deviceId, isFCM } }) => {
      // One phone, one user: the notices of whoever had it before stop.
      site.own.remove(device, { deviceId });
      site.own.create(device, { deviceId, isFCM, accessId: user.accessId });
    },
    removeDeviceInfo: ({ site, user, body: { deviceId } }) => {
      // Both values must match: if the phone has since gone to another user, a late removal by the
      // former one leaves the new entry alone.
      site.own.remove(device, { deviceId, accessId: user.accessId });
    },
  },
});

/** Everyone who owns bids of the trade, by access id. */
function ownersOfBids({ records, body }: Call) {
  const trade = tradeNamed(body['module']);
  // A module that is no known trade counts as having no bids, so the reply is an empty object.
  const bids = trade ? records.find(bidsOf[trade.moduleName]) : [];
  // Bid tables name the owner's column in two ways. The set keeps one entry per owner: bids of 7,
  // 7 and 9 give two people.
  const owners = new Set(bids.map((bid) => bid['userAccess_id'] ?? bid['userAccessId']));
  return Object.fromEntries(
    [...owners].map((userAccessId) => [userAccessId, { userAccessId, ...personOf(records, userAccessId) }]),
  );
}

function usersOfTrades({ records }: Call, names: unknown[]): Row[] {
  const flags = names.map((name) => tradeNamed(name)?.flag ?? '');
  // Inactive people are left out, and the rest need the flags of all the named trades, not just
  // one. An empty list of names lets every active user through.
  return records
    .find(userAccess, { isActive: '1' })
    .filter((row) => flags.every((flag) => isOn(row[flag])))
    .map(({ id }) => ({ userAccessId: id, ...personOf(records, id) }));
}
