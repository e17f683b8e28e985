import { inject, Injectable } from '@angular/core';
import { toBody } from '@/common/Requests/requestBody';
import { IS_SECRET } from '@/common/Requests/requestContext';
import { Resource } from '@/common/Requests/resource';
import { SitePages } from '@/common/Requests/sitePages';
import { anyRecord } from '@/common/Requests/subject';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { Language, SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { SignedInUser } from './signedInUser';

export interface AccountUser {
  userAccessId: string;
  firstName: string;
  lastName: string;
}

export interface DeviceOwner {
  userAccessId: string;
  deviceId: string;
}

type StoredUser = SessionUser & { username?: string; password?: string };

/** Users that own bids of a trade, by access id. */
export type UsersWithBids = Record<string, AccountUser>;

/** The users of the account: who they are, what they may open, and where their notices go. */
@Injectable({ providedIn: 'root' })
export class UserAccessService extends Resource<{ id: string }> {
  private readonly pages = inject(SitePages);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);

  constructor() {
    super('Janitorial/UserAccess', ['id']);
  }

  readonly getUsersWithModuleBids = this.read<{ userId: string; module: string }, UsersWithBids>(
    'getUsersWithModuleBids',
  );
  readonly getUsersWithModuleAccess = this.read<
    { userId: string; module: string },
    (AccountUser & { id: string })[]
  >('getUsersWithModuleAccess');
  readonly getUsersWithAccessToModules = this.read<
    { userId: string; modules: string[] },
    { userAccessId: string }[]
  >('getUsersWithAccessToModules');
  readonly getGeneralAccessData = this.read<{ accessId: string }, { language: Language }[]>(
    'getGeneralAccessData',
  );
  readonly updateLanguage = this.write<{ userAccessId: string; value: Language }>('updateLanguage', [
    'userAccessId',
  ]);
  readonly clearAltCheckInPin = this.write<{ userAccessId: string }>('clearAltCheckInPin', ['userAccessId']);

  /** Ties the device's push registration to the user, and takes it away from whoever had it. */
  readonly updateDeviceInfo = this.write<DeviceOwner & { isFCM: boolean }>('updateDeviceInfo', [
    'userAccessId',
    'deviceId',
  ]);
  /** Queued, it would arrive after the next sign-in has tied the phone again. */
  readonly removeDeviceInfo = this.live<DeviceOwner>('removeDeviceInfo');

  // Offered by the server; no screen asks for them yet.
  readonly view = this.read<object, unknown>('view');
  readonly getUsersForAccount = this.read<object, unknown>('getUsersForAccount');
  readonly isUsernameUnique = this.read<object, unknown>('isUsernameUnique');
  readonly getCrossUserList = this.read<object, unknown>('getCrossUserList');
  readonly getAccessIdsForParent = this.read<object, unknown>('getAccessIdsForParent');
  readonly getMasterUser_forEmail = this.read<object, unknown>('getMasterUser_forEmail');
  readonly getMasterUser_byAccount = this.read<object, unknown>('getMasterUser_byAccount');
  readonly getMasterUserName_byAccount = this.read<object, unknown>('getMasterUserName_byAccount');
  readonly getUserAccessForEmployee = this.read<object, unknown>('getUserAccessForEmployee');
  readonly getEmployeeId = this.read<object, unknown>('getEmployeeId');
  readonly updateUser = this.live<object>('updateUser');
  readonly updateAdminAlertAccess = this.write<object>('updateAdminAlertAccess', anyRecord);
  readonly updateUsername = this.write<object>('updateUsername', anyRecord);
  readonly updateAskFollowUp = this.write<object>('updateAskFollowUp', anyRecord);
  readonly saveNewUser = this.live<object>('saveNewUser');
  readonly checkChangePassword = this.live<object>('checkChangePassword');
  readonly clearPassword = this.live<object>('clearPassword');
  readonly checkAltCheckInPin = this.live<object>('checkAltCheckInPin');

  /** Reads the signed-in user's record anew. */
  async resetUser(): Promise<SessionUser> {
    const { userAccessId, token, username } = this.user.record as StoredUser;
    const { password: _, ...record } = await this.server.read<StoredUser>({
      method: 'POST',
      url: `${this.address}/getUserCredentialsToStore`,
      body: toBody({ userAccessId }),
      flags: [IS_SECRET],
    });
    const user: StoredUser = { ...record, username, token };
    this.storage.set(userConst, user);
    return user;
  }

  /** Web site only. */
  changeUser(accessId: string): Promise<string> {
    return this.pages.postForm('/member/preferences/janitorial/?task=myProposalPreferences', {
      changeUserViewed: "'Y'",
      userToAccessId: accessId,
    });
  }

  generateAltCheckInPin(): Promise<string> {
    const body = { token: this.user.token, userId: this.user.userId };
    return this.pages.postJson('/employees/generatePin.php', body, [IS_SECRET]);
  }
}
