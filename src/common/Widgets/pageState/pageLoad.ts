import { computed, signal } from '@angular/core';

/** The four load states of a list or page. */
export type LoadState = 'loading' | 'empty' | 'failed' | 'filled';

/**
 * What a screen loads, for `sv-page-state`:
 * `readonly customers = new PageLoad(() => this.service.getCustomers({ userId }));`
 * It starts by itself once the screen is built. Of several loads only the last counts.
 */
export class PageLoad<T> {
  /** Writable, for a screen that changes a row without asking the server again. */
  readonly value = signal<T | undefined>(undefined);
  readonly failure = signal<unknown>(undefined);
  readonly busy = signal(true);

  readonly state = computed<LoadState>(() => {
    if (this.failure() !== undefined) return 'failed';
    const value = this.value();
    if (value === undefined) return 'loading';
    return Array.isArray(value) && value.length === 0 ? 'empty' : 'filled';
  });

  private runs = 0;

  /** What a load has before the rest, it may hand to `showFirst`. That never takes the place of what is on show. */
  constructor(private readonly load: (showFirst: (value: T) => void) => Promise<T>) {
    queueMicrotask(() => void this.reload());
  }

  /** Loads again; the old value stays visible meanwhile. */
  async reload(): Promise<void> {
    this.failure.set(undefined);
    await this.run((error) => this.failure.set(error ?? 'failed'));
  }

  /** The same when nobody has asked for it, unless a load is under way: should it fail, the old value stays. */
  async refresh(): Promise<void> {
    if (!this.busy()) await this.readAgain();
  }

  /** For after a sync, which a load that is under way may be older than. */
  async readAgain(): Promise<void> {
    if (this.value() === undefined || this.state() === 'failed') await this.reload();
    else await this.run(() => undefined);
  }

  private async run(onFailure: (error: unknown) => void): Promise<void> {
    const run = ++this.runs;
    this.busy.set(true);
    const showFirst = (first: T) => run === this.runs && this.value.update((shown) => shown ?? first);
    try {
      const value = await this.load(showFirst);
      if (run === this.runs) this.value.set(value);
    } catch (error) {
      if (run === this.runs) onFailure(error);
    } finally {
      if (run === this.runs) this.busy.set(false);
    }
  }
}
