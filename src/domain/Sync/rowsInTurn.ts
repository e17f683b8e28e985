import { inject, Injectable } from '@angular/core';
import type { SqlValue } from '@/device/localSql';
import { LocalRows, type LocalRow, type LocalTable } from '@/offline/localRows';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import type { SyncRun } from '@/offline/syncRun';

/** What the uploaders do alike: a failure is logged and leaves its rows for the retry, and the others go on. */
@Injectable({ providedIn: 'root' })
export class RowsInTurn {
  private readonly rows = inject(LocalRows);
  private readonly database = inject(OfflineDatabaseService);

  /** What waits, deletion marks too. Nothing when it can't be read. */
  async read(
    run: SyncRun,
    table: LocalTable,
    where: Record<string, SqlValue>,
    failedLine: string,
  ): Promise<LocalRow[]> {
    return (await this.rows.findWaiting(table, where).catch(() => this.failed(run, failedLine))) ?? [];
  }

  /** One after another, in the order made. */
  async send(
    run: SyncRun,
    rows: LocalRow[],
    failedLine: string,
    send: (row: LocalRow) => Promise<unknown>,
  ): Promise<void> {
    for (const row of rows) {
      if (!run.isOver) await send(row).catch(() => this.failed(run, failedLine));
    }
  }

  private failed(run: SyncRun, line: string): undefined {
    this.database.logError(line);
    run.needsRetry = true;
  }
}
