import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { SessionService } from '@/common/Account/sessionService';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { Id } from '@/common/Requests/resource';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { pause } from '@/common/Utils/pause';
import { BidPrintService } from '@/domain/Bids/Proposals/bidPrintService';
import { CombinedBidReportsService } from '@/domain/Bids/Combined/combinedBidReportsService';

const pollInterval = 5000;
const mostFailuresInARow = 3;

/** Has the server print a combined proposal, and waits for it. Provided by the composer, with which it stops. */
@Injectable()
export class CombinedPrint {
  private readonly bids = inject(BidPrintService);
  private readonly queue = inject(CombinedBidReportsService);
  private readonly session = inject(SessionService);
  private readonly user = inject(SignedInUser);
  private readonly screen = inject(DestroyRef);

  readonly state = signal<'idle' | 'waiting' | 'failed'>('idle');
  /** In per cent. */
  readonly progress = signal(0);
  private failures = 0;

  async run(combinedBidId: string, itemId: Id): Promise<void> {
    this.state.set('waiting');
    try {
      if (!(await this.completes(await this.enqueue(combinedBidId)))) return;
      // The mail page finds the PDF by this key.
      await this.session.modifySession('activeCombinedBidId', itemId);
      this.state.set('idle');
    } catch {
      this.state.set('failed');
    } finally {
      this.progress.set(0);
    }
  }

  private async enqueue(combinedBidId: string): Promise<string> {
    const reply = await this.bids.getNode();
    const node = reply.includes('dev') ? reply : '';
    const entry = { combinedBidId, user_id: this.user.userId, node };
    return dataOrThrow(await this.queue.queueCombinedBid(entry));
  }

  /** False when the user has left meanwhile. */
  private async completes(id: string): Promise<boolean> {
    this.failures = 0;
    for (;;) {
      await pause(pollInterval);
      if (this.screen.destroyed) return false;
      const status = await this.readStatus(id);
      if (status === 'completed') return !this.screen.destroyed;
      if (status === 'failed') throw new Error('The server could not print the proposal');
    }
  }

  /** Nothing when the server couldn't be asked, which may happen now and then. */
  private async readStatus(id: string): Promise<string | undefined> {
    try {
      const { status, progress } = await this.queue.getQueueStatus.liveOnly({ id });
      this.failures = 0;
      this.progress.set(Number(progress) || 0);
      return status;
    } catch (error) {
      if (++this.failures === mostFailuresInARow) throw error;
      return undefined;
    }
  }
}
