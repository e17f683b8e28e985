import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { UserProposalService } from '../Proposals/userProposalService';
import type { LoadedBid } from '../Records/loadedBid';
import type { Numeric } from '../Records/wire';
import { firstRow } from '../replies';
import { BuildingFrequencyService } from '../Trades/buildingFrequencyService';
import { JanReportService } from '../Trades/janReportService';
import { adjustedUserHours, hoursText, type PorterChange } from './dayPorterRules';

/** What a change of the Day Porter's hours is worked into. */
export interface PriceHours {
  bidId: string;
  proposalId?: string;
  userHours?: Numeric | null;
  buildingVisits?: string;
}

/** Saves a janitorial bid's Day Porter hours, and keeps the hours in its price generator in step. */
@Injectable({ providedIn: 'root' })
export class DayPorterHours {
  private readonly proposals = inject(UserProposalService);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly bids = inject(JanReportService);

  /** Never from the cache: a sum worked out from older hours would undo a change. */
  async readPriceHours(bid: LoadedBid): Promise<PriceHours> {
    const [proposal, frequencies] = await Promise.all([
      this.proposals.getUserHours.liveOnly({ reportid: bid.id, userAccess_id: bid.userAccessId }),
      this.frequencies.getBuildingFrequency({ frequencyId: parseInt(String(bid.frequencyid)) }),
    ]);
    const buildingVisits = firstRow(frequencies)?.bfrequency;
    return { bidId: bid.id, proposalId: proposal?.id, userHours: proposal?.userhours, buildingVisits };
  }

  /** The price's hours go last, so that another attempt after a failure doesn't adjust them twice. */
  async save(price: PriceHours, change: Omit<PorterChange, 'buildingVisits'>): Promise<SaveResult> {
    const dayPorterHrs = hoursText(change.after);
    const result = await this.bids.saveDayPorterHours({ dayPorterHrs, reportId: price.bidId });
    const userhours = adjustedUserHours(price.userHours, { ...change, buildingVisits: price.buildingVisits });
    if (result.outcome === 'failed' || userhours === undefined || !price.proposalId) return result;
    return this.proposals.setUserHours({ userhours, id: price.proposalId });
  }
}
