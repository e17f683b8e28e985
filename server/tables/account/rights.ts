import type { Call } from '../../api/call.ts';
import type { Value } from '../../store/table.ts';
import { isOn, sameId } from '../../store/values.ts';
import { crossUserAccess, userBuildingAccess } from './tables.ts';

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

/** Whether the user may see another login's bids of a trade, named by its `moduleName`. */
export function mayOpenBids({ records, user }: Call, accessId: Value, page: string): boolean {
  if (user.isManager || sameId(accessId, user.accessId)) return true;
  return records.count(crossUserAccess, { userAccessId: user.accessId, userToAccessId: accessId, page }) > 0;
}
