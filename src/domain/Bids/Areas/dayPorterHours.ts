import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { UserProposalService } from '../Proposals/userProposalService';
import type { LoadedBid } from '../Records/loadedBid';
import type { Numeric } from '../Records/wire';
import { firstRow } from '../replies';
import { BuildingFrequencyService } from '../Trades/buildingFrequencyService';
import { JanReportService } from '../Trades/janReportService';
import { adjustedUserHours, hoursText, type PorterWork } from './dayPorterRules';
import { UserAreaBuildingService } from './userAreaBuildingService';

/** What a change of the Day Porter's work is worked into. */
export interface PriceHours {
  bidId: string;
  proposalId?: string;
  userHours?: Numeric | null;
  buildingVisits?: string;
  /** As it was when the price had these hours. */
  porter: PorterWork;
}

/** Saves how long a janitorial bid's Day Porter works, and keeps the hours in its price generator in step. */
@Injectable({ providedIn: 'root' })
export class DayPorterHours {
  private readonly proposals = inject(UserProposalService);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly bids = inject(JanReportService);
  private readonly areas = inject(UserAreaBuildingService);

  /** Never from the cache: a sum worked out from older hours would undo a change. */
  async readPriceHours({ id, userAccessId, frequencyid }: LoadedBid): Promise<PriceHours> {
    const [proposal, hours, porter] = await Promise.all([
      this.proposals.getUserHours.liveOnly({ reportid: id, userAccess_id: userAccessId }),
      this.bids.getDayPorterHours.liveOnly({ reportId: id }),
      this.areas.getDayPorter.liveOnly({ reportId: id }),
    ]);
    const [buildingVisits, visits] = await Promise.all([
      this.readVisits(frequencyid),
      porter ? this.readVisits(porter.frequencyid) : undefined,
    ]);
    const { id: proposalId, userhours: userHours } = proposal ?? {};
    return { bidId: id, proposalId, userHours, buildingVisits, porter: { hours, visits } };
  }

  /** The price's hours go last, so that another attempt after a failure doesn't adjust them twice. */
  async save(price: PriceHours, after: PorterWork): Promise<SaveResult> {
    const { bidId: reportId, proposalId, userHours, buildingVisits, porter: before } = price;
    const dayPorterHrs = hoursText(after.hours);
    const result = await this.bids.saveDayPorterHours({ dayPorterHrs, reportId });
    const userhours = adjustedUserHours(userHours, { before, after, buildingVisits });
    if (result.outcome === 'failed' || userhours === undefined || !proposalId) return result;
    return this.proposals.setUserHours({ userhours, id: proposalId });
  }

  /** Per week. */
  private async readVisits(frequencyId: string | null | undefined): Promise<string | undefined> {
    const id = parseInt(String(frequencyId));
    return id
      ? firstRow(await this.frequencies.getBuildingFrequency({ frequencyId: id }))?.bfrequency
      : undefined;
  }
}
