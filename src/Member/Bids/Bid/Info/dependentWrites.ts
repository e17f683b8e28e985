import { inject, Injectable } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { Bid } from '@/domain/Bids/Records/bid';
import { JanReportService } from '@/domain/Bids/Trades/janReportService';
import { FollowUpPrefsService } from '@/domain/FollowUps/followUpPrefsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { frequencyIdOf, isSameLink, linkOf } from './infoRules';
import { InfoStore } from './infoStore';

const isDone = ({ outcome }: SaveResult) => outcome !== 'failed';

/**
 * What must follow a saved change of frequency or place, and can't be undone. It goes by what the save changed,
 * so an edit that an earlier save failed to store gets it too. What fails is tried again after the next save.
 */
@Injectable()
export class DependentWrites {
  private readonly store = inject(InfoStore);
  private readonly janitorial = inject(JanReportService);
  private readonly followUps = inject(FollowUpsService);
  private readonly templates = inject(FollowUpPrefsService);

  private readonly bid = { reportId: this.store.bidId };
  /** Set while the tasks still have another frequency than the bid. */
  private frequencyOfTasks: string | undefined;
  private hasStaleFollowUps = false;

  /** Gives a message for the user when something is left undone. */
  async sendAfter(before: Bid, saved: Bid): Promise<string | undefined> {
    const left = [
      (await this.moveTasks(before, saved)) ? '' : 'its tasks still have the old frequency',
      (await this.removeFollowUps(before, saved)) ? '' : 'its follow-ups could not be removed',
    ].filter(Boolean);
    return left.length ? `The bid was saved, but ${left.join(' and ')}.<br>Save again to retry.` : undefined;
  }

  private async moveTasks(before: Bid, saved: Bid): Promise<boolean> {
    if (!this.store.trade.info.hasFrequency) return true;
    const oldFrequencyId = (this.frequencyOfTasks ??= frequencyIdOf(before));
    const frequencyId = frequencyIdOf(saved);
    if (frequencyId !== oldFrequencyId) {
      const request = {
        ...this.bid,
        frequencyId,
        oldFrequencyId,
        userAccessId: this.store.user.userAccessId,
      };
      if (!isDone(await this.janitorial.updateFrequencyForBid(request))) return false;
    }
    this.frequencyOfTasks = undefined;
    return true;
  }

  private async removeFollowUps(before: Bid, saved: Bid): Promise<boolean> {
    const { trade } = this.store;
    this.hasStaleFollowUps ||= !isSameLink(linkOf(trade, before), linkOf(trade, saved));
    if (!trade.screens.hasFollowUps || !this.hasStaleFollowUps) return true;
    const isRemoved =
      isDone(await this.templates.removeAllFollowUpPrefsByReportId(this.bid)) &&
      isDone(await this.followUps.removeAllFollowUpsByReportId(this.bid));
    this.hasStaleFollowUps = !isRemoved;
    return isRemoved;
  }
}
