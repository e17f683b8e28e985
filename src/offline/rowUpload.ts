import { inject, Injectable } from '@angular/core';
import { toFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { ServerClient } from '@/common/Requests/serverClient';
import { LocalRows, type LocalRow, type LocalTable } from './localRows';
import { OfflineDatabaseService } from './offlineDatabaseService';
import { RequestQueue, type NewRequest } from './requestQueue';
import { toReplay } from './requestRow';
import { verdictOn } from './verdict';

/** What tells the upload of one table from that of another. */
export interface UploadSteps {
  table: LocalTable;
  /** False only when the server says so; a check that fails, fails. */
  parentExists(row: LocalRow): Promise<boolean>;
  /** Where the row goes, and as what. */
  toRequest(row: LocalRow): Promise<{ url: string; record: object }>;
  /** Removes the device files of rows that went with their parent. */
  discard?(rows: LocalRow[]): Promise<void>;
  /** The lines for the log. */
  lines: { checkFailed: string; parentGone: string; saveFailed: string };
}

/** The way of a row made offline to the server. Stopped after any step, it can be gone again from the start. */
@Injectable({ providedIn: 'root' })
export class RowUpload {
  private readonly database = inject(OfflineDatabaseService);
  private readonly rows = inject(LocalRows);
  private readonly queue = inject(RequestQueue);
  private readonly server = inject(ServerClient);

  /** Gives the row's id on the server, or nothing when it went with its parent. When it fails, the row waits on. */
  async upload(row: LocalRow, steps: UploadSteps): Promise<Id | undefined> {
    const { table, lines } = steps;
    if (!(await this.logged(lines.checkFailed, steps.parentExists(row)))) {
      this.database.logError(lines.parentGone);
      const removed = await this.rows.remove(table, { [table.id]: row[table.id] });
      await steps.discard?.(removed);
      return undefined;
    }
    const id = await this.logged(lines.saveFailed, this.save(row, steps));
    await this.rows.handOver(table, row, id);
    return id;
  }

  private async save(row: LocalRow, steps: UploadSteps): Promise<Id> {
    const { url, record } = await steps.toRequest(row);
    const { ownerAccessId: owner, requestKey } = row;
    if (owner !== this.database.owner()) throw new Error('Its owner is no longer signed in');
    const request: NewRequest = {
      owner,
      type: 'SAVE',
      url,
      query: null,
      params: JSON.stringify(record),
      requestKey,
    };
    const saved = await this.server
      .read<{ id?: Id } | null>(toReplay(request))
      .catch(async (error: unknown) => {
        const failure = toFailure(error);
        if (verdictOn(failure) === 'refused') await this.queue.insertRefusal(request, failure.message);
        throw failure;
      });
    if (!saved?.id) throw new Error('No id came back');
    return saved.id;
  }

  private logged<T>(line: string, step: Promise<T>): Promise<T> {
    return step.catch((error: unknown) => {
      this.database.logError(line);
      throw error;
    });
  }
}
