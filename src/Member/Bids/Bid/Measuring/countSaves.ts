import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import type { SaveResult } from '@/common/Requests/saveResult';

/** One tap on a count. */
export interface CountTap {
  from: number;
  to: number;
  show: (count: number) => void;
  write: (count: number) => Promise<SaveResult>;
}

/** The taps on one count whose replies haven't all arrived. */
interface Burst {
  newest: CountTap;
  pending: number;
  /** The count that the server has, as far as is known. */
  stored: number;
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
  private taps = 0;

  /** `key` names the count. When its newest value fails, the user is told and sees the stored one again. */
  save(key: string, tap: CountTap): Promise<void> {
    this.taps++;
    tap.show(tap.to);
    const saving = this.send(key, tap, tap.from).finally(() => this.running.delete(saving));
    this.running.add(saving);
    return saving;
  }

  async settled(): Promise<void> {
    await Promise.all(this.running);
  }

  /** For the lines to count on: whoever reads counts waits until they are made. */
  follow<T>(making: Promise<T>): Promise<T> {
    const ended = Promise.allSettled([making]).then(() => void this.running.delete(ended));
    this.running.add(ended);
    return making;
  }

  /** Reads counts with all taps: once they are saved, and again if there were others meanwhile. */
  async read<T>(load: () => Promise<T>): Promise<T> {
    const { taps } = this;
    await this.settled();
    const counts = await load();
    return taps === this.taps ? counts : this.read(load);
  }

  private async send(key: string, tap: CountTap, stored: number): Promise<void> {
    const burst = this.bursts.get(key) ?? { newest: tap, pending: 0, stored };
    this.bursts.set(key, burst);
    burst.newest = tap;
    burst.pending++;
    const result = await tap.write(tap.to);
    if (result.outcome !== 'failed') burst.stored = tap.to;
    if (--burst.pending > 0) return;

    this.bursts.delete(key);
    if (burst.newest !== tap) return this.send(key, burst.newest, burst.stored);
    if (result.outcome === 'failed') {
      // Or the tap that tries again would count once more.
      tap.show(burst.stored);
      this.online.showFailure(result.failure, 'The count could not be saved. Please try again.');
    }
  }
}
