/*
 * Answers the app's questions about logins: who holds a module, whose bids may be opened and which
 * buildings are granted, and keeps a login's language and devices. Handlers about the asking user
 * take the access id from the session's `user`, not from the body. Module names sent by the app go
 * through `tradeNamed` before they select a flag, a bids table or a page. Several replies add the
 * person's details with `personOf`, so that the app can show names beside ids.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';
import { bidsOf, ownerOf } from '../bids/tables.ts';
import { tradeNamed } from '../bids/trades.ts';
import { customer } from '../customers/tables.ts';
import { personOf } from '../employees/people.ts';
import { crossUserAccess, userAccess, userBuildingAccess } from './tables.ts';

export const userAccessActions = actionsOf(userAccess, {
  getGeneralAccessData: ({ user }) => [user.access],
  updateLanguage: ({ records, user, body }) => {
    records.save(userAccess, user.accessId, { language: body['value'] });
  },
  getUsersWithModuleBids: ownersOfBids,
  getUsersWithModuleAccess: (call) => usersOfTrades(call, [call.body['module']]),
  getUsersWithAccessToModules: (call) => usersOfTrades(call, call.body['modules'] as unknown[]),
  updateDeviceInfo: ({ devices, user, body }) =>
    devices.register(user.accessId, body['deviceId'], body['isFCM']),
  removeDeviceInfo: ({ devices, user, body }) => devices.unregister(user.accessId, body['deviceId']),
});

/** The owners of the trade's bids that the user may open, by access id. */
function ownersOfBids({ records, body }: Call) {
  // An unknown module gives an empty object, not a refusal. The set keeps one entry for an owner
  // of several bids.
  const trade = tradeNamed(body['module']);
  const bids = trade ? records.find(bidsOf[trade.moduleName]) : [];
  const owners = new Set(bids.map(ownerOf));
  return Object.fromEntries(
    [...owners].map((userAccessId) => [userAccessId, { userAccessId, ...personOf(records, userAccessId) }]),
  );
}

function usersOfTrades({ records }: Call, names: unknown[]): Row[] {
  // A name that is no trade becomes the flag '', which no row has switched on, so one unknown
  // module empties the whole reply. An empty list of names filters nothing and returns every
  // active login found.
  const flags = names.map((name) => tradeNamed(name)?.flag ?? '');
  return records
    .find(userAccess, { isActive: '1' })
    .filter((row) => flags.every((flag) => isOn(row[flag])))
    .map(({ id }) => ({ id, userAccessId: id, ...personOf(records, id) }));
}

export const userBuildingAccessActions = actionsOf(userBuildingAccess, {
  getBuildingsForUser: ({ records, user }) =>
    records.find(userBuildingAccess, { userAccessId: user.accessId }),
  isBuildingAllowed: ({ records, user, body: { customerId, customerBuildingId } }) => {
    // A building id that is missing, 0 or not a number turns the question to the customer's own
    // building. For customer 5 and building '0' the search is for customer 5 with a null building;
    // for building '12' it is for that building alone.
    const building = Number(customerBuildingId)
      ? { customerBuildingId }
      : { customerId, customerBuildingId: null };
    return records.count(userBuildingAccess, { userAccessId: user.accessId, ...building }) > 0;
  },
  removeCustomerBuildings,
});

/** No grants at all means no limit, so whoever loses the last one keeps a grant of nothing. */
function removeCustomerBuildings({ records, body }: Call) {
  const { customerId } = body;
  if (!records.get(customer, customerId)) return;
  const all = records.forChangeOf(customer, customerId);
  // The losers must be collected before the removal, because afterwards no row tells who they
  // were.
  const losers = new Set(all.find(userBuildingAccess, { customerId }).map((grant) => grant['userAccessId']));
  all.remove(userBuildingAccess, { customerId });
  for (const userAccessId of losers) {
    if (all.count(userBuildingAccess, { userAccessId })) continue;
    // Customer '0' stands for no place. Without this row `visiblePlaces` would find no grants for
    // a restricted user and show them every place.
    all.create(userBuildingAccess, { userAccessId, customerId: '0' });
  }
}

export const crossUserAccessActions = actionsOf(crossUserAccess, {
  getUsersToAccess_byPage: ({ records, user, body }) =>
    records
      .find(crossUserAccess, {
        userAccessId: user.accessId,
        page: tradeNamed(body['page'])?.moduleName ?? '',
      })
      .map(({ userToAccessId }) => ({ userToAccessId, ...personOf(records, userToAccessId) })),
});
