import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_REPLAY, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { api } from '@/wiring/settings';
import type { Bid } from '../Records/bid';
import { JanReportService } from './janReportService';

const table = `${api}/Janitorial/Report/`;
const idOf = (frequency: unknown) => String(Number(frequency));

/**
 * Keeps a janitorial bid and its areas at one frequency when it was changed on the phone and in the office. The areas
 * to move are those with the bid's frequency on the server, which is known only when the change leaves the queue.
 */
@Injectable({ providedIn: 'root' })
export class QueuedFrequencies {
  private readonly bids = inject(JanReportService);
  private readonly user = inject(SignedInUser);

  /** Gives the body that the queued request goes out with. */
  async prepare(url: string, body: string): Promise<string> {
    const target = url.startsWith(table) ? url.slice(table.length) : '';
    if (target === 'updateFrequencyForBid') {
      // The bid was saved before. The areas follow to where it is now.
      const move = JSON.parse(body) as { reportId: string };
      return JSON.stringify({ ...move, frequencyId: await this.read(move.reportId) });
    }
    if (/^\d+$/.test(target)) {
      const { frequencyid } = JSON.parse(body) as Bid;
      if (frequencyid !== undefined) await this.moveAreas(target, idOf(frequencyid));
    }
    return body;
  }

  /** Before the bid's own save, after which nobody knows the old frequency. Safe to repeat should that save fail. */
  private async moveAreas(reportId: string, frequencyId: string): Promise<void> {
    const oldFrequencyId = await this.read(reportId);
    if (oldFrequencyId === frequencyId) return;
    const { userAccessId } = this.user;
    const move = { reportId, frequencyId, oldFrequencyId, userAccessId };
    const result = await this.bids.moveToFrequency(move, { flags: [IS_REPLAY, KEEPS_SESSION] });
    if (result.outcome === 'failed') throw result.failure;
  }

  private async read(reportId: string): Promise<string> {
    return idOf((await this.bids.get.liveOnly(reportId, { flags: [KEEPS_SESSION] })).frequencyid);
  }
}
