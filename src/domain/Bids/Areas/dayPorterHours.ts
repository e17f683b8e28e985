import { inject, Injectable } from '@angular/core';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { AppEvents } from '@/common/Utils/appEvents';
import { sameText } from '@/common/Utils/sameText';
import { OfflineWrites } from '@/offline/offlineWrites';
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
  /** What the price has of the Day Porter. */
  porter: PorterWork;
  /** What is stored of the Day Porter. */
  stored: PorterWork;
}

/** Saves how long a janitorial bid's Day Porter works, and keeps the hours in its price generator in step. */
@Injectable({ providedIn: 'root' })
export class DayPorterHours {
  private readonly proposals = inject(UserProposalService);
  private readonly frequencies = inject(BuildingFrequencyService);
  private readonly bids = inject(JanReportService);
  private readonly areas = inject(UserAreaBuildingService);
  private readonly writes = inject(OfflineWrites);
  /** By bid, as its price was before a change that hasn't reached it yet. The Day Porter's own figures may have it. */
  private readonly unfinished = new Map<string, PriceHours>();

  constructor() {
    inject(AppEvents).on('loggedOut', () => this.unfinished.clear());
  }

  /**
   * For a change that follows at once. Never from the cache, nor before what waits on the phone was sent: a sum worked out
   * from older hours would undo a change.
   */
  async readPriceHours({ id, userAccessId }: LoadedBid): Promise<PriceHours> {
    await this.writes.sendWaiting(this.bids.get.call(id).url);
    const [proposal, bid, hours, area] = await Promise.all([
      this.readUserHours({ reportid: id, userAccess_id: userAccessId }),
      this.bids.get.liveOnly(id),
      this.bids.getDayPorterHours.liveOnly({ reportId: id }),
      this.areas.getDayPorter.liveOnly({ reportId: id }),
    ]);
    const [buildingVisits, visits] = await Promise.all([
      this.readVisits(bid.frequencyid),
      area ? this.readVisits(area.frequencyid) : undefined,
    ]);
    const { id: proposalId, userhours: userHours } = proposal ?? {};
    const begun = this.unfinished.get(id);
    // With other hours the price has that change after a lost reply, or the user has entered new ones.
    const isLeft = !!begun && sameText(begun.userHours, userHours);
    const stored = { hours, visits };
    const porter = isLeft ? begun.porter : stored;
    const price = { bidId: id, proposalId, userHours, buildingVisits, porter, stored };
    this.unfinished.set(id, price);
    return price;
  }

  /**
   * Takes only what the user has changed, since a screen may show an older copy of the rest. The price's hours go last,
   * so that another attempt after a failure doesn't adjust them twice.
   */
  async save(price: PriceHours, change: Partial<PorterWork>): Promise<SaveResult> {
    const { bidId: reportId, proposalId, userHours, buildingVisits, porter: before } = price;
    const after = { ...price.stored, ...change };
    const dayPorterHrs = hoursText(after.hours);
    const isDue = change.hours !== undefined;
    const result = await together(isDue ? [this.bids.saveDayPorterHours({ dayPorterHrs, reportId })] : []);
    const userhours = adjustedUserHours(userHours, { before, after, buildingVisits });
    if (result.outcome === 'failed') return result;
    const adjusted =
      userhours === undefined || !proposalId
        ? result
        : await this.proposals.setUserHours({ userhours, id: proposalId });
    if (adjusted.outcome !== 'failed') this.unfinished.delete(reportId);
    return adjusted;
  }

  /** Its first answer only names the price's record, for which something may wait. */
  private async readUserHours(ofBid: { reportid: string; userAccess_id: string }) {
    const price = await this.proposals.getUserHours.liveOnly(ofBid);
    if (!price?.id) return price;
    await this.writes.sendWaiting(this.proposals.get.call(price.id).url);
    return this.proposals.getUserHours.liveOnly(ofBid);
  }

  /** Per week. */
  private async readVisits(frequencyId: string | null | undefined): Promise<string | undefined> {
    const id = parseInt(String(frequencyId));
    return id
      ? firstRow(await this.frequencies.getBuildingFrequency({ frequencyId: id }))?.bfrequency
      : undefined;
  }
}
