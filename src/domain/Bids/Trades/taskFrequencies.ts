import { inject, Injectable } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';

/**
 * The frequency that a bid's tasks have, from before a change of the bid's own until they have followed it. Should the
 * app be closed in between, nothing else tells which tasks to move. The web site has no database, and forgets it.
 */
@Injectable({ providedIn: 'root' })
export class TaskFrequencies {
  private readonly database = inject(OfflineDatabaseService);
  private readonly browser = inject(BrowserService);
  private readonly known = new Map<string, string>();

  /** The first one holds: later changes of the bid find the tasks as they were. */
  async keep(bidId: string, frequencyId: string): Promise<void> {
    const values = [this.database.owner(), bidId];
    if (!this.known.has(values.join())) this.known.set(values.join(), frequencyId);
    await this.run('INSERT OR IGNORE INTO TaskFrequencies VALUES (?, ?, ?)', [...values, frequencyId]);
  }

  async find(bidId: string): Promise<string | undefined> {
    const values = [this.database.owner(), bidId];
    const select = 'SELECT frequencyId FROM TaskFrequencies WHERE userAccessId = ? AND bidId = ?';
    const [row] = await this.run<{ frequencyId: string }>(select, values);
    return row?.frequencyId ?? this.known.get(values.join());
  }

  async forget(bidId: string): Promise<void> {
    const values = [this.database.owner(), bidId];
    this.known.delete(values.join());
    await this.run('DELETE FROM TaskFrequencies WHERE userAccessId = ? AND bidId = ?', values);
  }

  /** A broken database must not stop a save. */
  private async run<Row>(statement: string, values: string[]): Promise<Row[]> {
    if (!this.browser.isMobileApp()) return [];
    return this.database.execute<Row>(statement, values).then(
      ({ rows }) => rows,
      () => [],
    );
  }
}
