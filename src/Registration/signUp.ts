import { inject, Injectable, signal } from '@angular/core';
import { Transition } from '@uirouter/angular';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { affiliateConst } from '@/wiring/storageKeys';
import { emptyAccount, type SignUpAccount } from './signUpAccount';

/** What the pages of the sign-up share. Provided by their frame, so that it lasts while they come and go. */
@Injectable()
export class SignUp {
  private readonly query = inject(Transition).params<Partial<Record<'affiliateId' | 'referralId', string>>>();
  private readonly storedAffiliate = inject(LocalStorageService).takeOnce(affiliateConst);
  private readonly record = signal<SignUpAccount>(emptyAccount);

  /** The company through which the visitor came. */
  readonly affiliate = this.query.affiliateId || this.storedAffiliate;
  /** The user who recommended the service. */
  readonly referral = this.query.referralId;
  readonly account = this.record.asReadonly();
  /** The account is being opened, perhaps by a summary that was left meanwhile. */
  readonly busy = signal(false);

  setAccountData(account: Partial<SignUpAccount>): void {
    this.record.set({ ...emptyAccount, ...account });
  }

  /** For when the company has its account: whoever uses the tab next must not read the password. */
  keepNames(): void {
    const { firstname, lastname } = this.record();
    this.setAccountData({ firstname, lastname });
  }
}
