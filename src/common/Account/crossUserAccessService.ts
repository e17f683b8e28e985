import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';

export interface CrossUserAccess {
  userToAccessId: string;
  firstName: string;
  lastName: string;
}

/** Which other users somebody with a custom role may act for, trade by trade. */
@Injectable({ providedIn: 'root' })
export class CrossUserAccessService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/CrossUserAccess', ['id']);
  }

  readonly getUsersToAccess_byPage = this.read<{ userAccessId: string; page: string }, CrossUserAccess[]>(
    'getUsersToAccess_byPage',
  );
  readonly getUsersWithAccessibleBids = this.read<object, unknown>('getUsersWithAccessibleBids');
  readonly getUserAccessForUser = this.read<object, unknown>('getUserAccessForUser');
  readonly saveCrossUserAccessForUser = this.write<object>('saveCrossUserAccessForUser', anyRecord);
}
