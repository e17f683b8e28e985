import { newRequestKey } from '@/common/Requests/requestKey';
import type { LocalStorageService } from '@/common/Utils/localStorageService';
import type { SessionUser } from '@/wiring/sessionUser';
import {
  desktopAppConst,
  mobileAppConst,
  selectedUserConst,
  signInIdConst,
  userConst,
  userIdConst,
} from '@/wiring/storageKeys';

/** What the sign-in page answers: the user, and the password that the phone app keeps apart from the record. */
export type SignInRecord = SessionUser & { password: string };

/** From here on every screen knows who is signed in. */
export function storeSignIn(storage: LocalStorageService, record: SignInRecord, isMobileApp: boolean): void {
  const { password: _, ...user } = record;
  storage.set(userConst, user);
  storage.set(userIdConst, user.userid);
  if (isMobileApp) storage.set(signInIdConst, newRequestKey());
  storage.set(mobileAppConst, isMobileApp ? 'Y' : 'N');
  storage.set(desktopAppConst, 'N');
  storage.set(selectedUserConst, user.userAccessId);
}
