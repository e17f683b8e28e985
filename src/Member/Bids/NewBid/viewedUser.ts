import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { selectedUserConst, viewUserConst } from '@/wiring/storageKeys';

/** The access id of the user whose bids are on show. It is stored twice, and each screen goes by one of the keys. */
@Injectable({ providedIn: 'root' })
export class ViewedUser {
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);

  get selectedUser(): string {
    return this.storage.get(selectedUserConst) || this.user.userAccessId;
  }

  get viewUser(): string {
    return this.storage.get(viewUserConst) || this.user.userAccessId;
  }

  showOwnBids(): void {
    this.storage.set(viewUserConst, this.user.userAccessId);
    this.storage.set(selectedUserConst, this.user.userAccessId);
  }
}
