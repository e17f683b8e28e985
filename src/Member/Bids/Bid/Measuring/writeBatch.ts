import { inject, signal } from '@angular/core';
import { NobodySignedIn, SignedInUser } from '@/common/Account/signedInUser';
import type { SaveResult } from '@/common/Requests/saveResult';

export interface BatchWrite {
  /** Names what the write creates, such as a row and a surface. The same at every attempt. */
  key: string;
  send: () => Promise<SaveResult>;
}

type Progress = 'saved' | 'queued' | 'unclear';

/** Many writes that each create something. After a partial failure, the next attempt sends only the rest. */
export class WriteBatch {
  private readonly user = inject(SignedInUser);
  private readonly progress = signal<ReadonlyMap<string, Progress>>(new Map());

  /** The server has this write, or may have it. Changed input would be ignored or create a second record. */
  isSent(key: string): boolean {
    return this.progress().has(key);
  }

  hasSentAny(): boolean {
    return this.progress().size > 0;
  }

  /**
   * Sends one after another, up to the first without a reply: nobody waits for a second time-out. Failed if any has failed,
   * else queued if any is.
   */
  async send(writes: readonly BatchWrite[]): Promise<SaveResult> {
    const before = this.progress();
    const author = this.user.find()?.userAccessId;
    const open = writes.filter(({ key }) => !before.has(key) || before.get(key) === 'unclear');
    let failed: SaveResult | undefined;
    for (const write of open) {
      if (!this.user.is(author)) throw new NobodySignedIn('The user has logged out');
      const result = await this.sendOne(write);
      if (result.outcome !== 'failed') continue;
      failed ??= result;
      if (result.failure.gotNoReply) break;
    }
    if (failed) return failed;
    const isQueued = [...this.progress().values()].includes('queued');
    return isQueued ? { outcome: 'queued' } : { outcome: 'saved', data: undefined };
  }

  private async sendOne({ key, send }: BatchWrite): Promise<SaveResult> {
    const result = await send();
    if (result.outcome !== 'failed') this.note(key, result.outcome);
    else if (result.failure.isUnclear) this.note(key, 'unclear');
    return result;
  }

  private note(key: string, progress: Progress): void {
    this.progress.update((all) => new Map(all).set(key, progress));
  }
}
