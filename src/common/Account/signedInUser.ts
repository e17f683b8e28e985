import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import type { SessionUser } from '@/wiring/sessionUser';
import { userConst } from '@/wiring/storageKeys';
import { isAppRestricted, isLimitedToBuildings } from './rights';

export class NobodySignedIn extends Error {
  override readonly name = 'NobodySignedIn';
}

/**
 * Who is signed in. Read from local storage each time, since a page of the web site may change the record there.
 * The record and the ids throw NobodySignedIn, so that no request goes out with an empty id; code that also runs
 * before a sign-in, or after an `await`, asks `find()`.
 */
@Injectable({ providedIn: 'root' })
export class SignedInUser {
  private readonly storage = inject(LocalStorageService);

  find(): SessionUser | null {
    return this.storage.get(userConst);
  }

  get record(): SessionUser {
    const user = this.find();
    if (!user) throw new NobodySignedIn('Nobody is signed in');
    return user;
  }

  /** The account, which all its people share. */
  get userId(): string {
    return this.record.userid;
  }

  /** The person. */
  get userAccessId(): string {
    return this.record.userAccessId;
  }

  /** For the site pages that take it in their body. Without one they refuse. */
  get token(): string | undefined {
    return this.find()?.token;
  }

  get isAppRestricted(): boolean {
    return isAppRestricted(this.find());
  }

  get isLimitedToBuildings(): boolean {
    return isLimitedToBuildings(this.find());
  }

  /** For a reply that comes late: whether the person who asked is still the one who is signed in. */
  is(userAccessId: string | undefined): boolean {
    return !!userAccessId && this.find()?.userAccessId === userAccessId;
  }

  /** Changes the fields given; after a log-out, nothing. */
  update(fields: Partial<SessionUser>): void {
    const user = this.find();
    if (user) this.storage.set(userConst, { ...user, ...fields });
  }
}
