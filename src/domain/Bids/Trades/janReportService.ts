import { Injectable } from '@angular/core';
import { janitorialBidFields, type Bid } from '../Records/bid';
import { WhitelistResource } from '../Records/whitelistResource';

/** Of the areas that are cleaned as often as the whole building. */
interface FrequencyMove {
  reportId: string;
  frequencyId: string;
  oldFrequencyId: string;
  userAccessId: string;
}

@Injectable({ providedIn: 'root' })
export class JanReportService extends WhitelistResource<Bid> {
  constructor() {
    super('Janitorial/Report', janitorialBidFields);
  }

  readonly updateFrequencyForBid = this.write<FrequencyMove>('updateFrequencyForBid', [
    'reportId',
    'oldFrequencyId',
  ]);
  /** The same for the sync. */
  readonly moveToFrequency = this.live<FrequencyMove>('updateFrequencyForBid');
  /** Hours per day; empty means none. */
  readonly getDayPorterHours = this.read<{ reportId: string }, string | null>('getDayPorterHours');
  /** The hours have one digit after the point. */
  readonly saveDayPorterHours = this.write<{ reportId: string; dayPorterHrs: string }>('saveDayPorterHours', [
    'reportId',
  ]);
}
