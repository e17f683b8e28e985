import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';
import { anyRecord } from '@/common/Requests/subject';
import type { Numeric } from '@/domain/Bids/Records/wire';

interface StoredAdjustments {
  overhead: Numeric;
  profit: Numeric;
}

/** The percentage points that an account adds to suggested overhead and profit. */
@Injectable({ providedIn: 'root' })
export class JanitorialAdjustmentsService extends Resource<StoredAdjustments> {
  constructor() {
    super('Janitorial/JanitorialAdjustments', ['overhead', 'profit']);
  }

  /** Bids for a single visit have adjustments of their own. */
  readonly getOneTime = this.read<{ isOneTime: '0' | '1' }, StoredAdjustments | null>('getOneTime');
  /** Offered by the server, though no screen calls it. */
  readonly setOneTime = this.write<object>('setOneTime', anyRecord);
}
