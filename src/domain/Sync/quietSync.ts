import { DestroyRef, inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { NetworkService } from '@/common/Utils/networkService';
import { RefusalNotice } from '@/offline/refusalNotice';
import { RequestReplay } from '@/offline/requestReplay';
import { SyncRun } from '@/offline/syncRun';
import { UPLOADERS } from './uploader';

const firstPause = 5_000;
const longestPause = 300_000;

/**
 * Sends what a sync had to leave, without a dialog. A phone often reports a connection before it carries anything,
 * and then says nothing more all day.
 */
@Injectable({ providedIn: 'root' })
export class QuietSync {
  private readonly replay = inject(RequestReplay);
  private readonly uploaders = inject(UPLOADERS);
  private readonly refusals = inject(RefusalNotice);
  private readonly network = inject(NetworkService);
  private readonly events = inject(AppEvents);
  private timer?: ReturnType<typeof setTimeout>;
  private running?: { run: SyncRun; done: Promise<void> };

  constructor() {
    this.events.on('loggedOut', () => void this.stop());
    inject(DestroyRef).onDestroy(() => void this.stop());
  }

  /** Takes over from a run that has ended, if that left something to retry. */
  follow({ needsRetry, owner }: SyncRun, pause = firstPause): void {
    if (needsRetry) this.startIn(pause, owner);
  }

  /** For something new that waits although there is a signal. */
  runSoon(owner: string): void {
    if (this.running) this.running.run.needsRetry = true;
    else this.startIn(firstPause, owner);
  }

  /** Resolves when the request under way has ended: two runs at once would send a row twice. */
  async stop(): Promise<void> {
    clearTimeout(this.timer);
    this.running?.run.end();
    await this.running?.done;
    clearTimeout(this.timer);
  }

  private startIn(pause: number, owner: string): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.start(owner, pause), pause);
  }

  private start(owner: string, pause: number): void {
    // A signal that comes back starts a full sync.
    if (!this.network.isOnline()) return;
    const run = new SyncRun('quiet', owner);
    const done = this.send(run).then(() => {
      this.running = undefined;
      this.follow(run, Math.min(pause * 2, longestPause));
    });
    this.running = { run, done };
  }

  private async send(run: SyncRun): Promise<void> {
    await this.replay.syncRequests(run);
    await Promise.allSettled(this.uploaders.map((uploader) => uploader.sync(run)));
    this.events.emit('quietSyncComplete');
    void this.refusals.show();
  }
}
