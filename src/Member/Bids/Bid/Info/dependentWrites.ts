import { effect, inject, Injectable, untracked } from '@angular/core';
import type { SaveResult } from '@/common/Requests/saveResult';
import { NetworkService } from '@/common/Utils/networkService';
import type { Bid } from '@/domain/Bids/Records/bid';
import { isMovedBy, setsPlace } from '@/domain/Bids/Records/placeLink';
import { JanReportService } from '@/domain/Bids/Trades/janReportService';
import { TaskFrequencies } from '@/domain/Bids/Trades/taskFrequencies';
import { FollowUpPrefsService } from '@/domain/FollowUps/followUpPrefsService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { InfoRecord } from './infoRecord';
import { frequencyIdOf } from './infoRules';
import { InfoStore } from './infoStore';

const isDone = ({ outcome }: SaveResult) => outcome !== 'failed';

/**
 * What must follow a saved change of frequency or place, and can't be undone. It goes by what the save changed,
 * so an edit that an earlier save failed to store gets it too. What fails is tried again after the next save.
 */
@Injectable()
export class DependentWrites {
  private readonly store = inject(InfoStore);
  private readonly record = inject(InfoRecord);
  private readonly janitorial = inject(JanReportService);
  private readonly followUps = inject(FollowUpsService);
  private readonly templates = inject(FollowUpPrefsService);
  private readonly network = inject(NetworkService);
  private readonly frequencies = inject(TaskFrequencies);

  private readonly bid = { reportId: this.store.bidId };
  private hasStaleFollowUps = false;
  private lastMove: Promise<unknown> = Promise.resolve();

  constructor() {
    // The app may have been closed between a save and what follows it.
    const isLoaded = effect(() => {
      if (!this.store.page.value()) return;
      isLoaded.destroy();
      this.lastMove = untracked(() => this.moveTasks(this.store.draft.stored()));
    });
  }

  /**
   * Sends a save, which may be the last that the app does. Before a new frequency it notes where the tasks are by now:
   * a colleague may have moved them since the tab read the bid. With them the bid itself, whose follow-ups then stay.
   */
  async save(changes: Bid, send: () => Promise<SaveResult<Bid>>): Promise<SaveResult<Bid>> {
    await this.lastMove;
    const hadStaleFollowUps = this.hasStaleFollowUps;
    this.hasStaleFollowUps ||= await this.movesBid(changes);
    const result = await this.saveWithTasks(changes, send);
    if (result.outcome === 'failed' && !result.failure.isUnclear) this.hasStaleFollowUps = hadStaleFollowUps;
    return result;
  }

  private async saveWithTasks(changes: Bid, send: () => Promise<SaveResult<Bid>>): Promise<SaveResult<Bid>> {
    const { bidId, trade } = this.store;
    const movesTasks = trade.info.hasFrequency && 'frequencyid' in changes;
    if (!movesTasks || (await this.frequencies.find(bidId)) !== undefined) return send();
    const wasOffline = this.network.isOfflineApp();
    await this.frequencies.keep(bidId, frequencyIdOf(await this.record.read()));
    const result = await send();
    // A change that failed may be undone before the next save. One that waits takes the tasks along when it is sent, but
    // only if the server doesn't have it yet, as when the signal went before the reply.
    const movesNothing =
      result.outcome === 'failed' ? !result.failure.isUnclear : result.outcome === 'queued' && wasOffline;
    if (movesNothing) await this.frequencies.forget(bidId);
    return result;
  }

  /** Gives a message for the user when something is left undone. */
  async sendAfter(saved: Bid): Promise<string | undefined> {
    const left = [
      (await this.moveTasks(saved)) ? '' : 'its tasks still have the old frequency',
      (await this.removeFollowUps()) ? '' : 'its follow-ups could not be removed',
    ].filter(Boolean);
    return left.length ? `The bid was saved, but ${left.join(' and ')}.<br>Save again to retry.` : undefined;
  }

  private async moveTasks(saved: Bid): Promise<boolean> {
    const { bidId, user, trade } = this.store;
    const oldFrequencyId = trade.info.hasFrequency ? await this.frequencies.find(bidId) : undefined;
    if (oldFrequencyId === undefined) return true;
    const frequencyId = frequencyIdOf(saved);
    if (frequencyId !== oldFrequencyId) {
      const request = { ...this.bid, frequencyId, oldFrequencyId, userAccessId: user.userAccessId };
      if (!isDone(await this.janitorial.updateFrequencyForBid(request))) return false;
    }
    await this.frequencies.forget(bidId);
    return true;
  }

  /** Without a signal the queue finds out, right before it sends the save. */
  private async movesBid(changes: Bid): Promise<boolean> {
    const { trade } = this.store;
    const mayMove = trade.screens.hasFollowUps && setsPlace(trade, changes);
    return mayMove && !this.network.isOfflineApp() && isMovedBy(trade, changes, await this.record.read());
  }

  private async removeFollowUps(): Promise<boolean> {
    if (!this.hasStaleFollowUps) return true;
    const isRemoved =
      isDone(await this.templates.removeAllFollowUpPrefsByReportId(this.bid)) &&
      isDone(await this.followUps.removeAllFollowUpsByReportId(this.bid));
    this.hasStaleFollowUps = !isRemoved;
    return isRemoved;
  }
}
