import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import type { SaveResult } from '@/common/Requests/saveResult';

type Write = () => Promise<SaveResult>;

/** The taps on one count whose replies haven't all arrived. */
interface Burst {
  newest: Write;
  pending: number;
}

/**
 * Saves counts that are tapped up and down. Every tap sends its value at once, so an older value can arrive last;
 * the newest is then sent again.
 */
@Injectable({ providedIn: 'root' })
export class CountSaves {
  private readonly online = inject(OnlineGuard);
  private readonly bursts = new Map<string, Burst>();
  private readonly running = new Set<Promise<void>>();

  /** `key` names the count, and `write` sends one fixed value. A newest value that fails is told to the user. */
  save(key: string, write: Write): Promise<void> {
    const saving = this.send(key, write).finally(() => this.running.delete(saving));
    this.running.add(saving);
    return saving;
  }

  /** Awaited before counts are read, since the read could overtake the last taps. */
  async settled(): Promise<void> {
    await Promise.all(this.running);
  }

  private async send(key: string, write: Write): Promise<void> {
    const burst = this.bursts.get(key) ?? { newest: write, pending: 0 };
    this.bursts.set(key, burst);
    burst.newest = write;
    burst.pending++;
    const result = await write();
    if (--burst.pending > 0) return;

    this.bursts.delete(key);
    if (burst.newest !== write) return this.send(key, burst.newest);
    if (result.outcome === 'failed') {
      this.online.showFailure(result.failure, 'The count could not be saved. Please try again.');
    }
  }
}
