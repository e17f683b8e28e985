import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

/** One grant of a user limited to some buildings. Without a building id it is for the customer's own building. */
export interface UserBuildingAccess {
  customerId: string;
  customerBuildingId?: string | number | null;
}

/** Which buildings a limited user may see. No grant at all means no limit. */
@Injectable({ providedIn: 'root' })
export class BuildingAccessService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/UserBuildingAccess', ['id']);
  }

  readonly getBuildingsForUser = this.read<{ userAccessId: string }, UserBuildingAccess[]>(
    'getBuildingsForUser',
  );
  readonly isBuildingAllowed = this.read<
    { userAccessId: string; customerId: string; customerBuildingId: string | null },
    boolean
  >('isBuildingAllowed');
  readonly removeCustomerBuildings = this.write<{ customerId: string }>('removeCustomerBuildings', [
    'customerId',
  ]);
  readonly saveBuildingAccess = this.write<object>('saveBuildingAccess', anyRecord);
}
