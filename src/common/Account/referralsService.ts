import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

@Injectable({ providedIn: 'root' })
export class ReferralsService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/Referrals', ['id']);
  }

  readonly getReferralDataForUser = this.read<object, unknown>('getReferralDataForUser');
}
