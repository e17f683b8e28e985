import { DestroyRef, inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { RefusalNotice } from './refusalNotice';
import { RequestReplay, type ReplayOutcome } from './requestReplay';

const firstPause = 5_000;
const longestPause = 300_000;

/**
 * Sends what a sync had to leave, without a dialog. A phone often reports a connection before it carries anything,
 * and then says nothing more all day.
 */
@Injectable({ providedIn: 'root' })
export class QuietSync {
  private readonly replay = inject(RequestReplay);
  private readonly refusals = inject(RefusalNotice);
  private readonly network = inject(NetworkService);
  private timer?: ReturnType<typeof setTimeout>;
  private pause = firstPause;

  constructor() {
    inject(AppEvents).on('loggedOut', () => clearTimeout(this.timer));
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  async run(): Promise<void> {
    if (!this.network.isOnline()) return this.plan('someWait');
    this.plan(await this.replay.syncRequests());
    await this.refusals.show();
  }

  /** Takes over from a whole sync. */
  follow(outcome: ReplayOutcome): void {
    this.pause = firstPause;
    this.plan(outcome);
  }

  private plan(outcome: ReplayOutcome): void {
    clearTimeout(this.timer);
    if (outcome === 'someWait') this.timer = setTimeout(() => void this.run(), this.pause);
    this.pause = outcome === 'someWait' ? Math.min(this.pause * 2, longestPause) : firstPause;
  }
}
