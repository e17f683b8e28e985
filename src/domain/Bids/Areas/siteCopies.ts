import { inject, Injectable } from '@angular/core';
import { NetworkService } from '@/common/Utils/networkService';
import { RowsInTurn } from '@/domain/Sync/rowsInTurn';
import { LocalRows, type LocalTable } from '@/offline/localRows';
import { RequestQueue } from '@/offline/requestQueue';
import { Sender } from '@/offline/sender';
import type { SyncRun } from '@/offline/syncRun';
import { api } from '@/wiring/settings';
import { AreaService } from './areaService';

/** A row for each change of a janitorial bid's measurements that the web site hasn't heard of. */
const measuredBids: LocalTable = { name: 'MeasuredBids', id: 'id', columns: ['bidId'] };

const measurements = ['Users_areaRoom', 'Users_stairwells'].map((table) => `${api}/Janitorial/${table}`);

/**
 * The web site prices from its own copies of a janitorial bid's measurements until it is asked to drop them. After a
 * change that waits in the queue, that has to follow once it is sent.
 */
@Injectable({ providedIn: 'root' })
export class SiteCopies {
  private readonly areas = inject(AreaService);
  private readonly network = inject(NetworkService);
  private readonly rows = inject(LocalRows);
  private readonly inTurn = inject(RowsInTurn);
  private readonly queue = inject(RequestQueue);
  private readonly sender = inject(Sender);

  readonly tables = [measuredBids];

  /** After a change: these sets, or all. With a signal nobody waits for it. Never fails. */
  async drop(bidId: string, sets?: readonly string[]): Promise<void> {
    if (this.network.isOfflineApp()) await this.rows.insert(measuredBids, { bidId }).catch(() => undefined);
    else void this.areas.invalidateCacheSets(bidId, sets).catch(() => this.keepIfOffline(bidId));
  }

  /** The signal may go between a change and the request. */
  private async keepIfOffline(bidId: string): Promise<void> {
    if (this.network.isOfflineApp()) await this.drop(bidId);
  }

  async sync(run: SyncRun): Promise<void> {
    const failedLine = 'Error: Failed to tell the web site of measurements';
    const rows = await this.inTurn.read(run, measuredBids, {}, failedLine);
    if (!rows.length) return;
    // What is left in the queue makes the copies old once more. A deletion doesn't name its bid.
    const isLast = !(await this.queue.changesIn(run.owner, measurements)).length;
    for (const bidId of new Set(rows.map((row) => String(row['bidId'])))) {
      const ofBid = rows.filter((row) => row['bidId'] === bidId);
      const { outcome } = await this.sender.attempt(run, {
        key: ofBid[0].requestKey,
        description: null,
        failedLine,
        send: ({ flags }) => this.areas.invalidateCacheSets(bidId, undefined, flags),
      });
      if (outcome === 'sent' && isLast)
        await Promise.all(ofBid.map((row) => this.rows.drop(measuredBids, row)));
    }
  }

  cacheQueries(): Promise<void> {
    return Promise.resolve();
  }
}
