import type { Call } from '../api/call.ts';
import { table, type Value } from '../store/table.ts';
import { isOn } from '../store/values.ts';

/** What a building-restricted user may see. A grant without a building is one of the customer's own building. */
export const userBuildingAccess = table('Janitorial/UserBuildingAccess', {
  columns: 'userAccessId customerId customerBuildingId',
  readOnly: true,
  actions: {
    getBuildingsForUser: ({ records, user }) =>
      records.find(userBuildingAccess, { userAccessId: user.accessId }),
    isBuildingAllowed: ({ records, user, body: { customerId, customerBuildingId } }) => {
      const building = Number(customerBuildingId)
        ? { customerBuildingId }
        : { customerId, customerBuildingId: null };
      return records.count(userBuildingAccess, { userAccessId: user.accessId, ...building }) > 0;
    },
    removeCustomerBuildings,
  },
});

/** No grants at all means no limit, so whoever loses the last one keeps a grant of nothing. */
function removeCustomerBuildings({ records, body }: Call) {
  const { customerId } = body;
  const losers = new Set(
    records.find(userBuildingAccess, { customerId }).map((grant) => grant['userAccessId']),
  );
  records.together(() => {
    records.remove(userBuildingAccess, { customerId });
    for (const userAccessId of losers) {
      if (records.count(userBuildingAccess, { userAccessId })) continue;
      records.create(userBuildingAccess, { userAccessId, customerId: '0' });
    }
  });
}

/** A user limited to some buildings, who may also change none of them. */
export function isLimited({ user }: Call): boolean {
  return isOn(user.access['hasBuildingRestrictions']);
}

/** Tells which places a user sees: all of them, or for a restricted user those they were granted. */
export function visiblePlaces(call: Call): (customerId: Value, buildingId?: Value) => boolean {
  if (!isLimited(call)) return () => true;
  const grants = call.records.find(userBuildingAccess, { userAccessId: call.user.accessId });
  if (!grants.length) return () => true;
  return (customerId, buildingId) =>
    grants.some((grant) =>
      buildingId
        ? grant['customerBuildingId'] === buildingId
        : !grant['customerBuildingId'] && grant['customerId'] === customerId,
    );
}
